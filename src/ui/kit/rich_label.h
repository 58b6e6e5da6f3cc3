#pragma once
#include <string_view>

#include "engine/widget.h"

// A text with markup, as large as it needs and at most so wide.
Ref<Widget> richLabel(std::string_view text, float width, Colour colour = Colour::hex(0x33261C));
