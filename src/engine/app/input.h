#pragma once
// What comes from SDL in step 1: fingers, keys, the window and the phone. For the application only.
class Display;

namespace input {
void prepare();  // before SDL starts
void start(Display& display);
void step();
void stop();
bool windowSeen();  // false: minimised
}  // namespace input
