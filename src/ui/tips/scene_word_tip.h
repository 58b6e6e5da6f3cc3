#pragma once
// One caption in the lower part of the window, above a running loudspeaker line: what happens on the map.
#include <string_view>

#include "engine/scene/label.h"
#include "engine/scene/sprite.h"

class SceneWordTip : public Owner {
 public:
  SceneWordTip();
  void show(std::string_view key);        // a text of the descriptions
  void showText(std::string_view text);   // takes the place of an older one
  void showStill(std::string_view text);  // in every frame in which it is so: it goes soon after, read or not

 private:
  void tick(double seconds);
  void hide();
  Ref<ImageView> bg_;
  Ref<Label> label_;
  double left_ = 0;
  bool waits_ = true;  // for its turn to be read
};
