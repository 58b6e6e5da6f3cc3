#pragma once
// Plays sound effects and music by id. The player's sound settings are always respected; callers need not check them.
#include <cstdint>
#include <string_view>

namespace sounds {
inline constexpr std::string_view BTN = "Sound1001", UPLEVEL = "Sound1008", GETGOLD = "Sound5006";

void playSound(std::string_view id);
void playSound(int64_t id);     // id from a data table; 0 = no sound
void playMusic(int64_t id);     // in a loop; music that is already playing continues
void playMapMusic(int64_t id);  // id 0, for maps without music of their own, plays one of two common pieces
void stopMusic();
}  // namespace sounds
