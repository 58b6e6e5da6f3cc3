#pragma once
// Sound effects and music by the ids that tables and code name. The player's settings mute them, nobody else needs to ask.
#include <cstdint>
#include <string_view>

namespace sounds {
inline constexpr std::string_view BTN = "Sound1001", UPLEVEL = "Sound1008", GETGOLD = "Sound5006";

void playSound(std::string_view id);
void playSound(int64_t id);     // from a table; 0 = none
void playMusic(int64_t id);     // over and over; the same music just goes on
void playMapMusic(int64_t id);  // a map without music of its own has 0 and gets one of the common two
void stopMusic();
}  // namespace sounds
