#pragma once
// One of the five cards in an arena's lobby, which shows a hero's figure, rank, name and combat power.

#include "data/model/arena/arena_info.h"
#include "features/arena/arena_parts.h"
#include "ui/kit/figures/base_character.h"

class ArenaItemView : public View {
 public:
  explicit ArenaItemView(ArenaKind::Kind kind);
  void showSelf(int rank, int bonus);
  void showOpponent(const ArenaRankItemInfo* opponent);  // nullptr empties the card
  void setSelected(bool selected) { selectionMark_.show(selected); }

 private:
  void showTexts(const FigurePlayerInfo& player, int rank);
  void addFigure(const FigurePlayerInfo& player, float size, int direction);

  ArenaKind::Kind kind_;
  Glow selectionMark_;
  WeakRef<BaseCharacter> character_;
};
