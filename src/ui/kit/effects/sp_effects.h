#pragma once
// Effects made of several sprite animations: projectiles, effects along a line, and area effects.
#include "ui/kit/effects/effect.h"
#include "ui/kit/effects/effect_controller.h"

class BaseEffect;

class BaseSpEffect : public Effect {
 public:
  using Effect::Effect;
  void play() override;
  void stop() override;
  void move(float x, float y) override { position(x, -y); }

 protected:
  BaseEffect& createEffect(Point at);
  virtual void tick(int frames) = 0;

 private:
  void everyTick(double, int frames) { tick(frames); }
};

class BulletSpEffect : public BaseSpEffect {  // flies to its target and bursts there
 public:
  BulletSpEffect(const EffectTemplateInfo& info, AtEnd atEnd, Point from, Point to);

 private:
  void tick(int frames) override;
  void moveEnd();
  EffectController motion_{*this};
  Point target_;
  float angle_, speed_, stopDistance_;
};

class SeriesSpEffect : public BaseSpEffect {  // starts its animations one after the other, each at its own position
 protected:
  SeriesSpEffect(const EffectTemplateInfo& info, AtEnd atEnd, int intervalFrames);
  virtual Point positionOf(int number) = 0;  // `number` is counted from 1

 private:
  void tick(int frames) override;
  void onPieceEnded();
  int intervalFrames_, frameCount_ = 0, startedCount_ = 0, endedCount_ = 0;
};

class LineSpEffect : public SeriesSpEffect {
 public:
  LineSpEffect(const EffectTemplateInfo& info, AtEnd atEnd, Point from, Point to);

 private:
  Point positionOf(int number) override { return step_ * static_cast<float>(number); }
  Point step_;
};

class RangeSpEffect : public SeriesSpEffect {
 public:
  RangeSpEffect(const EffectTemplateInfo& info, AtEnd atEnd, Point at);

 private:
  Point positionOf(int number) override;
};
