#pragma once
// What can be done or claimed now: a count for each kind, shown as red dots. The checks in guide/ write them, everybody reads them.
//
//   redDots().set(PopType::sign, signedToday ? 0 : 1);      // guide/: raises quickIcon_popData with the kind if it changed
//   show("dot", redDots().count(PopType::sign) > 0);        // any screen
#include <map>

#include "core/event.h"

namespace PopType {
enum : int {
  activity = 1,
  copy1 = 2,
  copy2 = 3,
  copy3 = 4,
  copy4 = 5,
  copy5 = 6,
  ly = 7,
  sign = 8,
  login = 9,
  level = 10,
  box = 11,
  gift = 12,
  skill = 13,
  arena = 14,  // part 0 the honour arena, 1 the prestige arena, 2 the 3v3 contest
  lingmai = 15,
  pet = 16,
  rider = 17,  // part 1 is for their talents
  wing = 18,
  god = 19,
  sprite = 20,
  fazhen = 21,
  longhun = 22,
  fabao = 23,
  strength = 24,
  baoshi = 25,
  boss = 28,
  league = 29,
  findTreasure = 30,
  arenaFight = 31,  // challenges left: part 0 honour, 1 prestige
  yuanbaoPanel = 32,
  consumenGift = 33,
  zhuanXiang = 34,
  welfareVip = 35,
  achievement = 36,
  leagueBoss = 37,
  shenmiShop = 38,
  taoYuan = 39,
  oath = 40,
  lirevan = 41,
  wakeUp = 42,
  doubleEleven = 43,
  sevenDay = 44,
  wash = 45,
  wingRune = 46,
};
}

class RedDots : public EventDispatcher {
 public:
  void set(int type, int count, int part = 0);
  int count(int type, int part = 0) const;
  void clear() { counts_.clear(); }  // another role: everything is counted anew

 private:
  std::map<std::pair<int, int>, int> counts_;
};
RedDots& redDots();
