#include "ui/kit/effects/base_effect.h"

#include <algorithm>

#include "core/global_manager.h"
#include "core/paths.h"
#include "core/split.h"
#include "core/ticks.h"
#include "ui/kit/figures/source_cache_manager.h"

namespace {
constexpr int ONCE = -1, FOR_EVER = 800000000;
}

BaseEffect::BaseEffect(const EffectTemplateInfo& info, AtEnd atEnd) : Effect(info, atEnd) {
  cascadeOpacity(true);
  cascadeTint(true);
  add(*sp_);
}

void BaseEffect::play() {
  playing_ = true;
  currentFrame_ = 0;
  resting_ = false;
  startTime_ = ticks().currentTime();
  if (!frames_.empty()) return ticks().addTick(&BaseEffect::tick, this);
  if (std::exchange(asked_, true)) return;
  auto sheet = paths::getEffectPath(std::to_string(info().picPath) + ".png");
  globalManager.sourceCacheManager->addPlist(*this, sheet, [this] { doPlay(); }, SourceStaticType::clearOneM);
}

void BaseEffect::doPlay() {
  static std::string name;  // static to reuse its memory
  frames_.reserve(info().frames.size());
  for (const std::string& picture : info().frames) {
    auto number = toNumber(picture);
    if (number) name.assign(paths::getEffectPicPath(info().picPath, static_cast<int>(*number))).append(".png");
    frames_.push_back(number ? frames().find(name) : nullptr);
  }
  if (playing_) ticks().addTick(&BaseEffect::tick, this);
}

void BaseEffect::stop() {  // also works while the sheet is still loading
  playing_ = false;
  ticks().removeTick(&BaseEffect::tick, this);
}

void BaseEffect::tick(double, int passed) {
  if (std::exchange(resting_, !resting_)) return;
  bool missing = std::none_of(frames_.begin(), frames_.end(), [](const auto& frame) { return static_cast<bool>(frame); });
  bool limited = info().time != ONCE && info().time < FOR_EVER, through = currentFrame_ >= frames_.size();
  if (missing || (through && info().time == ONCE) || (limited && ticks().currentTime() - startTime_ >= info().time)) return doEnd();
  if (through) currentFrame_ = 0;
  if (auto& frame = frames_[currentFrame_]) sp_->frame(frame);  // if a single frame is missing, the previous one stays
  currentFrame_ += static_cast<size_t>(std::max(passed, 1));
}

void BaseEffect::move(float x, float y) { position(static_cast<float>(info().xoffset) + x, -(static_cast<float>(info().yoffset) + y)); }
