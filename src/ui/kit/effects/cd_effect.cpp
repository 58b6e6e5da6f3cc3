/*
 * Lays a mask over an icon and shrinks it in whole percents as the time passed to tick() adds up.
 */
#include "ui/kit/effects/cd_effect.h"

#include <cmath>

#include "core/global_manager.h"
#include "core/paths.h"
#include "core/ticks.h"
#include "ui/kit/figures/source_cache_manager.h"

CDEffect::CDEffect(double totalMs, Mask mask) : totalMs_(totalMs) {
  auto picture = make<Sprite>();
  globalManager.sourceCacheManager->setImage(*picture,
                                             paths::getUISource(mask == Skill ? "outPic/skill_cd_mask.png" : "outPic/baggage_cd_mask.png"),
                                             SourceStaticType::neverClear);
  timer_ = make<ProgressTimer>(picture);
  timer_->scale(-1, 1);  // mirrored, so that the icon is uncovered clockwise
  add(*timer_);
  timer_->percent(100);
  ticks().addTick(&CDEffect::tick, this);
}

void CDEffect::tick(double seconds) {
  passedMs_ += seconds * 1000;
  // Comes before the division, so that a total of 0 ends the effect on its first tick.
  if (passedMs_ >= totalMs_) return dispose();
  // After 2550 of 10000 ms, 25 percent have passed and the mask still covers 75.
  timer_->percent(static_cast<float>(100 - std::floor(passedMs_ / totalMs_ * 100)));
}
