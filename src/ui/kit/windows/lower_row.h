#pragma once
// Positions for messages that float over the game for a moment. Without an open window, each message has a position of its own. Over a
// window, messages stand side by side at the lower edge, so that the rest stays readable and touchable. Messages without room wait.
//
//   visible(layers().lowerRow.place(*this, LowerRow::Event, {480, 146}));   // in every frame
#include <vector>

#include "engine/scene/widget.h"

class LowerRow {
 public:
  enum Rank { Deed, Event, News };      // highest priority first; Deed: something that the player has done
  static constexpr int ABOVE_ALL = 10;  // z order in tipContainer, above the shade of all pop-ups

  bool isUsed() const;                                      // false: no window is open, or a phone's keyboard covers the lower edge
  bool place(Widget& word, Rank rank, Point overTheWorld);  // false: the message has to stay hidden for now

 private:
  struct Word {
    WeakRef<Widget> widget;
    Rank rank;
  };
  std::vector<Word> words_;  // from left to right
};
