#pragma once
#include <string>
#include <string_view>

class Owner;
std::string commonLetters(std::string_view text, size_t most);  // the commonest characters, each once, the commonest first
// Draws the letters of most texts in advance, a few in each frame. Otherwise the first screens would wait for theirs.
void prepareLetters(Owner& owner);
