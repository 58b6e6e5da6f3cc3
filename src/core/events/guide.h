#pragma once
// Events of the tutorial. Those that begin with newly_ ask a screen to perform the current step.
#include "core/event.h"

struct FeatureOpening {
  int openId = 0;
  int next = 0;  // tutorial step that is finished when the player has seen the new feature; 0 = none
};

namespace CopyPage {
enum Page : int;
}
namespace ForgePage {
enum Page : int;
}
namespace WelfarePage {
enum Page : int;
}

namespace GlobalEventType {
inline constexpr BusEvent<FeatureOpening> scene_moduleOpen{116001};
inline constexpr BusEvent<> scene_showFightUpPanel{116002};
inline constexpr BusEvent<> scene_showWelcome{116034};  // a new hero has entered its first map
inline constexpr BusEvent<> newly_nextAction{116003};
inline constexpr BusEvent<> newly_arenaSelect{116006};
inline constexpr BusEvent<> newly_arenaFight{116007};
inline constexpr BusEvent<int> newly_baoshiClick{116008};  // position of the equipment
inline constexpr BusEvent<> newly_baoshiUpdate{116009};
inline constexpr BusEvent<ForgePage::Page> newly_furnaceTab{116010};
inline constexpr BusEvent<int> newly_furnaceClick{116011};  // number of the cell, counted from 1
inline constexpr BusEvent<> newly_furnaceAutoUpdate{116012};
inline constexpr BusEvent<> newly_lingmaiUpdate{116013};
inline constexpr BusEvent<> newly_wuhunAutoUpdate{116014};
inline constexpr BusEvent<> newly_fabaoActi{116015};
inline constexpr BusEvent<> newly_petAutoUpdate{116016};
inline constexpr BusEvent<> newly_riderAutoUpdate{116017};
inline constexpr BusEvent<> newly_wingAutoUpdate{116018};
inline constexpr BusEvent<> newly_godAutoUpdate{116019};
inline constexpr BusEvent<> newly_chooseBox{116020};
inline constexpr BusEvent<> newly_openBox{116021};
inline constexpr BusEvent<CopyPage::Page> newly_copyTab{116022};
inline constexpr BusEvent<> newly_enterLYCopy{116023};
inline constexpr BusEvent<> newly_enterMaterialCopy{116024};
inline constexpr BusEvent<> newly_enterMJCopy{116025};
inline constexpr BusEvent<> newly_enterXMCopy{116026};
inline constexpr BusEvent<> newly_enterYZCopy{116027};
inline constexpr BusEvent<> newly_shouhuCopyEnter{116028};
inline constexpr BusEvent<WelfarePage::Page> newly_welfareChangeTab{116029};
inline constexpr BusEvent<> newly_welfareLevelAccept{116030};
inline constexpr BusEvent<> newly_welfareLoginAccept{116031};
inline constexpr BusEvent<> newly_welfareSign{116032};
inline constexpr BusEvent<> newly_welfareSignAward{116033};
}  // namespace GlobalEventType
