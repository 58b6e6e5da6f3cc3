#pragma once
#include <cstdint>

// Draws a part of a picture in another size, mirrored where a size is negative: mixed from neighbours when it grows, from all
// pixels that fall together when it shrinks. Rows of `from` are `rowLength` apart, those of `to` stand close together.
void stretch(const uint32_t* from, int rowLength, int w, int h, uint32_t* to, int toW, int toH);
