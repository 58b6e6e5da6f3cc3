#pragma once
// Events of the player's quests, including the daily ones.
#include "core/event.h"
#include "engine/base/ref.h"

class TaskItemInfo;

// The gift for finishing a daily chain of tasks: the one for all players, or the one for guild members.
namespace TaskGift {
enum Gift : int { none = 0, ofLoop = 1, ofGuild = 2 };
}

namespace GlobalEventType {
inline constexpr EventType<> playerInfo_taskList{119001};
inline constexpr EventType<Ref<TaskItemInfo>> playerInfo_addTask{119002};
inline constexpr EventType<int> playerInfo_removeTask{119003};  // task id
inline constexpr EventType<> playerInfo_taskDaily{119004};
inline constexpr EventType<> playerInfo_countUpdate{119005};
inline constexpr EventType<> playerInfo_stateUpdate{119006};
inline constexpr BusEvent<int> playerInfo_taskAccept{119007};  // id of the NPC that gives or completes the task
inline constexpr BusEvent<> playerInfo_taskSubmit{119009};
inline constexpr BusEvent<TaskGift::Gift> scene_showTaskAwardView{119010};
}  // namespace GlobalEventType
