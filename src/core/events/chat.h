/*
 * Declares the chat events: a new item is announced on an object, the panel's visibility on bus().
 */
#pragma once
#include "core/event.h"
#include "engine/base/ref.h"

struct ChatItemInfo;

namespace GlobalEventType {
inline constexpr EventType<Ref<ChatItemInfo>> chat_appendItem{100001};
inline constexpr BusEvent<> scene_showChatPanel{100002};
inline constexpr BusEvent<> scene_hideChatPanel{100003};
}  // namespace GlobalEventType
