#pragma once
// Shows a companion on a screen: the figure or effect of one of its stages or special appearances, centred at the node's position.
#include "core/career.h"
#include "engine/scene/widget.h"
#include "protocol/companion_kind.h"

class CharacterInfo;

class CompanionFigure : public Widget {
 public:
  CompanionFigure(CompanionKind::Kind kind, int id,
                  Career career = {});  // `career` matters only for the god weapon; an unknown id shows nothing

 private:
  void addFigure(const Ref<CharacterInfo>& look, float y, float scale);
  void addEffect(int64_t id, float scale, Colour colour = {});
};

Colour longhunColour(int stage);  // colour of a dragon soul, on screens and on the map
