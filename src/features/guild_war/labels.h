#pragma once
// How the screens of the guild war write a guild.
#include "core/texts.h"

inline std::string withServer(int serverId, const std::string& guild) { return texts("ArenaItemView.text3", serverId) + guild; }
