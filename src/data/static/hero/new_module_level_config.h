/*
 * Holds two separate sets of numbers for the game's features: the level that opens each, and the
 * id by which tutorial triggers name it. Both are plain enums, so the values convert to int and
 * compare directly with a level or an id.
 */
#pragma once

// The level from which a feature is open.
namespace NewModuleLevelConfig {

// Many features share a level, so a level does not identify a feature. Names without the ending
// "Level", such as home or child, are levels too.
enum : int {
  dailyLevel = 40, dujieLevel = 42, xiangmoLevel = 43, mijingLevel = 42, lianyuLevel = 45, materialLevel = 45,
  expeditionLevel = 42, defenedLevel = 48, mineSweeperLevel = 50, findTreasureLevel = 50, worldBossVipLevel = 50,
  starcraftLevel = 50, chaosLevel = 50, lingJingLevel = 60, lirevanLevel = 50, oathLevel = 50, collect = 60,
  home = 50, child = 60, hangupLevel = 45, pkModeLevel = 40, paypreLevel = 20, furnaceLevel = 20, strengthLevel = 20,
  advancedLevel = 40, wuhunLevel = 35, baoshiLevel = 56, godLevel = 49, weaponLevel = 52, wingLevel = 47,
  spriteLevel = 55, fazhenLevel = 56, longhunLevel = 57, riderPetLevel = 32, petLevel = 45, riderLevel = 32,
  lingmaiLevel = 53, clubLevel = 45, rankLevel = 30, friendLevel = 45, warLevel = 35, matterLevel = 40,
  worldBossLevel = 40, welfareLevelLevel = 32, welfareLoginLevel = 20, welfareSignLevel = 20,
  welfareMoonCardLevel = 1, welfareExpExchangeLevel = 50, boxLevel = 25, fabaoLevel = 43, zhanXianLevel = 55,
  firstLevel = 20, openLevel = 20, shopLevel = 25, zhuanpanLevel = 20, giveGoldFriend = 55, yuanbaoPanelLevel = 20,
  consumenGiftLevel = 20, crossBossLevel = 50, cressRechargeRankLevel = 20, shenMiShopLevel = 20,
  combinedActiveLevel = 30, newServerGift = 10, inviteFriendsLevel = 10,
};

}

// The features that the tutorial announces when they open, as its triggers name them.
namespace NewModule {

// These are ids, not levels: wuhun is 17 here, while wuhunLevel is 35. The number 8 is not
// assigned.
enum : int {
  pet = 1, rider = 2, daily = 3, furnace = 4, club = 5, rank = 6, war = 7, weapon = 9, wing = 10, sprite = 11, lingmai = 12, fabao = 13,
  fazhen = 14, longhun = 15, advanced = 16, wuhun = 17,
};

}
