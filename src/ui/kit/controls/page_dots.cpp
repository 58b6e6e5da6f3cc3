#include "ui/kit/controls/page_dots.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/sprite.h"
#include "ui/kit/view.h"

void PageDots::show(int pages, int current) {
  constexpr float WIDEST_STEP = 40, SCALE = 0.6f;
  while (!children().empty()) Ref<Node>(children().back())->dispose();
  float step = std::min(WIDEST_STEP, room_.w / static_cast<float>(std::max(1, pages)));
  for (int page = 1; page <= pages; ++page) {
    auto dot = make<Sprite>();
    dot->frame(page == current ? "btn/ui_radioBtn1_2.png" : "btn/ui_radioBtn1_1.png");
    dot->scale(SCALE);
    dot->position(room_.w / 2 + step * static_cast<float>(2 * page - pages - 1) / 2, room_.h / 2);
    add(*dot, page == current);
  }
}

PageDots& putPageDots(View& view, std::string_view place) { return view.put<PageDots>(place, view.at<Widget>(place).size()); }

void onSwipe(Widget& area, std::function<void(int)> swiped, std::function<void()> tapped) {
  area.touchable(true);
  area.onTouch([swiped = std::move(swiped), tapped = std::move(tapped)](const Touch& touch) {
    constexpr float LONGEST_TAP = 50;
    if (touch.phase != Phase::Ended && touch.phase != Phase::Cancelled) return;
    float way = touch.now.x - touch.start.x;
    if (std::abs(way) > LONGEST_TAP) swiped(way < 0 ? 1 : -1);
    else if (tapped) tapped();
  });
}
