#pragma once
#include <string>
#include <string_view>

class Owner;
std::string commonLetters(std::string_view text, size_t most);  // up to `most` different characters of the text, the most frequent first
// Draws the most frequent characters of the game's texts in advance, a few in each frame, so that the first screens need not wait for them.
void prepareLetters(Owner& owner);
