/*
 * Connects chat and friends to the game by installing two window openers and two handlers for
 * server messages. A chat message becomes a line in the shared chat list. The answer to a gift
 * becomes a tip and, on success, an event on the friend list. installChat() is the entry point,
 * and the rest is private to this file.
 */
#include "features/chat/install.h"

#include "core/events/chat.h"
#include "core/events/friends.h"
#include "core/events/modules.h"
#include "core/game.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/people/friend_list.h"
#include "engine/app/app.h"
#include "features/chat/chat_panel.h"
#include "features/chat/friend_panel.h"
#include "protocol/chat.h"
#include "protocol/friends.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

namespace {
// The panel's right edge meets the window's: a panel 400 wide in a window 1280 wide starts at x =
// 880.
void atRightEdge(View& panel) { onLayer(&ContainerManager::panelContainer, {app().windowSize().w - panel.size().w, 0})(panel); }

class ChatOpener : public Owner {
 public:
  ChatOpener() { bus().addEventListener(ModuleType::chat, &ChatOpener::open, this); }

 private:
  void open(ChatTab::Tab tab) {
    // The tab is opened before the event goes out, so listeners hear of it only after the open
    // call.
    panel_.open(tab);
    bus().dispatch(GlobalEventType::scene_showChatPanel);
  }
  PanelSlot<ChatPanelII> panel_{atRightEdge};
};

// A server may also send back the player's own chat lines. They are ignored, because they were shown when the player sent them.
void showChat(Chat& message) {
  if (isSelf(message.userId)) return;
  auto speaker = make<BasePlayerInfo>();
  speaker->serverId = message.serverId;
  speaker->vipLevel = message.vipLevel;
  speaker->gm = message.gm;
  speaker->nick = message.nick;
  speaker->userId = message.userId;
  speaker->sex = message.sex;
  auto line = make<ChatItemInfo>(message.channel, message.message);
  line->playerInfo = speaker;
  line->currentServerId = message.currentServerId;
  line->toUserId = message.toUserId;
  line->uniteJobId = message.guildJob;
  line->stamp();
  models::chatItemList->appendChatItem(line);
}

// A failed gift only shows a tip. Success is also dispatched on friendList, not on the bus, so
// listeners must register there.
void onGoldSent(LetterSend& message) {
  notice().showTip(texts(message.success ? "FriendMessageHandler.text1" : "FriendMessageHandler.text2"));
  if (message.success) models::friendList->dispatch(GlobalEventType::firend_giveGoldSuccess);
}
}  // namespace

void installChat(Game& game) {
  game.install<ChatOpener>();
  game.install<PanelSlot<FriendPanel>>(ModuleType::friend_, inTab(PanelTab::friend_));
  serverSocket().on(MessageType::CHAT, showChat);
  serverSocket().on(MessageType::LETTER_SEND, onGoldSent);
}
