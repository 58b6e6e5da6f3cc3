#pragma once
// Remembers for which questions the player has chosen "Don't ask again today", until the server's next midnight. Each question has a key,
// which need not be listed here. The choice applies to the current hero. If the question gives a price, it also applies only to the
// currency of this price, and to prices up to it.
#include <string_view>

#include "data/static/goods/shop_type.h"

namespace NoAlertUtils {
bool getIsShow(std::string_view key, Price price = {});   // whether the question has to be asked
void setNotShow(std::string_view key, Price price = {});  // do not ask again today

inline constexpr std::string_view OFFLINE = "alert1", ARENA_SPEEDUP = "ARENA_SPEEDUP", DELETE_FRIEND = "deletaFriend",
                                  ZHUANPAN_UPDATE = "ZHUANPAN_UPDATE", ZHUANPAN_UPDATE_TEN = "ZHUANPAN_UPDATE_TEN",
                                  ADD_TO_BLCAK = "addToBlcak", SELL_RARE_GOODS = "sellRareGoods", PKMODE_CHANGE = "PKMODE_CHANGE",
                                  AUTOSPEED = "autoSpeed", YUANBAO_ZHUANPAN = "YUANBAO_ZHUANPAN",
                                  BATCH_REBUILD_REPLACE = "batchRebuildReplace", EXP_BUY = "EXP_BUY", EXPAND_BAG = "expandBag",
                                  SEND_FLOWER = "SEND_FLOWER", DAILY_ZHENYAO = "dailyZhenYao", SEND_YANHUA = "SEND_YANHUA",
                                  DAILY_ZHENYAO_QUICK = "dailyZhenYaoQuick", FIND_TREASURE = "FIND_TREASURE",
                                  DAILY_LINQZHU_QUICK = "dailyLingZhuQuick", FIND_TREASURE_SD = "FIND_TREASURE_SD",
                                  DAILY_CLUB_QUICK = "dailyClubQuick", SHENMI_FLUSH = "SHENMI_FLUSH",
                                  COPY_SWEEP_ADDSPEED = "sopySweepAddSpeed", VIPMALL_FLUSH = "VIPMALL_FLUSH",
                                  LEAGUE_GONGXIAN = "leagueGongxian", XUNBAO_ZHUANPAN = "XUNBAO_ZHUANPAN", DISCARD_GOODS = "discardGoods",
                                  WING_STAGE = "wingStage", LIANHUA = "lianhua", SPRITE_STAGE = "spriteStage",
                                  CLEAR_DREVO_CD = "clearDrevoCD", GOD_STAGE = "godStage", LINGJING_BUY_COUNT = "lingjingBuyCount",
                                  PET_STAGE = "petStage", RELIVE = "relive", RIDER_STAGE = "riderStage", LEAGUE_KICK = "leagueKick",
                                  FAZHEN_STAGE = "fazhenStage", WUHUNAUTO_UPDATE = "WUHUNAUTO_UPDATE", LONGHUN_STAGE = "longhunStage",
                                  WUHUNAUTO_UPDATE_ONE = "WUHUNAUTO_UPDATE_ONE", CHILD_TIPS = "childTips",
                                  LINGMAI_UPDATE = "LINGMAI_UPDATE", WORLDBOSSVIP_UPDATE = "WORLDBOSSVIP_UPDATE",
                                  CHATSPEAKER_UPDATE = "CHATSPEAKER_UPDATE", GOD_TALENT = "godTalent", CHILD_DRAW = "childDraw",
                                  WASH_GOLD = "washGold", ONLINE_DRAW = "onlineDraw", NEW_YEAR_REDEAL = "newYearRedeal",
                                  LEAGUE_BOSS_RESET = "leagueBossReset";
}  // namespace NoAlertUtils
