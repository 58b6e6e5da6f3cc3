#pragma once
// A second quick tap is meant for what the first one touched. So whatever takes the place of that takes no touch there for 0.3 s: a
// window that has opened or closed, a row that has moved up, a button that says something else. Where a window has come or gone by itself,
// no touch counts for 0.3 s: the finger was on its way to what lay there before.
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/widget.h"

class SecondTap {
 public:
  void touched(Point at, Widget* widget);
  void watch();                                   // every frame: what lies there now?
  void changes(Rect area);                        // and no touch has done it
  bool isAstray(Point at, const Widget* widget);  // this touch would reach the wrong one
  bool repeats(const std::string& deed);          // the first tap has just done it there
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
