#pragma once
// Positions for messages that float over the game for a moment. Without an open window, each message has a position of its own, and moves
// up if it would cover a message of higher priority. Over a window, messages stand side by side at the lower edge, so that the rest stays
// readable and touchable. Messages without room wait.
//
//   visible(layers().lowerRow.makeRoomFor(*this, LowerRow::Event, {480, 146}));   // in every frame
#include <vector>

#include "engine/scene/widget.h"

class LowerRow {
 public:
  enum Priority { OwnAction, Event, News };   // highest first
  static constexpr int ABOVE_POP_UPS_Z = 10;  // in tipContainer

  bool isUsed() const;  // false: no window is open, or a phone's keyboard covers the lower edge
  bool makeRoomFor(Widget& message, Priority priority, Point positionWithoutWindow);  // false: the message has to stay hidden for now
  // As long as the widget is shown and no window is open, news waits and other messages appear above the widget instead of over it.
  void holdBackNews(Widget& widget);
  bool isHoldingBackNews() const;

 private:
  struct Message {
    WeakRef<Widget> widget;
    Priority priority;
  };
  void moveAboveObstacles(Widget& message, Priority priority) const;
  std::vector<Message> messages_;  // from left to right
  std::vector<WeakRef<Widget>> newsBlockers_;
};
