#include "features/promotions/base_open_view.h"

#include <algorithm>

#include "core/ticks.h"
#include "engine/scene/scroll.h"
#include "ui/kit/controls/list_rows.h"
#include "ui/kit/view.h"

BaseOpenView::BaseOpenView(std::string_view rowLayout, size_t rowsInSight)
    : OpenPage("openView1"), rowsInSight_(rowsInSight), rows_(at<ListView>("listPanel"), [this, rowLayout](int64_t place) {
        auto row = make<View>(rowLayout);
        fill(*row, static_cast<size_t>(place));
        return row;
      }) {}

void BaseOpenView::showRows(size_t count) {
  if (!rows_.ids().empty()) refillSoon();
  if (count == rows_.ids().size()) return;
  rows_.show(firstIndexes(count));
}

void BaseOpenView::refillSoon() { ticks().addTick(&BaseOpenView::refill, this); }

void BaseOpenView::refill() {
  ticks().removeTick(&BaseOpenView::refill, this);
  for (int64_t place : rows_.ids())
    if (auto* row = rows_.find<View>(place)) fill(*row, static_cast<size_t>(place));
}

void BaseOpenView::setScroll() { ticks().addTick(&BaseOpenView::scroll, this); }

void BaseOpenView::scroll() {
  if (!rows_.complete()) return;
  ticks().removeTick(&BaseOpenView::scroll, this);
  size_t count = rows_.ids().size(), finished = 0;
  while (finished < count && getIsAccept(finished)) ++finished;
  scrollToRow(at<ListView>("listPanel"), static_cast<int64_t>(finished), count, rowsInSight_);
}
