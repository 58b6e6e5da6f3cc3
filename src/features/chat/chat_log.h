#pragma once
// The lines of a conversation in a list of the layout, the newest below.
#include "engine/scene/scroll.h"

struct ChatItemInfo;

class ChatLog {
 public:
  enum Fill { FromTop, FromBottom };  // where a few lines stand
  ChatLog(ListView& list, Fill fill);

  void append(const ChatItemInfo& line);   // very old lines make room for it
  void prepend(const ChatItemInfo& line);  // an older one
  void clear();
  bool isLocked = false;  // the view stays where the player has scrolled it, and no line goes

 private:
  void insert(int index, const ChatItemInfo& line);
  void drop(int index);
  ListView& list_;
  Fill fill_;
  Ref<Widget> gap_ = make<Widget>();  // the first row: the room above the lines
  float height_ = 0;                  // of all lines
};
