#pragma once
// A single line about events on the map, in the lower part of the window, above the scrolling loudspeaker messages of players.
#include <string_view>

#include "engine/scene/label.h"
#include "engine/scene/sprite.h"

class SceneWordTip : public Owner {
 public:
  SceneWordTip();
  void show(std::string_view key);       // shows the text descriptions(key)
  void showText(std::string_view text);  // replaces the previous text
  // Shows a text for as long as a state lasts: call this in every frame. The text disappears half a second after the final call.
  void showForThisFrame(std::string_view text);

 private:
  void tick(double seconds);
  void hide();
  Ref<ImageView> bg_;
  Ref<Label> label_;
  double secondsLeft_ = 0;
  bool pausesWhileHidden_ = true;
};
