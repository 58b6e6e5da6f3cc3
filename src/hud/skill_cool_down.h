#pragma once
// The cooldown overlay of a skill, with the remaining seconds. It removes itself when the cooldown ends.
#include "engine/base/divide.h"
#include "engine/scene/label.h"
#include "ui/kit/effects/cd_effect.h"
#include "ui/kit/text/count_down_label.h"

class SkillCoolDown : public CDEffect {
 public:
  explicit SkillCoolDown(int64_t ms) : CDEffect(static_cast<double>(ms), CDEffect::Skill) {
    constexpr int MIN_READABLE_SECONDS = 2, MAX_READABLE_SECONDS = 999;  // a skill that is used up cools down for years
    auto seconds = divideUp(ms, 1000);
    if (seconds < MIN_READABLE_SECONDS || seconds > MAX_READABLE_SECONDS) return;
    label_->name("seconds");
    label_->fontSize(26);
    label_->text(std::to_string(seconds));
    add(*label_, 1);
    countDown_.start(static_cast<double>(seconds));
  }

 private:
  Ref<RimLabel> label_ = make<RimLabel>();
  CountDownLabel countDown_{*label_, CountDownLabel::Seconds};
};
