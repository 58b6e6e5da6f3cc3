#pragma once
// Opens the font of all texts and sets its resolution. Texts are drawn through canvas.h.
#include <string>

bool openFont(const std::string& path);  // if no font can be read, logs this and returns false
void closeFont();
void setTextScale(float pixelsPerPoint);  // sets the resolution of texts; those that were drawn before must be drawn again
int textGeneration();  // changes when texts must be drawn again: after a new scale, or when a font was found for missing letters
