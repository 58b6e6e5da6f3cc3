/*
 * Draws one dot per page and turns horizontal drags into page steps. The two halves are not
 * connected: after a swipe, the caller changes its page and calls show() again, which rebuilds all
 * dots.
 */
#include "ui/kit/controls/page_dots.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/sprite.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/view.h"

void PageDots::show(int pages, int current) {
  constexpr float MAX_DOT_DISTANCE = 40, SCALE = 0.6f;
  clearArea(*this);
  // A width of 200 and 10 pages give a step of 20 instead of 40. max() avoids a division by 0
  // without pages.
  float step = std::min(MAX_DOT_DISTANCE, area_.w / static_cast<float>(std::max(1, pages)));
  for (int page = 1; page <= pages; ++page) {
    auto dot = make<Sprite>();
    dot->frame(page == current ? "btn/ui_radioBtn1_2.png" : "btn/ui_radioBtn1_1.png");
    dot->scale(SCALE);
    // Centres the row: three dots with a step of 40 are at -40, 0 and 40 from the middle.
    dot->position(area_.w / 2 + step * static_cast<float>(2 * page - pages - 1) / 2, area_.h / 2);
    add(*dot, page == current ? 1 : 0);  // in front of its neighbours
  }
}

PageDots& putPageDots(View& view, std::string_view widgetName) {
  return view.put<PageDots>(widgetName, view.at<Widget>(widgetName).size());
}

void onSwipe(Widget& area, std::function<void(int)> onSwiped, std::function<void()> onTapped) {
  area.touchable(true);
  area.onTouch([onSwiped = std::move(onSwiped), onTapped = std::move(onTapped)](const Touch& touch) {
    constexpr float MAX_TAP_DISTANCE = 50;
    // Waits for the end of the touch, so that one drag gives one step, however long it is.
    if (touch.phase != Phase::Ended && touch.phase != Phase::Cancelled) return;
    float swipeDistance = touch.now.x - touch.start.x;
    if (std::abs(swipeDistance) > MAX_TAP_DISTANCE) onSwiped(swipeDistance < 0 ? 1 : -1);
    else if (onTapped) onTapped();
  });
}
