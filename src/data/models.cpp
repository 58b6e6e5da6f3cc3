#include "data/models.h"

#include "core/events/global.h"
#include "core/events/icons.h"
#include "core/events/player.h"
#include "core/game.h"
#include "core/global_data.h"
#include "data/model/goods/baoshi_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/copies/copy_info.h"
#include "data/model/people/friend_list.h"
#include "data/model/game_setting.h"
#include "data/model/hero/gm_info.h"
#include "data/model/goods/goods_exchange_list.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/people/letter_info_list.h"
#include "data/model/welfare/pay_item_list.h"
#include "data/model/red_dots.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/hero/skill_item_list.h"
#include "data/model/system_date_info.h"
#include "data/model/tasks/task_item_list.h"
#include "data/model/people/team_data.h"
#include "data/model/people/word_filters_info.h"
#include "protocol/account.h"

namespace {
struct ClearsAll : Owner {
  ClearsAll() { bus().addEventListener(GlobalEventType::global_clearAllData, &ClearsAll::clear, this); }
  void clear() { clearAllData(); }
};
}

void installModels(Game& game) {
  redDots().clear();
  globalData.systemDateInfo = &game.keep<SystemDateInfo>();
  globalData.gameSetting = &game.keep<GameSetting>();
  globalData.chatItemList = &game.keep<ChatItemList>();
  globalData.wordFiltersInfo = &game.keep<WordFiltersInfo>();
  globalData.goodsInfoList = &game.keep<GoodsInfoList>();
  globalData.gmInfo = &game.keep<GmInfo>();
  globalData.goodsExchangeList = &game.keep<GoodsExchangeList>();
  globalData.baoshiInfo = &game.keep<BaoshiInfo>();
  globalData.copyInfo = &game.keep<CopyInfo>();
  globalData.skillList = &game.keep<SkillItemList>();
  globalData.taskItemList = &game.keep<TaskItemList>();
  globalData.friendList = &game.keep<FriendList>();
  globalData.responseInfoList = &game.keep<ResponseInfoList>();
  globalData.letterInfoList = &game.keep<LetterInfoList>();
  globalData.teamData = &game.keep<TeamData>();
  globalData.payItemList = &game.keep<PayItemList>();
  globalData.selfPlayerInfo = game.keep<Ref<SelfPlayerInfo>>(make<SelfPlayerInfo>()).get();
  game.keep<ClearsAll>();
}

void enterRole(const Login& login) {
  globalData.openTime = login.openTime;
  globalData.systemDateInfo->setTimeZone(login.timeZone);
  globalData.serverList = login.serverIds;
  globalData.registerDate = int64_t{login.registerTime} * 1000;
  globalData.combinedTime = login.combinedTime;
  auto& player = *globalData.selfPlayerInfo;
  player.resetCharacter();
  if (std::exchange(player.userId, login.userId) != login.userId) globalData.responseInfoList->clear();
  player.setSelfPlayer(login.self);
  bus().dispatch(GlobalEventType::playerInfo_selfInfo);
  bus().dispatch(GlobalEventType::quickIcon_combinedActiveTimeUpdate);
}

void clearAllData() {
  globalData.firstUpdateTask = globalData.firstUpdateTitle = true;
  globalData.isCheckCanUseItem = globalData.isShowQuickTip = true;
  globalData.welcomeState = 2;
  globalData.hadSendChangeMap = false;                      // its answer was lost with the connection
  globalData.selfPlayerInfo->clearAllData();
  globalData.systemDateInfo->clearAllData();
  globalData.chatItemList->clearAllData();
  globalData.goodsInfoList->clearAllGoods();
  globalData.gmInfo->clearAllData();
  globalData.goodsExchangeList->clearAllData();
  globalData.baoshiInfo->clearAllData();
  globalData.copyInfo->clearAllData();
  globalData.skillList->clearAllData();
  globalData.taskItemList->clearAllData();
  globalData.friendList->clearAllData();
  globalData.letterInfoList->clearAllData();
  globalData.teamData->clearAllData();
  globalData.payItemList->clearAllData();
  redDots().clear();
}
