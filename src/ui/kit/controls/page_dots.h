#pragma once
// Pages that a finger turns:
//
//   auto& dots = putPageDots(*this, "pageList");
//   dots.show(pages, current);
//   onSwipe(at<Widget>("itemList"), [this](int step) { setPage(page_ + step); });

#include <functional>

#include "engine/scene/widget.h"

class PageDots : public Widget {  // in the middle of its room; many move closer together
 public:
  explicit PageDots(Size room) : room_(room) {}
  void show(int pages, int current);  // from 1

 private:
  Size room_;
};

class View;
PageDots& putPageDots(View& view, std::string_view place);  // they fill that child of the layout

// The step is 1 for a finger that went to the left, -1 for one that went to the right. `tapped` hears of all shorter ways.
void onSwipe(Widget& area, std::function<void(int step)> swiped, std::function<void()> tapped = {});
