#pragma once
// Simulated touches for tests and the tour. They take the same code path as real ones.
#include <string_view>

#include "engine/scene/widget.h"

class Finger {
 public:
  bool hurried = false;      // taps again before it has seen what the last tap changed, as players do
  void tap(Widget& widget);  // in its middle; what covers it gets the tap, as for a player
  void tap(Point window);
  void drag(Point from, Point to, int frames = 8);  // held still before lifting: nothing is flung on
  void press(Point window, int number = 0);
  void move(Point window, int number = 0);
  void lift(int number = 0);
  void type(std::string_view text);   // into the box that has the keyboard
  void key(std::string_view name);    // "return", "backspace", "left" ...
  Widget* under(Point window) const;  // who would take a touch here
};
extern Finger finger;
void stepFinger();  // what it does in this frame, by the application
