#pragma once
// The icons that are shown only while their activity is running. Picture, level, red dot and what a tap opens are defined in
// icon_table.cpp. Each feature supplies, in its install function, whether its activity is running:
//
//   menuIcons()
//       .supply(ActivityIcon::zhuanpan, [] { return IconState{models::zhuanPanInfo->isShow}; })
//       .on(*models::zhuanPanInfo, GlobalEventType::zhuanpan_infoUpdate);
//
// All states are also updated when the hero reaches a new level, at every full hour and when a countdown ends.
#include <cstdint>

#include "hud/supplied_values.h"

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
  bool isShown = false;
  bool canClaim = false;      // the icon glows, and its caption says so
  bool needsPayment = false;  // in this case the icon does not glow
  int64_t secondsLeft = 0;    // above 0: shows a countdown instead of the caption
};

SuppliedValues<ActivityIcon, IconState>& menuIcons();
