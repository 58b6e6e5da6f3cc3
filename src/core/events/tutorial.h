#pragma once
// Events that the lower layers dispatch for the tutorial. Those dispatched by the tutorial are in guide.h.
#include "core/event.h"

struct TriggerInfo;

namespace GlobalEventType {
inline constexpr BusEvent<const TriggerInfo&> tutorial_trigger{116101};  // an action for one of the tutorial's screens
inline constexpr BusEvent<> tutorial_hidePointer{116102};
inline constexpr BusEvent<bool> tutorial_npcPanelShown{116103};
inline constexpr BusEvent<> tutorial_displayLeaves{116104};   // the HUD is about to be removed from the screen
inline constexpr BusEvent<> tutorial_connectionLost{116105};  // the reconnect prompt is about to open
inline constexpr EventType<> tutorial_moduleOpened{116106};   // dispatched on models::tutorialInfo: a feature has got or lost its icon
}  // namespace GlobalEventType
