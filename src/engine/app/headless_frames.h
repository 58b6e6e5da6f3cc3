#pragma once
// For tests, benchmarks and the tour: controls the frames of a headless application.
#include <cstdint>

void delayNextFrame(int64_t ms);     // as if the machine had slept
void enableDrawing(bool isEnabled);  // false: frames run, but are not drawn
void repaintWholeWindow();           // in the next drawing, also what has not changed
