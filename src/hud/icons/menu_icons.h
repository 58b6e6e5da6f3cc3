#pragma once
// The icons that are there only while their activity runs. Picture, level, red dot and what a tap opens stand in icon_table.cpp;
// the feature tells whether it runs, in its install:
//
//   menuIcons()
//       .supply(ActivityIcon::zhuanpan, [] { return IconState{models::zhuanPanInfo->isShow}; })
//       .on(*models::zhuanPanInfo, GlobalEventType::zhuanpan_infoUpdate);
//
// All are asked again at a new level, a new hour and when a count-down ends.
#include <cstdint>

#include "hud/facts.h"

enum class ActivityIcon {
  first,
  addUp,
  zhuanpan,
  washGold,
  integralMall,
  doubleEleven,
  zhuanpan3,
  consumenGift,
  crossRecharge,
  flowerRank,
  yanhuaRank,
  sevenDay,
  operate,
  online,
  zhuanXiang,
  newServerGift,
};

struct IconState {
  bool shown = false;
  bool claimable = false;   // says so in place of its name, and glows
  bool paid = false;        // what can be claimed has a price: no glow
  int64_t secondsLeft = 0;  // above 0: counts down in place of its name
};

Facts<ActivityIcon, IconState>& menuIcons();
