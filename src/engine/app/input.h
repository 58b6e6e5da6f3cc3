#pragma once
// Handles SDL's events in step 1 of a frame: touches, keys, the window, and a phone's switch to the background. For the application only.
class AppWindow;

namespace input {
void prepare();  // call it before SDL starts
void start(AppWindow& display);
void step();
void stop();
bool windowSeen();  // false if the window is minimised
}  // namespace input
