#pragma once
// The skills that can be put into a slot of a plan. A tap picks one.

#include <functional>

#include "ui/kit/windows/pop_up.h"

class SkillChoosePanel : public PopUp {
 public:
  explicit SkillChoosePanel(const std::function<void(int skillId)>& picked);
};
