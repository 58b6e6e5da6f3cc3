/*
 * Creates the models, fills in the player's data at login and wipes the session's data. A login
 * flows into globalData, the time zone and the player model before the bus events go out, so
 * listeners find all of it in place. Clearing can be started by a direct call or by a bus event.
 */
#include "data/models.h"

#include "core/events/global.h"
#include "core/events/icons.h"
#include "core/events/player.h"
#include "core/game.h"
#include "core/global_data.h"
#include "data/model/hero/gm_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/people/friend_list.h"
#include "data/model/red_dots.h"
#include "data/model/system_date_info.h"
#include "protocol/account.h"

namespace {
// Lets code clear everything by dispatching global_clearAllData instead of calling the function.
// It listens from the moment installModels installs it.
struct ClearsAll : Owner {
  ClearsAll() { bus().addEventListener(GlobalEventType::global_clearAllData, &ClearsAll::clear, this); }
  void clear() { clearAllData(); }
};
}  // namespace

void installModels(Game& game) {
  BaseModel::createAll(game);
  redDots().clear();
  game.install<ClearsAll>();
}

void enterRole(const Login& login) {
  globalData.openTime = login.openTime;
  models::systemDateInfo->setTimeZone(login.timeZone);
  globalData.serverList = login.serverIds;
  globalData.registerDate = login.heroCreatedAt;
  globalData.combinedTime = login.combinedTime;
  auto& player = selfInfo();
  // The nick is read after this call, so the comparison below relies on the reset leaving it in
  // place.
  player.resetCharacter();
  // Players on different servers may have the same id, so the name is compared as well.
  auto before = std::pair(std::exchange(player.userId, login.userId), player.nick);
  // The previous id and nick must be saved before this call, which brings in the new hero's data.
  player.setSelfPlayer(login.self);
  // The same hero logging in again, as after a lost connection, keeps the chat and the unsent
  // drafts.
  if (before != std::pair(player.userId, player.nick)) {
    models::responseInfoList->clear();
    models::chatItemList->clear();
    models::gmInfo->drafts.clear();
  }
  bus().dispatch(GlobalEventType::playerInfo_selfInfo);
  bus().dispatch(GlobalEventType::quickIcon_combinedActiveTimeUpdate);
}

void clearAllData() {
  globalData.resetSession();
  BaseModel::clearAll();
  redDots().clear();
}
