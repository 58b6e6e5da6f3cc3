/*
 * Connects homes to the running game: it handles their server messages, adds reminders, sets up
 * the demon tower and adds a visit entry to the player menu. Most messages end up in
 * models::homeInfo or models::farmInfo, and the home and farm reminders are worked out from those
 * same models. Handlers that need a window sit in HomeScreens, which owns the panel slots. Some
 * handlers recognise the answer to the player's own request by comparing the incoming numbers with
 * the stored ones, so they must store the new values last.
 */
#include "features/home/install.h"

#include "core/events/copies.h"
#include "core/events/home.h"
#include "core/events/modules.h"
#include "core/game.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/copies/copy_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/friend_list.h"
#include "data/static/copies/copy_id.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/people/menu_type.h"
#include "engine/app/touches.h"
#include "features/home/home_panel.h"
#include "guide/red_dots/player_info_tester.h"
#include "hud/chores/chore_table.h"
#include "hud/copies/copy_kills_panel.h"
#include "hud/copies/copy_panels.h"
#include "protocol/home.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/menus/player_menu.h"
#include "ui/panel_tab.h"

namespace {
// Owns the home page and the harvest window. The handlers here capture `this` to reach the slots,
// which is why they are not registered in registerHomeMessages().
class HomeScreens : public Owner {
 public:
  HomeScreens() {
    auto& server = serverSocket();
    server.on(MessageType::HOME_HELP_FRIEND_LIST, [this](auto& friends) {
      if (homePanel_ && !friends.userIds.empty()) homePanel_->showFriendListPanel(friends.userIds);
      else notice().showTip(texts("HomePanel.text15"));
    });
    // An empty list, or one for which updateAwardList() returns false, opens nothing. The list is
    // stored even while the home page is closed; the page is needed just for showing it.
    server.on(MessageType::WISH_AWARD_LIST, [this](auto& list) {
      if (list.awards.empty() || !models::homeInfo->updateAwardList(list)) return;
      if (homePanel_) homePanel_->showWishAwardPanel(list.pool);
    });
    // The model takes the harvest before the window reopens. Only the tip depends on lands having
    // been harvested.
    server.on(MessageType::HARM_HARVEST, [this](auto& harvest) {
      models::farmInfo->harvestUpdate(harvest);
      if (!harvest.lands.empty()) notice().showTip(texts("FarmPanel.text4"));
      harvestPanel_.reopen(harvest);
    });
  }

