#pragma once
// The font behind all texts. For the display, which opens it; everybody else draws through canvas.h.
#include <string>

bool openFont(const std::string& path);  // false: said why, in plain ASCII
void closeFont();
void textScale(float pixelsAPoint);  // texts drawn before are then too large or too small
int textGeneration();                // changes with the scale, and when the system had letters that the font lacks
