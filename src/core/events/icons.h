#pragma once
// Events of icons that show a count or a red dot.
#include "core/event.h"
#include "engine/base/ref.h"

class GoodsInfo;
struct ActivityIconInfo;
namespace PopType {
enum Type : int;
}

// The requests of other players. Each kind has an icon on the main screen while some wait for an answer.
namespace ResponseKind {
enum Kind : int { friends = 1, team = 2 };
}

namespace GlobalEventType {
inline constexpr BusEvent<> quickIcon_friend{105001};
inline constexpr BusEvent<> quickIcon_team{105002};
inline constexpr BusEvent<> quickIcon_chat{105003};
inline constexpr EventType<> quickIcon_skill{105004};
inline constexpr EventType<PopType::Type> quickIcon_popData{105005};  // the count that has changed
inline constexpr EventType<bool> quickIcon_open{105006};
inline constexpr BusEvent<> quickIcon_teamInvite{105007};
inline constexpr BusEvent<ResponseKind::Kind> quickIcon_responsePanel{105008};  // opens the list of these requests
inline constexpr EventType<> needExchange_popData{105009};
inline constexpr EventType<bool> operateIcon_popData{105010};
inline constexpr BusEvent<> quickIcon_combinedActiveTimeUpdate{105015};
inline constexpr BusEvent<int> chaosShowPopIcon{105016};      // number of unclaimed rewards of the 3v3 battle
inline constexpr BusEvent<> quickIcon_warmTips{105040};       // opens the list of reminders
inline constexpr BusEvent<int> quickIcon_rowChanged{105041};  // number of visible quick icons
inline constexpr EventType<> hud_suppliedValuesChanged{
    105042};  // on menuIcons() and suppliedChores(): a feature has changed what they show
inline constexpr EventType<> activityIcon_update{109001};
inline constexpr EventType<Ref<ActivityIconInfo>> activityIcon_add{109002};
inline constexpr EventType<Ref<ActivityIconInfo>> activityIcon_remove{109003};
inline constexpr EventType<bool> activityIcon_stateChange{109004};  // whether the icons of timed events may be shown
}  // namespace GlobalEventType
