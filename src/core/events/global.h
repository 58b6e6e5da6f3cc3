#pragma once
// Events that concern the whole program: log-out, reconnect, the clock, and the shared widgets.
#include "core/event.h"

class Json;

// What the cast bar of a fighter stands for. `Watched` is another player's bar, which ends without an event.
namespace ProgressType {
enum Type : int { Watched = -1, Collect = 1, Ready = 2 };
}

namespace GlobalEventType {
inline constexpr BusEvent<> global_clearAllData{112001};  // log-out, change of account, reconnect: every model clears its data
inline constexpr BusEvent<> global_reconnect{112002};
inline constexpr BusEvent<Json> global_sdkLoginSuccess{112003};  // the account's login reply; may be empty
inline constexpr BusEvent<> global_systemHour{112004};           // a new hour of the server clock, or a new day
inline constexpr BusEvent<> global_closeChatPanel{112005};
inline constexpr BusEvent<bool> global_paypreUpdate{112006};  // whether to show the icon that offers a gift for the first purchase of gold
inline constexpr BusEvent<> global_pay{112013};               // opens the payment that globalData.lastPayList describes
inline constexpr BusEvent<> global_loadExtImage{112014};      // the player wants to download the pictures missing in this edition
inline constexpr BusEvent<> global_extImageLoaded{112015};    // all pictures that this edition lacked are now installed
inline constexpr BusEvent<bool> global_gm{112007};            // whether the game masters have taken the player's report
inline constexpr BusEvent<ProgressType::Type> progress_complete{112009};  // the progress bar is full
}  // namespace GlobalEventType
