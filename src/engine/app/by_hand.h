#pragma once
// Steps the frames of a headless application manually, on its virtual clock.
#include <cstdint>

void skipTime(int64_t ms);    // the next frame comes so much later, as after a sleep
void drawFrames(bool drawn);  // changes AppOptions::drawing
void uncoverWindow();         // the next drawing paints all of it, not only what has changed
