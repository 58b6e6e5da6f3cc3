#pragma once
// What comes from SDL in step 1: fingers, keys, the window and the phone. For the application only.
class AppWindow;

namespace input {
void prepare();  // before SDL starts
void start(AppWindow& display);
void step();
void stop();
bool windowSeen();  // false: minimised
}  // namespace input
