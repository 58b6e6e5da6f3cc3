/*
 * Plays the frames of one sheet in a single sprite. The first play() requests the sheet, and
 * doPlay() looks up its frames and starts the ticks; a later play() finds the frames and ticks at
 * once. tick() leaves the end to doEnd() of the base class, which may keep the effect for another
 * play().
 */
#include "ui/kit/effects/base_effect.h"

#include <algorithm>

#include "core/global_manager.h"
#include "core/paths.h"
#include "core/split.h"
#include "core/ticks.h"
#include "ui/kit/figures/source_cache_manager.h"

namespace {
constexpr int PLAY_ONCE = -1, PLAY_FOR_EVER = 800000000;  // values of EffectTemplateInfo::time
}

BaseEffect::BaseEffect(const EffectTemplateInfo& info, AtEnd atEnd) : Effect(info, atEnd) {
  cascadeOpacity(true);
  cascadeTint(true);
  add(*sp_);
}

void BaseEffect::play() {
  isPlaying_ = true;
  currentFrame_ = 0;
  skipsTick_ = false;
  // The time limit runs from here, so loading the sheet uses up part of it.
  startMs_ = ticks().currentTime();
  if (!frames_.empty()) return ticks().addTick(&BaseEffect::tick, this);
  // During loading, another play() only resets the counters. A second request would make doPlay()
  // append the frames twice.
  if (hasRequestedSheet_) return;
  hasRequestedSheet_ = true;
  auto sheet = paths::getEffectPath(std::to_string(info().picPath) + ".png");
  globalManager.sourceCacheManager->addPlist(*this, sheet, [this] { doPlay(); }, SourceStaticType::clearOneM);
}

void BaseEffect::doPlay() {
  static std::string name;  // static to reuse its memory
  frames_.reserve(info().frames.size());
  for (const std::string& picture : info().frames) {
    auto number = toNumber(picture);
    if (number) name.assign(paths::getEffectPicPath(info().picPath, static_cast<int>(*number))).append(".png");
    // A name that is not a number still gets an empty entry, so the other pictures keep their
    // place in time.
    frames_.push_back(number ? frames().find(name) : nullptr);
  }
  if (isPlaying_) ticks().addTick(&BaseEffect::tick, this);
}

void BaseEffect::stop() {  // also works while the sheet is still loading
  isPlaying_ = false;
  ticks().removeTick(&BaseEffect::tick, this);
}

void BaseEffect::tick(double, int passedFrames) {
  bool isSkipped = skipsTick_;
  skipsTick_ = !skipsTick_;
  if (isSkipped) return;
  // Also true for an empty list, so frames_ has an entry at index 0 when the code below starts
  // again from there.
  bool hasNoPicture = std::none_of(frames_.begin(), frames_.end(), [](const auto& frame) { return static_cast<bool>(frame); });
  bool isAfterLastFrame = currentFrame_ >= frames_.size(), isPlayedOnce = info().time == PLAY_ONCE;
  bool hasTimeLimit = !isPlayedOnce && info().time < PLAY_FOR_EVER;
  bool isTimeOver = hasTimeLimit && ticks().currentTime() - startMs_ >= info().time;
  if (hasNoPicture || isTimeOver || (isAfterLastFrame && isPlayedOnce)) return doEnd();
  if (isAfterLastFrame) currentFrame_ = 0;
  if (auto& frame = frames_[currentFrame_]) sp_->frame(frame);  // if a single frame is missing, the previous one stays
  // Skipped ticks do not count here: at one frame per tick, each picture lasts two ticks.
  currentFrame_ += static_cast<size_t>(std::max(passedFrames, 1));
}

void BaseEffect::move(float x, float y) { position(static_cast<float>(info().xoffset) + x, -(static_cast<float>(info().yoffset) + y)); }
