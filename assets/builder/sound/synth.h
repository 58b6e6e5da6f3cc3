#pragma once
// A few synthesized instruments, and the reverberation of the room in which they play.
#include <string>
#include <string_view>
#include <vector>

namespace sound {

constexpr int SAMPLE_RATE = 32000;  // in Hz
using Wave = std::vector<float>;    // one channel, values from -1 to 1

// Adds a tone. `pitch` is in Hz, `begin` and `duration` are in samples. Returns false if there is no such instrument.
bool play(Wave& wave, std::string_view instrument, size_t begin, double pitch, size_t duration, double loudness);

void addRoom(Wave& wave, bool loops);  // adds echoes; those after the end of a loop continue at its beginning
void level(Wave& wave, double loudest);
std::string wav(const Wave& wave);

}  // namespace sound
