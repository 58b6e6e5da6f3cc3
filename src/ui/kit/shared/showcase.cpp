#include "ui/kit/shared/showcase.h"

#include "core/global_manager.h"
#include "core/ticks.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/figures/source_cache_manager.h"

constexpr int PRIZE_RAYS = 44;

void showRays(Node& place) { playEffectOn(place, PRIZE_RAYS); }

BobbingPicture::BobbingPicture(std::string_view path, float height, float pointsAFrame) : height_(height), step_(pointsAFrame) {
  globalManager.sourceCacheManager->setImage(*this, path, SourceStaticType::clearFiveM);
  ticks().addTick(&BobbingPicture::tick, this);
}

void BobbingPicture::tick() {
  lifted_ += step_;
  if (lifted_ >= height_ || lifted_ <= 0) step_ = -step_;
  y(lifted_);
}
