#pragma once
// Where words stand that float over the game for a moment. Over the world each has a place of its own. A window is to be read or pressed
// everywhere but along its lower edge: there they stand side by side, and what finds no room waits.
//
//   visible(layers().lowerRow.place(*this, LowerRow::Event, {480, 146}));   // in every frame
#include <vector>

#include "engine/scene/widget.h"

class LowerRow {
 public:
  enum Rank { Deed, Event, News };      // what the player himself has done comes first
  static constexpr int ABOVE_ALL = 10;  // its z among the tips: no pop-up darkens it

  bool isUsed() const;                                      // or else they stand over the world
  bool place(Widget& word, Rank rank, Point overTheWorld);  // false: it waits, unseen

 private:
  struct Word {
    WeakRef<Widget> widget;
    Rank rank;
  };
  std::vector<Word> words_;  // from left to right
};
