#pragma once
// Adds a count or a server's number to a name.
#include <string>

#include "core/texts.h"

inline std::string withCount(std::string_view name, const TextValue& count) { return formatText("%s*%s", name, count); }  // "强化石*5"
// "[1]洛神"
inline std::string withServer(int serverId, std::string_view name) { return texts("ArenaItemView.text3", serverId) + std::string(name); }
