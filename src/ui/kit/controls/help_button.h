#pragma once
// The "?" button of a screen. A tap shows the text with the given id from assets/descriptions.txt.
//
//   onHelpTap(*this, "helpBtn", "10063", WIDE_HELP_WIDTH);
#include "ui/kit/view.h"

inline constexpr float NARROW_HELP_WIDTH = 340, WIDE_HELP_WIDTH = 440;

void onHelpTap(View& view, std::string_view button, std::string description, float width = NARROW_HELP_WIDTH, Click click = Click::Sound);
