#pragma once
#include <string>
#include <string_view>

class Owner;
std::string mostFrequentCharacters(std::string_view text, size_t maxCount);  // the most frequent first
// Draws the most frequent characters of the game's texts in advance, a few in each frame, so that the first screens need not wait for them.
void prepareCommonGlyphs(Owner& owner);
