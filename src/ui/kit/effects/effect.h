#pragma once
// A visual effect from the effect table, on the map or on a screen. EffectCreator makes it, play() starts it, and AtEnd says what happens
// to it at its end.
#include <functional>

#include "data/static/world/effect_template.h"
#include "engine/scene/widget.h"

class Effect : public Widget {
 public:
  enum class AtEnd {
    Dispose,
    Detach,  // only removed from the screen: the owner plays it again or disposes of it
    Stay,    // keeps its last frame on the screen
  };
  Effect(const EffectTemplateInfo& info, AtEnd atEnd) : info_(info), atEnd_(atEnd) {}

  virtual void play() = 0;
  virtual void move(float x, float y) = 0;  // position in the parent; y grows downward, as in the effect table
  const EffectTemplateInfo& info() const { return info_; }
  void setCallback(const Owner& owner, std::function<void()> onEnd);  // called once when the effect disappears, if the owner still exists
  void dispose() override;

 protected:
  void doEnd();
  virtual void stop() = 0;

 private:
  void callCallback();
  const EffectTemplateInfo& info_;
  AtEnd atEnd_;
  LifeLine owner_;
  std::function<void()> onEnd_;
};
