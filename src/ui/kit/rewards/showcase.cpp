/*
 * Plays the rays behind a prize, finds the weapon picture for the player's career, and moves a
 * picture up and down by one step per tick.
 */
#include "ui/kit/rewards/showcase.h"

#include "core/global_manager.h"
#include "core/paths.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/hero/career_type.h"
#include "engine/base/text.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/figures/source_cache_manager.h"

constexpr int PRIZE_RAYS_EFFECT_ID = 44;

void showRays(Node& parent) { playEffectOn(parent, PRIZE_RAYS_EFFECT_ID); }

std::string firstPurchaseWeapon() {
  return paths::getUISource(formatText("outPic/ui_first_equip59%s.png", CareerType::getCareerNoSex(selfInfo().career)));
}

// The step should be positive: a negative one is reversed on every tick, and the picture only
// jitters at its start.
BobbingPicture::BobbingPicture(std::string_view path, float height, float pointsPerFrame) : height_(height), step_(pointsPerFrame) {
  globalManager.sourceCacheManager->setImage(*this, path, SourceStaticType::clearFiveM);
  ticks().addTick(&BobbingPicture::tick, this);
}

void BobbingPicture::tick() {
  offset_ += step_;
  // Turns around at both ends. With a height of 10 and a step of 0.5, the picture takes 20 ticks
  // each way.
  if (offset_ >= height_ || offset_ <= 0) step_ = -step_;
  y(offset_);
}
