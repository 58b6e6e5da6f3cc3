#pragma once
// Events that the lower layers raise for the tutorial. Those that the tutorial raises are in guide.h.
#include "core/event.h"

struct TriggerInfo;

namespace GlobalEventType {
inline constexpr EventType<const TriggerInfo&> tutorial_trigger{116101};  // an action that one of its screens carries out
inline constexpr EventType<> tutorial_hidePointer{116102};
inline constexpr EventType<bool> tutorial_npcPanelShown{116103};
inline constexpr EventType<> tutorial_displayLeaves{116104};   // the in-game display is about to be taken off the screen
inline constexpr EventType<> tutorial_connectionLost{116105};  // the prompt is about to open
inline constexpr EventType<> tutorial_moduleOpened{116106};    // on the model: a feature has got its icon
}  // namespace GlobalEventType
