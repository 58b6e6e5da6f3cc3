#pragma once
// A companion by itself, as a screen shows it: the figure or effect of a stage or a special look. Its place is its middle.
#include "engine/scene/widget.h"

class CharacterInfo;

class CompanionFigure : public Widget {
 public:
  CompanionFigure(int kind, int id, int career);  // a god weapon is that of this career. Without a row it stays empty

 private:
  void addFigure(const Ref<CharacterInfo>& look, float y, float size);
  void addEffect(int64_t id, float size, Colour colour = {});
};

Colour longhunColour(int stage);  // of a dragon soul, here and on the map
