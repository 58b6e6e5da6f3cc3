#pragma once
// Routes each touch to one widget, from press to release. For the application and for simulated touches.
#include <vector>

#include "engine/app/second_tap.h"
#include "engine/scene/widget.h"

class Touches {
 public:
  // Finger numbers of the mouse and of taps that a key press causes. A tap with KEY does not end text input.
  static constexpr int MOUSE = 0, KEY = 99;
  void down(int finger, Point at);
  void move(int finger, Point to);
  void up(int finger);
  void wheel(Point at, Point steps);
  void check();  // cancels touches on widgets that can no longer be touched
  void cancelAll();
  void isFirst() { second_.forgetAll(); }  // the next touch is not ignored, even right after a tap or a change of the screen
  // Call it when a window opens or closes. Changes caused by a touch are ignored here, because the player expects them.
  void changes(const Widget& window) {
    if (telling_ == 0) second_.changes(area(window));
  }
  bool repeats(const std::string& deed) { return second_.repeats(deed); }  // whether a tap at this place did `deed` less than 0.2 s ago
  Widget* under(Point window) const;                                       // the topmost touchable widget at this point
  // Whether a touch would reach this widget now.
  bool reach(const Widget& widget) const { return widget.onScene() && under(middle(widget)) == &widget; }
  static Point middle(const Widget& widget);    // middle of its touch area, in window coordinates
  static Rect area(const Widget& widget);       // its touch area, in window coordinates
  static bool reachable(const Widget& widget);  // on the scene, touchable, and neither it nor a parent is disabled

 private:
  struct Held {
    int finger;
    WeakRef<Widget> widget;  // empty: the rest of the touch is ignored
    bool scrolls;            // the widget is a scrolling view that has taken over the touch
    Point start, now;
  };
  Held* find(int finger);
  void tell(Held& held, Phase phase);
  void takeOver(Held& held);
  static Widget* hit(Node& node, const Affine& parent, Point window);
  static Rect ownArea(const Widget& widget);
  static bool covers(const Widget& widget, const Affine& own, Point window);
  std::vector<Held> held_;
  int telling_ = 0;  // number of touch handlers that are running
  SecondTap second_;
};
Touches& touches();
