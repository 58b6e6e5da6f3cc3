#pragma once
// A few instruments, computed sample by sample, and the room in which they play.
#include <string>
#include <string_view>
#include <vector>

namespace sound {

constexpr int rate = 32000;       // samples a second
using Wave = std::vector<float>;  // -1 to 1, one channel

// Adds a tone of this pitch (Hz) that begins at a sample and is held for so many. False: no such instrument.
bool play(Wave& wave, std::string_view instrument, size_t begin, double pitch, size_t held, double loudness);

void addRoom(Wave& wave, bool loops);  // echoes; of a loop, those after its end sound at its beginning
void level(Wave& wave, double loudest);
std::string wav(const Wave& wave);

}  // namespace sound
