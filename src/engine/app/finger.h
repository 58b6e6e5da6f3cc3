#pragma once
// Simulated touches for tests and the tour. They take the same code path as real ones.
#include <string_view>

#include "engine/scene/widget.h"

class Finger {
 public:
  bool hasTapGuard = false;  // true: a touch right after a change of the screen may be ignored, as for players (see TapGuard)
  void tap(Widget& widget);  // taps its middle; a widget that covers it gets the tap instead, as for a player
  void tap(Point window);
  void drag(Point from, Point to, int frames = 8);  // holds still before lifting, so that nothing scrolls on
  void press(Point window, int fingerNumber = 0);
  void move(Point window, int fingerNumber = 0);
  void lift(int fingerNumber = 0);
  void type(std::string_view text);      // types into the edit box that has the keyboard
  void pressKey(std::string_view name);  // "return", "backspace", "left" ...
  Widget* widgetAt(Point window) const;  // the widget that a touch here would reach
};
extern Finger finger;
void runNextFingerAction();  // called by the application once a frame
