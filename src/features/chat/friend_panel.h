/*
 * Declares a panel whose list rows are looked up by id and whose selection is a single user id.
 * Two further panels open from slots that it owns.
 */
#pragma once
// Lists the friends, and shows the private conversation with the selected friend.
#include "features/chat/chat_log.h"
#include "features/chat/face_view.h"
#include "features/chat/friend_give_gold_panel.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/base_panel.h"
#include "ui/kit/windows/panel_slot.h"

class FriendPanel : public BasePanel {
 public:
  FriendPanel();
  // The tab id is ignored: whichever tab is asked for, being shown only marks messages as read.
  void showTab(PanelTab::Id) override { markRead(); }
  void dispose() override;

 private:
  void updateListView();
  Ref<Widget> makeRow(int64_t userId);
  void selectFirst();
  void selectFriend(int64_t userId);
  void showFriend(int64_t userId);
  void setSelected(int64_t userId);
  void storeDraft();
  void appendChatItem(Ref<ChatItemInfo> line);
  void markRead();
  void announceIfHidden(const ChatItemInfo& line);
  void send();
  void showGivePanel(int64_t userId);

  RowsById rows_;
  ChatLog log_;
  // The selection is kept as an id, not as a row.
  int64_t selectedId_ = 0;  // 0 = none
  ScreenPanelSlot<FaceView> faceView_{*this, FaceView::showAboveInput};
  ScreenPanelSlot<FriendGiveGoldPanel> givePanel_{*this};
};
