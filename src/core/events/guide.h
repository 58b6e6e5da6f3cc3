#pragma once
// Events of the tutorial. Those that begin with newly_ ask a screen to perform the current step.
#include "core/event.h"

struct FeatureOpening {
  int openId = 0;
  int next = 0;  // tutorial step that is finished when the player has seen the new feature; 0 = none
};

namespace GlobalEventType {
inline constexpr EventType<FeatureOpening> scene_moduleOpen{116001};
inline constexpr EventType<> scene_showFightUpPanel{116002};
inline constexpr EventType<> scene_showWelcome{116034};  // a new hero has entered its first map
inline constexpr EventType<> newly_nextAction{116003};
inline constexpr EventType<> newly_arenaSelect{116006};
inline constexpr EventType<> newly_arenaFight{116007};
inline constexpr EventType<int> newly_baoshiClick{116008};  // position of the equipment
inline constexpr EventType<> newly_baoshiUpdate{116009};
inline constexpr EventType<int> newly_furnaceTab{116010};    // number of the tab, counted from 1
inline constexpr EventType<int> newly_furnaceClick{116011};  // number of the cell, counted from 1
inline constexpr EventType<> newly_furnaceAutoUpdate{116012};
inline constexpr EventType<> newly_lingmaiUpdate{116013};
inline constexpr EventType<> newly_wuhunAutoUpdate{116014};
inline constexpr EventType<> newly_fabaoActi{116015};
inline constexpr EventType<> newly_petAutoUpdate{116016};
inline constexpr EventType<> newly_riderAutoUpdate{116017};
inline constexpr EventType<> newly_wingAutoUpdate{116018};
inline constexpr EventType<> newly_godAutoUpdate{116019};
inline constexpr EventType<> newly_chooseBox{116020};
inline constexpr EventType<> newly_openBox{116021};
inline constexpr EventType<int> newly_copyTab{116022};  // page of the dungeon window, a CopyPage
inline constexpr EventType<> newly_enterLYCopy{116023};
inline constexpr EventType<> newly_enterMaterialCopy{116024};
inline constexpr EventType<> newly_enterMJCopy{116025};
inline constexpr EventType<> newly_enterXMCopy{116026};
inline constexpr EventType<> newly_enterYZCopy{116027};
inline constexpr EventType<> newly_shouhuCopyEnter{116028};
inline constexpr EventType<int> newly_welfareChangeTab{116029};  // number of the tab, counted from 1
inline constexpr EventType<> newly_welfareLevelAccept{116030};
inline constexpr EventType<> newly_welfareLoginAccept{116031};
inline constexpr EventType<> newly_welfareSign{116032};
inline constexpr EventType<> newly_welfareSignAward{116033};
}  // namespace GlobalEventType
