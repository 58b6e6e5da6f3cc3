#pragma once
// The latest chat message and the button that opens the chat. Loudspeaker messages have their own line, and notices scroll above the chat.
#include <cstdint>

#include "engine/scene/sprite.h"
#include "ui/kit/view.h"

class RichLabel;
class ScrollLabel;
struct ChatItemInfo;

class MainMenuChatPanel : public View {
 public:
  MainMenuChatPanel();

 private:
  void appendItem(Ref<ChatItemInfo> line);
  void tick();
  void checkVisible();
  void showLine(const ChatItemInfo& line);
  void showSpeaker(const ChatItemInfo& line);
  void showNotice(const ChatItemInfo& line);
  void placeNotice();
  void endNotice();
  void openChat();
  void chatOpened() { enabled(false); }
  void chatClosed();
  void reConnect();

  struct Waiting {  // for each line of the panel, the latest message that is still to be shown
    Ref<ChatItemInfo> line, speaker, notice;
  } waiting_;
  int count_ = 0;  // frames until the waiting messages are shown
  WeakRef<RichLabel> line_;
  int64_t lastChatTime_ = 0;
  WeakRef<ScrollLabel> speaker_;
  Ref<ImageView> notice_;
  bool isShowClubPop_ = false;  // there are new messages of the guild
};
