#pragma once
// Page dots and swipe gestures, for lists that are divided into pages:
//
//   auto& dots = putPageDots(*this, "pageList");
//   dots.show(pages, current);
//   onSwipe(at<Widget>("itemList"), [this](int step) { setPage(page_ + step); });

#include <functional>

#include "engine/scene/widget.h"

class PageDots : public Widget {  // centred in `area`; large numbers of dots move closer together
 public:
  explicit PageDots(Size area) : area_(area) {}
  void show(int pages, int current);  // `current` is counted from 1

 private:
  Size area_;
};

class View;
PageDots& putPageDots(View& view, std::string_view widgetName);  // puts the dots into the child named `widgetName`

// The step is 1 for a swipe to the left and -1 for one to the right. Shorter movements call `onTapped`.
void onSwipe(Widget& area, std::function<void(int step)> onSwiped, std::function<void()> onTapped = {});
