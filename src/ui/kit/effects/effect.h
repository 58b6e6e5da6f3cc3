#pragma once
// A visual effect from the effect table, on the map or on a screen. EffectCreator makes it, play() starts it, and it removes itself.
#include <functional>

#include "data/static/world/effect_template.h"
#include "engine/scene/widget.h"

class Effect : public Widget {
 public:
  enum class AtEnd {
    Dispose,
    Detach,  // only off the screen: its owner plays it again or disposes of it
    Stay,    // with its last picture
  };
  Effect(const EffectTemplateInfo& info, AtEnd atEnd) : info_(info), atEnd_(atEnd) {}

  virtual void play() = 0;
  virtual void move(float x, float y) = 0;  // within the parent; y grows downward, as everywhere in the table
  const EffectTemplateInfo& info() const { return info_; }
  void setCallback(const Owner& owner, std::function<void()> ended);  // once, however it ends; none when the owner has gone
  void dispose() override;

 protected:
  void doEnd();
  virtual void stop() = 0;

 private:
  void report();
  const EffectTemplateInfo& info_;
  AtEnd atEnd_;
  LifeLine owner_;
  std::function<void()> ended_;
};
