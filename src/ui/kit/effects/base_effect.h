#pragma once
// A sprite animation: the frames of one sheet, played once, for a set time or in a loop.
#include <cstdint>
#include <vector>

#include "engine/scene/sprite.h"
#include "ui/kit/effects/effect.h"

class BaseEffect : public Effect {
 public:
  explicit BaseEffect(const EffectTemplateInfo& info, AtEnd atEnd = AtEnd::Dispose);
  void play() override;  // starts at the first frame, as soon as the sheet is loaded
  void stop() override;
  void move(float x, float y) override;  // adds the offset given in the effect table

 private:
  void doPlay();  // called when the sheet is loaded
  void tick(double seconds, int frames);
  Ref<Sprite> sp_ = make<Sprite>();
  std::vector<Ref<const Frame>> frames_;
  size_t currentFrame_ = 0;
  int64_t startMs_ = 0;
  bool hasRequestedSheet_ = false, isPlaying_ = false;
  bool skipsTick_ = false;  // every second tick is skipped
};
