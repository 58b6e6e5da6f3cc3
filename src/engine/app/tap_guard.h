#pragma once
// Ignores touches that would hit the wrong widget because the screen has just changed. A second quick tap is meant for the widget that the
// first one touched. If a new widget has appeared at that point (a window has opened or closed, a row has moved up, a button has a new
// caption), the new widget receives no touch there for 0.3 s. Where a window has opened or closed by itself, all touches are ignored for a
// moment, because the finger was aimed at what was there before.
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/widget.h"

class TapGuard {
 public:
  void onTouch(Point at, Widget* widget);
  void checkLastTap();                               // called every frame: notices when another widget appears where the latest tap was
  void onWindowChange(Rect area, int64_t ignoreMs);  // call it when this area has changed by itself, not because of a touch
  bool isMisdirected(Point at, Widget* widget);      // whether a touch at this point would reach the wrong widget
  bool acceptTap(const std::string& action);         // false if a tap here did the same action less than 0.2 s ago; otherwise records it
  void forgetTap();
  void forgetAll();

 private:
  struct Target {  // what a tap has touched, or would touch
    Target() = default;
    explicit Target(Widget* widget);
    bool isSameAs(const Widget* widget) const;
    WeakRef<Widget> widget;
    std::string caption, rowText;
  };
  struct Action {
    std::string name;
    Point position;
    int64_t atMs;
  };
  struct WindowChange {
    Rect area;
    int64_t ignoredUntilMs;
  };
  std::optional<Point> tapPosition_;
  Target tappedTarget_;   // what was at tapPosition_ when it was tapped
  Target currentTarget_;  // what is there now
  std::optional<Action> lastAction_;
  std::vector<WindowChange> windowChanges_;
  int64_t tappedAtMs_ = 0, targetChangedAtMs_ = 0;
};
