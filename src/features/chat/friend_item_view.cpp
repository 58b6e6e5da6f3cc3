/*
 * Draws one row of the friend list from a user id. It stores no friend data: each update looks the
 * friend up again, so the row follows the model through the online and unread events. What a tap
 * on the row or the gift button does is passed in by the owner, which also sets the selection
 * mark.
 */
#include "features/chat/friend_item_view.h"

#include "core/events/friends.h"
#include "core/events/icons.h"
#include "core/global_data.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/people/friend_list.h"
#include "data/static/hero/career_type.h"
#include "data/static/people/menu_type.h"
#include "engine/scene/sprite.h"
#include "ui/menus/player_menu.h"

FriendItemView::FriendItemView(int64_t userId, std::function<void()> onSelect, std::function<void()> onGive)
    : View("FriendItemView"), userId_(userId) {
  show("giveBtn", !globalData.isShenHe());
  onTap("itembg", std::move(onSelect));
  onTap("giveBtn", std::move(onGive));
  onTap("addBtn", [this] { showMenu(); });
  models::friendList->addEventListener(GlobalEventType::friend_onlineUpdate, &FriendItemView::updateView, this);
  bus().addEventListener(GlobalEventType::quickIcon_chat, &FriendItemView::updateChatCount, this);
  // The events report only later changes, so both parts are filled once here.
  updateView();
  updateChatCount();
}

void FriendItemView::setSelected(bool selected) { show("ImageView_444208", selected); }

void FriendItemView::updateView() {
  auto entry = models::friendList->getPlayer(userId_);
  // The friend may have been removed while the row still exists; it then keeps its last look.
  if (!entry) return;
  auto& player = *entry->info;
  showFrame("headIcon", CareerType::getHeadPath(player.career));
  set("nameLabel", player.nick);
  set("levelLabel", "Lv.", player.level == 0 ? "??" : std::to_string(player.level));
  show("vip_icon", player.vipLevel > 0);
  show("vipLevel_label", player.vipLevel > 0);
  set("vipLevel_label", player.vipLevel);
  for (auto part : {"itembg", "headIcon"}) showGrey(part, !models::friendList->isOnline(userId_));
}

void FriendItemView::updateChatCount() {
  int unread = models::chatItemList->getUnreadCount(userId_);
  show("chatPaopao", unread > 0);
  set("countLabel", unread);
}

void FriendItemView::showMenu() {
  if (auto entry = models::friendList->getPlayer(userId_))
    playerMenu().show(entry->info, at<Widget>("addBtn").windowRect().centre(), MenuType::fromFriend);
}
