#pragma once
// Ignores touches that would hit the wrong widget because the screen has just changed. A second quick tap is meant for the widget that the
// first one touched. If a new widget has appeared in that place (a window has opened or closed, a row has moved up, a button has a new
// caption), the new widget receives no touch there for 0.3 s. Where a window has opened or closed by itself, all touches are ignored for
// 0.3 s, because the finger was aimed at what was there before.
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/widget.h"

class SecondTap {
 public:
  void touched(Point at, Widget* widget);
  void watch();                                   // called every frame: notices when another widget appears where the latest tap was
  void changes(Rect area);                        // call it when this area has changed by itself, not because of a touch
  bool isAstray(Point at, const Widget* widget);  // whether a touch at this place would reach the wrong widget
  bool repeats(const std::string& deed);          // whether `deed` was done by a tap here less than 0.2 s ago; if not, records it
  void forget() { place_ = {}, done_ = {}; }
  void forgetAll() { forget(), changed_ = {}; }

 private:
  struct Seen {
    Seen() = default;
    explicit Seen(Widget* widget);
    bool is(const Widget* widget) const;
    WeakRef<Widget> widget;
    std::string words, row;
  };
  struct Done {
    std::string deed;
    Point place;
    int64_t at;
  };
  std::optional<Point> place_;
  Seen first_, now_;
  std::optional<Done> done_;
  struct Change {
    Rect area;
    int64_t at;
  };
  std::vector<Change> changed_;
  int64_t touchedAt_ = 0, changedAt_ = 0;
};
