#pragma once
// The chat window, with a tab for each public channel. The model holds the lines; the window draws them a few frames apart.
#include <deque>

#include "features/chat/chat_log.h"
#include "features/chat/face_view.h"
#include "ui/kit/windows/panel_slot.h"

class TabGroup;

class ChatPanelII : public PopUp {
 public:
  explicit ChatPanelII(int tab);  // `tab` is counted from 1; 0 stands for the first tab
  void dispose() override;

 private:
  void close();  // also makes the HUD visible again
  void showType(int channel);
  void appendChatItem(Ref<ChatItemInfo> line);
  void drawNextLine();
  void toggleLock();

  void send();
  bool sendCondition(int channel, const std::string& text);
  void sendForGold(const std::string& text);
  void showOwnLine(int channel, const std::string& text);

  ChatLog log_;
  TabGroup& tabs_;
  int currentChannel_ = -1;
  std::deque<Ref<ChatItemInfo>> olderLines_;  // still to be drawn, above the lines that are shown
  std::deque<Ref<ChatItemInfo>> newLines_;    // still to be drawn, below the lines that are shown
  ScreenPanelSlot<FaceView> faceView_{*this, FaceView::showAboveInput};
};
