#pragma once
// Shows the lines of a conversation in a list view, with the newest at the bottom.
#include "engine/scene/scroll.h"

struct ChatItemInfo;

class ChatLog {
 public:
  enum Alignment { FromTop, FromBottom };  // where the lines lie while there are too few to fill the view
  ChatLog(ListView& list, Alignment alignment);

  void append(const ChatItemInfo& line);   // removes the oldest lines if there are too many
  void prepend(const ChatItemInfo& line);  // adds an older line at the top
  void clear();
  bool isLocked = false;  // while true, the view keeps its scroll position and no line is removed

 private:
  void insert(int index, const ChatItemInfo& line);
  void removeLine(int index);
  ListView& list_;
  Alignment alignment_;
  Ref<Widget> spacer_ = make<Widget>();  // the first row: the empty space above the lines
  float linesHeight_ = 0;
};
