#pragma once
// Routes each touch to one widget, from press to release. For the application and for simulated touches.
#include <functional>
#include <vector>

#include "engine/app/tap_guard.h"
#include "engine/scene/widget.h"

class Touches {
 public:
  // Finger numbers of the mouse and of taps that a key press causes. A tap with KEY does not end text input.
  static constexpr int MOUSE = 0, KEY = 99;
  void press(int finger, Point at);
  void move(int finger, Point to);
  void lift(int finger);
  void turnWheel(Point at, Point steps);
  void cancelUnreachable();  // cancels touches on widgets that can no longer be touched
  void cancelAll();
  void acceptNextTouch() { tapGuard_.forgetAll(); }  // even right after a tap or a change of the screen
  // For a page that has opened or been uncovered by itself: the finger may be on its way to a window whose time has just run out.
  static constexpr int64_t LATE_TOUCH_MS = 600;
  // Call it when a window opens or closes. Changes caused by a touch are ignored here, because the player expects them.
  void onWindowChange(const Widget& window, int64_t ignoreMs = 300) {
    if (runningHandlers_ == 0) tapGuard_.onWindowChange(touchArea(window), ignoreMs);
  }
  // Does what the player has asked for with an earlier touch, such as opening a window after the server's answer. Touches on this window
  // count at once.
  void continueTouch(const std::function<void()>& action) {
    ++runningHandlers_;
    action();
    --runningHandlers_;
  }
  bool isScreenTouched() const { return !activeTouches_.empty(); }
  // Returns false if a tap at this point did the same action less than 0.2 s ago.
  bool acceptTap(const std::string& action) { return tapGuard_.acceptTap(action); }
  Widget* widgetAt(Point window) const;  // the topmost touchable widget at this point
  // Whether a touch would reach this widget now.
  bool canReach(const Widget& widget) const { return widget.onScene() && widgetAt(middle(widget)) == &widget; }
  static Point middle(const Widget& widget);      // middle of its touch area, in window coordinates
  static Rect touchArea(const Widget& widget);    // in window coordinates
  static bool isTouchable(const Widget& widget);  // on the scene, touchable, and neither it nor a parent is disabled

 private:
  struct ActiveTouch {
    int finger;
    WeakRef<Widget> widget;  // empty: the rest of the touch is ignored
    bool scrolls;            // the widget is a scrolling view that has taken over the touch
    Point start, now;
  };
  ActiveTouch* find(int finger);
  void notifyWidget(ActiveTouch& active, Phase phase);
  void passToScrollView(ActiveTouch& active);
  static Widget* findAt(Node& node, const Affine& parent, Point window);
  static Rect localTouchArea(const Widget& widget);
  static bool isInTouchArea(const Widget& widget, const Affine& transform, Point window);
  std::vector<ActiveTouch> activeTouches_;
  int runningHandlers_ = 0;
  TapGuard tapGuard_;
};
Touches& touches();
