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
  void onMessage(Ref<ChatItemInfo> line);
  void showWaiting();
  void updateLineVisibility();
  void showLine(const ChatItemInfo& line);
  void showSpeaker(const ChatItemInfo& line);
  void showNotice(const ChatItemInfo& line);
  void updateNoticePosition();
  void removeNotice();
  void openChat();
  void onChatOpen() { enabled(false); }
  void onChatClose();
  void reConnect();  // called when the hero leaves the game or the connection is lost

  struct Waiting {  // for each line of the panel, the latest message that is still to be shown
    Ref<ChatItemInfo> line, speaker, notice;
  } waiting_;
  WeakRef<RichLabel> lineLabel_;
  int64_t lastChatMs_ = 0;
  WeakRef<ScrollLabel> speakerLabel_;
  Ref<ImageView> notice_;
  bool hasNewGuildMessage_ = false;
};
