#pragma once
// The pages of the tabbed window: their numbers, their groups, their red dots, and the event that opens each one.
#include <string>
#include <vector>

#include "data/model/red_dots.h"

namespace PanelTab {

enum Id : int {
  bag = 101,
  property = 102,
  skill = 103,
  lingmai = 105,
  collect = 106,
  shop = 401,
  friend_ = 601,
  pet = 711,
  rider = 712,
  god = 713,
  wing = 714,
  sprite = 715,
  fazhen = 716,
  longhun = 717,
  riderTalent = 718,
  petTanlent = 719,
  wingTalent = 720,
  godTanlent = 721,
  dailyCopy = 1001,
  matter = 1002,
  activity = 1003,
  findTreasure = 1004,
  arena = 1010,
  arena2 = 1011,
  zhanXian = 1012,
  shenbang = 1013,
  mobang = 1014,
  starcraft = 1015,
  chaos = 1016,
  rank = 1020,
  league = 1030,
  leagueList = 1031,
  welfare = 1040,
  open = 1050,
  operateActive = 1055,
  combinedActive = 1056,
  worldBoss = 1060,
  jingYingBoss = 1061,
  worldBossVip = 1062,
  fabao = 1070,
  box = 1080,
  zhuanpan = 1090,
  zhuanpan3 = 1091,
  consumenGift = 1094,
  onlineRewards = 1100,
  washGold = 1101,
  furnaceStrength = 1102,
  lirevan = 1103,
  oath = 1104,
  home = 1105,
  child = 1106,
  rankCrossRecharge = 1111,
  childFashion = 10200,
  childFazhen = 10201,
};

using Group = std::vector<Id>;
Group tabsInWindowOf(Id tab);  // all tabs in the window of `tab`, from left to right
void handleByTab(Id tab);      // opens the page by the event that its feature listens for
std::string getTabTitle(Id tab);
Dots getDots(const Group& tabs);
bool getCanSelect(Id tab);  // whether the local player has unlocked the page; if not, tells the player why

}  // namespace PanelTab