 private:
  PanelSlot<HomePanel> homePanel_{ModuleType::home, inTab(PanelTab::home)};
  PanelSlot<FarmAwardPanel> harvestPanel_;
};

// Stores the player's own home, and opens a friend's home without storing it. Only the user id in the record tells them apart.
void onHomeMessage(HomeRecord& record) {
  // A user id of 0 counts as the player's own home, as in onTreeMessage().
  if (record.userId != 0 && !isSelf(record.userId)) {
    // The callback holds a copy of the record, because `record` is a reference that need not
    // outlive this handler. The window is opened before the event goes out, so that a newly
    // created page can receive it.
    return globalManager.uiPanelContainer->closeThen([record] {
      touches().continueTouch([] { openWindow({PanelTab::home}); });
      bus().dispatch(GlobalEventType::friendHome_infoUpdate, record);
    });
  }
  auto& home = *models::homeInfo;
  // Has to run before homeInfoUpdate(), which replaces the level compared here. With level 3
  // stored and a request pending, a record with level 4 shows the tip and clears the flag; a
  // repeat of that record shows nothing.
  if (record.hallLevel > home.hallLevel && home.hasRequestedUpgrade) {
    home.hasRequestedUpgrade = false;
    notice().showTip(texts(Word::upgraded));
  }
  home.homeInfoUpdate(record);
  models::farmInfo->update(record);
}

void onTreeMessage(HomeTreeInfo& tree) {
  if (tree.userId != 0 && !isSelf(tree.userId)) return;
  // Subtracting the helpers' share keeps a friend's watering from passing for the player's. From 5
  // waterings with 2 by helpers, a change to 6 and 3 still gives 3, so no tip; a change to 6 and 2
  // gives 4 and shows it.
  auto countOwnWaterings = [](auto& each) { return each.waterCount - each.helpWaterCount; };
  auto& home = *models::homeInfo;
  if (home.hasRequestedWatering && countOwnWaterings(tree) > countOwnWaterings(home)) {
    home.hasRequestedWatering = false;
    notice().showTip(texts("HomePanel.text1"));
  }
  home.treeInfoUpdate(tree);
}

void onHelpCount(HomeCountOfHelp& help) {
  auto& home = *models::homeInfo;
  // The tip needs both a pending request and a higher count, so a message that merely repeats the
  // count leaves the request pending.
  if (home.hasRequestedHelp && help.count > home.helpOthersCount) {
    home.hasRequestedHelp = false;
    notice().showTip(texts("HomePanel.text3"));
  }
  home.helpOthersCount = help.count;
}

void registerHomeMessages() {
  auto& server = serverSocket();
  server.on(MessageType::HOME_INFO, onHomeMessage);
  server.on(MessageType::HOME_FRIEND_INFO_NIL, [] { notice().showTip(texts("HomeMessageHandler.text1")); });
  server.on(MessageType::HOME_TREE_INFO, onTreeMessage);
  server.on(MessageType::HOME_COUNT_OF_HELP, onHelpCount);
  server.on(MessageType::HOME_GET_TREE_AWARD, [](auto& award) {
    notice().showTip(award.extra > 0 ? texts("HomeMessageHandler.text2", award.wood, award.extra)
                                     : texts("HomeMessageHandler.text3", award.wood));
  });
  server.on(MessageType::WISH_UPDATE_INFO, [](auto& stars) { models::homeInfo->updateStarInfo(stars); });
  // The awards and the star amount are stored before the event, because WishPanel::updateStars()
  // reads them from the model when it hears it.
  server.on(MessageType::WISH, [](auto& result) {
    models::homeInfo->updateAwardList(result.list);
    models::homeInfo->starAmount = result.stars;
    bus().dispatch(GlobalEventType::wish_infoUpdate);
  });
  server.on(MessageType::FARM_BUY_LAND, [](auto& land) { models::farmInfo->addLand(land.landId); });
  server.on(MessageType::FARM_BUY_SEED, [](auto& plant) { models::farmInfo->addPlantInfo(plant); });
  server.on(MessageType::FARM_WATER_PRANT, [](auto& watered) {
    models::farmInfo->waterTimeUpdate(watered);
    if (!watered.plants.empty()) notice().showTip(texts("HomePanel.text1"));
  });
  server.on(MessageType::FACTORY_EXCHANGE, [](auto& result) {
    if (result.success) bus().dispatch(GlobalEventType::factory_exchange_panel_update);
    else notice().showTip(texts("FactoryExchangePanel.failed"));
  });
}

// The server sends no message when the wishing pool is full of stars, so the pool counts as full after the time that filling it takes.
bool canCollectStars() {
  // Without a pool, or once today's limit is reached, neither waiting stars nor elapsed time
  // matters: a limit of 10 with 10 already collected gives false.
  auto& home = *models::homeInfo;
  if (home.hall().poolLevel <= 0 || home.hall().starTotalCount <= home.todaysGot) return false;
  return home.canGetStar > 0 || home.secondsSinceStars() >= HomeInfo::MAX_UNCOLLECTED_STARS * home.hall().starCD;
}

bool hasFarmWork() {
  return std::ranges::any_of(models::farmInfo->plantInfoList,
                             [](auto& land) { return land.second.canHarvest() || land.second.canWater(); });
}

void addHomeReminders() {
  using namespace GlobalEventType;
  auto& home = *models::homeInfo;
  // Gives a reminder the home level requirement and a recount on home_infoUpdate. It returns the
  // check so that the caller can chain further moments with at().
  auto remind = [&home](Reminder reminder, std::function<int()> count) -> RedDotCheck& {
    return playerInfoTester()
        .add({.level = NewModuleLevelConfig::home, .reminder = reminder, .count = std::move(count)})
        .on(home, home_infoUpdate);
  };
  remind(Reminder::homeUp, [&home] { return home.canUpgrade(); }).at(Moment::bag);
  remind(Reminder::factoryExchange, [&home] { return home.hall().factorylevel > 0 && canExchange(); }).at(Moment::bag);
  remind(Reminder::luckTree, [&home] { return home.isTreeRipe(); });
  // The wait can run out without a message arriving, so this is also counted every half minute. A
  // ripe tree suppresses it even if waterings are left.
  remind(Reminder::waterTree, [&home] {
    return !home.isTreeRipe() && (home.hasWaterCount > 0 || home.secondsToWatering() <= 0);
  }).at(Moment::everyHalfMinute);
  remind(Reminder::wishPool, canCollectStars).at(Moment::everyHalfMinute);
  // The reminders for the smithy and the farm depend on what the player owns, whatever the hero's level.
  playerInfoTester().add({.reminder = Reminder::tieJiang, .count = [] { return canForgeInSmithy(); }}).at(Moment::bag);
  playerInfoTester()
      .add({.reminder = Reminder::farm, .count = hasFarmWork})
      .on(*models::farmInfo, farm_infoUpdate, farm_landUpdate)
      .at(Moment::everyHalfMinute);
}

void addDemonTower() {
  using namespace GlobalEventType;
  copyPanels().add<CopyKillsPanel>(CopyId::DEMON, CopyKillsPanel::Options{});
  copyPanels().onResult(CopyId::DEMON, [](const CopyInfoBase& copy) {
    auto result = CopyResult::ofAward(copy);
    result.captions = CONTEST_CAPTIONS;
    // The home page must be open before openDemonPanel is dispatched, or there may be no page to
    // act on the event.
    result.openNextPage = [] {
      openPage(PanelTab::home);
      bus().dispatch(openDemonPanel);
    };
    return result;
  });
  // Whether the tower is unfinished is checked again after a change to either the home or the
  // remaining demon attempts, since each comes from a different model.
  suppliedChores()
      .supply(Chore::demonTower, isDemonTowerUnfinished)
      .on(*models::homeInfo, home_infoUpdate)
      .on(models::copyInfo->getCopyInfo(CopyId::DEMON), playerInfo_demonRestTime);
}

void addVisitMenu() {
  // Taking the lower level tests both players at once: levels 30 and 50 count as 30.
  auto bothHaveHomes = [](const BasePlayerInfo& player, int) {
    return std::min(player.level, selfInfo().level) >= NewModuleLevelConfig::home;
  };
  // Friendship is tested on the tap and not in the condition above, so a stranger's menu can offer
  // the entry and answer with a tip. For a friend, the reply comes back through onHomeMessage().
  playerMenu().add(MenuType::friendHome, bothHaveHomes, [](const Ref<BasePlayerInfo>& player) {
    if (models::friendList->isFriend(player->userId)) HomeMessageSender::sendGetFriendHomeInfo(player->userId);
    else notice().showTip(texts("MenuManager.text6"));
  });
}
}  // namespace

void installHome(Game& game) {
  game.install<HomeScreens>();
  registerHomeMessages();
  addHomeReminders();
  addDemonTower();
  addVisitMenu();
}
