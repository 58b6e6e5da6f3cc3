#pragma once

// Whom the player may attack.
namespace PKmodeType {
enum Mode : int { PEACE = 0, FREE = 1, REDNAME = 2, TEAM = 3, CLUB = 4 };
}
