#pragma once
// Handles SDL's events at the start of each frame: touches, keys, the window, and a phone's switch to the background. For Application only.
class AppWindow;

namespace input {
void prepare();  // call it before SDL starts
void start(AppWindow& display);
void step();
void stop();
bool isWindowVisible();  // false if the window is minimised
}  // namespace input
