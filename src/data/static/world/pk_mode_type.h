#pragma once
#include <string_view>

// Whom the player may attack.
namespace PKmodeType {

enum : int { PEACE = 0, FREE = 1, REDNAME = 2, TEAM = 3, CLUB = 4 };

std::string_view name(int mode);
void showChangeTip(int mode);

}  // namespace PKmodeType
