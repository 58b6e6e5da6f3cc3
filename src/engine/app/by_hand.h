#pragma once
// Steps the frames of a headless application manually, on its virtual clock.
#include <cstdint>

void skipTime(int64_t ms);    // the next frame comes this much later, as if the machine had slept
void setDrawing(bool value);  // false: frames run without being drawn
void repaintWindow();         // the next drawing paints the whole window, not only what has changed
