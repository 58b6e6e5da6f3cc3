#pragma once
#include <string>

// Shows a message box that says why the game cannot start, because a player who started it by double click sees no terminal. Returns when
// the player has closed it.
void showProblem(const std::string& title, const std::string& why);
