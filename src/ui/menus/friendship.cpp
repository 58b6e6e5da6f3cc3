/*
 * Supplies the player menu with actions for friends and teams. addFriendActions() registers each
 * of them with a condition, which decides whether the menu offers it, and a function that runs
 * when it is chosen. sendMessage() and addFriend() can also be called from elsewhere, so they
 * check their requirements themselves.
 */
#include "ui/menus/friendship.h"

#include "core/events/friends.h"
#include "core/global_manager.h"
#include "core/markup.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/friend_list.h"
#include "data/model/people/team_data.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/people/menu_type.h"
#include "protocol/friends.h"
#include "protocol/team.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/menus/player_menu.h"
#include "ui/panel_tab.h"
#include "ui/tips/tips_manager.h"

namespace {

using Player = Ref<BasePlayerInfo>;

bool isFriend(const BasePlayerInfo& player) { return models::friendList->isFriend(player.userId); }
// Both must hold: the user leads the team, and the other player is in it.
bool canLead(const BasePlayerInfo& player, int) { return models::teamData->isLeader() && models::teamData->getPlayer(player.userId); }

void deleteFriend(const Player& player) {
  static Owner asker;
  // The nickname is escaped because the text is markup, and characters in a name could otherwise
  // be read as formatting.
  Alert::ask(asker, {.text = texts("MenuManager.text1", escapeMarkup(player->nick)),
                     .noAlertKey = NoAlertUtils::DELETE_FRIEND,
                     .onOk = [id = player->userId] { CommonMessageAdder::sendDeleteFriend(id); }});
}

}  // namespace

bool MenuManager::sendMessage(const Player& player) {
  if (!isFriend(*player)) {
    notice().showTip(texts("MenuManager.text3"));
    return false;
  }
  // The friend is selected inside the callback, because closeThen() may first wait for the
  // player's answer. Dispatched outside, the event could come before the page with the friends is
  // open.
  globalManager.uiPanelContainer->closeThen([id = player->userId] {
    openPage(PanelTab::friend_);
    bus().dispatch(GlobalEventType::friend_select, id);
  });
  return true;
}

void MenuManager::addFriend(const Player& player) {
  constexpr int LEVEL = NewModuleLevelConfig::friendLevel;
  // Checked first, so a player below this level gets the message about the level even for someone
  // who is already a friend.
  if (selfInfo().level < LEVEL) return globalManager.tipsManager->showString(std::to_string(LEVEL) + texts("MenuManager.text4"));
  if (isFriend(*player)) return globalManager.tipsManager->showString(texts("MenuManager.text5"));
  CommonMessageAdder::sendAddFriend(player->serverId, player->nick);
}

void addFriendActions() {
  auto& menu = playerMenu();
  // Offered for strangers too: sendMessage() then explains why it is refused.
  menu.add(MenuType::sendMessage, [](auto&, int) { return true; }, MenuManager::sendMessage);
  menu.add(MenuType::addFriend, [](auto& player, int) { return !isFriend(player); }, MenuManager::addFriend);
  menu.add(
      MenuType::deleteFriend, [](auto& player, int origin) { return origin == MenuType::fromFriend && isFriend(player); }, deleteFriend);
  menu.add(MenuType::teamChangeLeader, canLead, [](auto& player) { CommonMessageAdder::sendTeamLeaderChange(player->userId); });
  menu.add(MenuType::teamKick, canLead, [](auto& player) { CommonMessageAdder::sendTeamKick(player->userId); });
}
