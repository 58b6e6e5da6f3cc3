/*
 * Puts light behind a prize, finds the weapon picture for the player's career, and moves a picture
 * up and down with the ticks.
 */
#include "ui/kit/shared/showcase.h"

#include "core/global_manager.h"
#include "core/paths.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/hero/career_type.h"
#include "engine/base/text.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/figures/source_cache_manager.h"

constexpr int PRIZE_RAYS = 44;

void showRays(Node& place) { playEffectOn(place, PRIZE_RAYS); }

std::string weaponOfCareer() {
  return paths::getUISource(filled("outPic/ui_first_equip59%s.png", CareerType::getCareerNoSex(selfInfo().career)));
}

BobbingPicture::BobbingPicture(std::string_view path, float height, float pointsAFrame) : height_(height), step_(pointsAFrame) {
  globalManager.sourceCacheManager->setImage(*this, path, SourceStaticType::clearFiveM);
  ticks().addTick(&BobbingPicture::tick, this);
}

void BobbingPicture::tick() {
  lifted_ += step_;
  // Turns round at either end, which it may pass by part of a step: height 10 and step 4 give 4,
  // 8, 12, 8, 4, 0, 4.
  if (lifted_ >= height_ || lifted_ <= 0) step_ = -step_;
  y(lifted_);
}
