#pragma once
// Routes each touch to one widget, from press to release. For the application and for simulated touches.
#include <vector>

#include "engine/app/second_tap.h"
#include "engine/scene/widget.h"

class Touches {
 public:
  static constexpr int MOUSE = 0, KEY = 99;  // among the fingers; the latter taps for a key, and leaves alone what is being typed
  void down(int finger, Point at);
  void move(int finger, Point to);
  void up(int finger);
  void wheel(Point at, Point steps);
  void check();  // widgets that can no longer be touched lose their finger
  void cancelAll();
  void isFirst() { second_.forgetAll(); }  // the next touch knows what lies there: it is no second tap
  void changes(const Widget& window) {     // it comes or goes; what a touch has brought about is expected
    if (telling_ == 0) second_.changes(area(window));
  }
  bool repeats(const std::string& deed) { return second_.repeats(deed); }  // a tap there did the same less than 0.2 s ago
  Widget* under(Point window) const;                                       // the topmost touchable widget there
  bool reach(const Widget& widget) const { return widget.onScene() && under(middle(widget)) == &widget; }  // with a finger now
  static Point middle(const Widget& widget);    // of its touch area, in the window
  static Rect area(const Widget& widget);       // where a finger meets it, in the window
  static bool reachable(const Widget& widget);  // on the scene, and neither it nor what holds it switched off

 private:
  struct Held {
    int finger;
    WeakRef<Widget> widget;  // none: the rest of the touch goes nowhere
    bool scrolls;            // the widget is a view that has taken over
    Point start, now;
  };
  Held* find(int finger);
  void tell(Held& held, Phase phase);
  void takeOver(Held& held);
  static Widget* hit(Node& node, const Affine& parent, Point window);
  static Rect ownArea(const Widget& widget);
  static bool covers(const Widget& widget, const Affine& own, Point window);
  std::vector<Held> held_;
  int telling_ = 0;  // handlers of touches that are running
  SecondTap second_;
};
Touches& touches();
