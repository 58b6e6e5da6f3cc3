/*
 * Keeps a list of rows whose ids are their indexes, and leaves their content to fillRow of the
 * derived page. Rows are filled once when they are made, and again through refillSoon when their
 * data changes. Scrolling waits in a tick until the list is complete, then uses getIsAccept to
 * find its target.
 */
#include "features/promotions/base_open_view.h"

#include <algorithm>

#include "core/ticks.h"
#include "engine/scene/scroll.h"
#include "ui/kit/controls/list_rows.h"
#include "ui/kit/view.h"

BaseOpenView::BaseOpenView(std::string_view rowLayout, size_t visibleRowCount)
    : OpenPage("openView1"), visibleRowCount_(visibleRowCount), rows_(at<ListView>("listPanel"), [this, rowLayout](int64_t index) {
        auto row = make<View>(rowLayout);
        fillRow(*row, index);
        return row;
      }) {}

void BaseOpenView::showRows(size_t count) {
  // Rows that exist already may show old data even if their number stays the same, for example
  // when only their order has changed.
  if (!rows_.ids().empty()) refillSoon();
  if (count == rows_.ids().size()) return;
  rows_.show(allIndexes(count));
}

void BaseOpenView::refillSoon() { ticks().callAfter(1, &BaseOpenView::refillRows, this); }

void BaseOpenView::refillRows() {
  for (int64_t index : rows_.ids())
    if (auto* row = rows_.find<View>(index)) fillRow(*row, index);
}

void BaseOpenView::setScroll() { ticks().addTick(&BaseOpenView::scrollWhenComplete, this); }

void BaseOpenView::scrollWhenComplete() {
  if (!rows_.isComplete()) return;
  ticks().removeTick(&BaseOpenView::scrollWhenComplete, this);
  size_t count = rows_.ids().size();
  // With two finished rows before an open one, this ends at 2. If all rows are finished, it ends
  // at count, one past the last index.
  size_t firstUnfinished = 0;
  while (firstUnfinished < count && getIsAccept(firstUnfinished)) ++firstUnfinished;
  scrollToRow(at<ListView>("listPanel"), firstUnfinished, count, visibleRowCount_);
}
