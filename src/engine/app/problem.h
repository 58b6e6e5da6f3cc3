#pragma once
#include <string>

// Shows why the game cannot start, and waits: after a double click nobody sees the terminal.
void showProblem(const std::string& title, const std::string& why);
