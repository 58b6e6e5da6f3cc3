#pragma once
// Shows how the combat power rises: counts up to the new value, then shows the gain.
#include <cstdint>

#include "engine/scene/label.h"
#include "engine/scene/sprite.h"

class FightChangeTip : public Widget {
 public:
  FightChangeTip();
  void show(int64_t oldValue, int64_t increase);  // starts again from the beginning if it is still playing

 private:
  void hide() { enabled(false); }
  void updatePosition();
  void tick();
  void showAdded();
  Ref<ImageView> band_;
  Ref<Sprite> badge_, addImg_;
  Ref<Node> gain_;
  Ref<AtlasLabel> valueLabel_, addLabel_;
  int64_t oldValue_ = 0, addValue_ = 0, addedValue_ = 0;
};
