#pragma once
// Positions for messages that float over the game for a moment. Over the world, each message has its own position. Over a window, they only
// use the lower edge, because the rest has to stay readable and touchable: there they are placed side by side, and those without room wait.
//
//   visible(layers().lowerRow.place(*this, LowerRow::Event, {480, 146}));   // in every frame
#include <vector>

#include "engine/scene/widget.h"

class LowerRow {
 public:
  enum Rank { Deed, Event, News };      // highest priority first; Deed: something that the player has done
  static constexpr int ABOVE_ALL = 10;  // z order in tipContainer, above the shade of all pop-ups

  bool isUsed() const;                                      // false: the messages are placed over the world
  bool place(Widget& word, Rank rank, Point overTheWorld);  // false: the message has to wait, hidden

 private:
  struct Word {
    WeakRef<Widget> widget;
    Rank rank;
  };
  std::vector<Word> words_;  // from left to right
};
