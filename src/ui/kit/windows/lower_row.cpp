#include "ui/kit/windows/lower_row.h"

#include <algorithm>
#include <cmath>

#include "engine/app/app.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/loading_view.h"

constexpr float FADED_ENDS = 40;  // of the bars below the words; they may overlap

// The keyboard of a phone would cover it; the scene has moved up then.
bool LowerRow::isUsed() const { return layers().hasWindow() && app().scene()->y() <= 0; }

bool LowerRow::place(Node& word, Rank rank, Point overTheWorld) {
  bool stays = std::ranges::find(words_, &word, [](auto& other) { return other.node.get(); }) != words_.end();
  std::erase_if(words_, [&](auto& other) { return !other.node || other.node.get() == &word; });
  if (LoadingView::isUp() || !layers().fixUIContainer->parent()) return false;  // a scene of the story has its own words there
  if (!isUsed()) {
    word.position(overTheWorld);
    return true;
  }
  Rect now = word.windowRect();
  float width = app().windowSize().w, middle = (width - now.w) / 2;
  std::vector<float> spots{middle};
  std::vector<Rect> taken;
  for (auto& other : words_) {
    if (other.rank > rank || !other.node->visible() || !other.node->onScene()) continue;
    Rect place = taken.emplace_back(other.node->windowRect());
    spots.insert(spots.end(), {place.x - now.w + FADED_ENDS, place.right() - FADED_ENDS});
  }
  std::ranges::sort(spots, {}, [=](float x) { return std::abs(x - middle); });
  if (stays) spots.insert(spots.begin(), now.x);
  auto spot = std::ranges::find_if(spots, [&](float x) {
    auto inTheWay = [&](const Rect& other) { return other.cut({x, 0, now.w, now.h}).w > FADED_ENDS + 1; };
    return x >= 0 && x + now.w <= width && std::ranges::none_of(taken, inTheWay);
  });
  if (spot == spots.end()) return false;
  word.position(word.x() + *spot - now.x, word.y() - now.y);
  words_.push_back({word, rank});
  return true;
}
