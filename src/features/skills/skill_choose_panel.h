#pragma once
// Lets the player pick a skill for a slot of a skill plan.

#include <functional>

#include "ui/kit/windows/pop_up.h"

class SkillChoosePanel : public PopUp {
 public:
  explicit SkillChoosePanel(const std::function<void(int skillId)>& onPicked);
};
