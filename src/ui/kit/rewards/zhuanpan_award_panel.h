// Shows up to ten items or skills that were just won.
//
//   awards_.reopen().show(Rewards::ofCareer(entries, career));
#pragma once
#include <functional>
#include <vector>

#include "data/model/goods/rewards.h"
#include "ui/kit/windows/pop_up.h"

struct SkillTemplateInfo;

class ZhuanpanAwardPanel : public PopUp {
 public:
  static constexpr int SLOT_COUNT = 10;
  struct Skill {
    const SkillTemplateInfo* info;
    std::function<void()> tapped;  // opens the tooltip
  };

  ZhuanpanAwardPanel();
  using PopUp::show;
  void show(const Rewards& rewards);
  void showSkill(const std::vector<Skill>& skills);
};
