#include "ui/kit/controls/rows_by_id.h"

#include <set>

#include "core/ticks.h"
#include "ui/kit/controls/list_rows.h"

void RowsById::show(std::vector<int64_t> ids) {
  std::set<int64_t> idSet;
  std::erase_if(ids, [&](int64_t id) { return !idSet.insert(id).second; });
  ids_ = std::move(ids);
  list_.removeAll();
  placedCount_ = 0;
  for (auto& [id, row] : rows_)
    if (!idSet.contains(id)) row->dispose();
  std::erase_if(rows_, [](auto& each) { return each.second->isDisposed(); });
  ticks().addTick(&RowsById::placeRows, this);
  placeRows();
}

void RowsById::remove(int64_t id) {
  auto remainingIds = ids_;
  if (std::erase(remainingIds, id)) show(std::move(remainingIds));
}

// Adds the rows that already exist, and creates one more in each frame. If the list is to scroll to a row, creates all rows up to that row
// in the same frame, so that no other rows are visible first.
void RowsById::placeRows() {
  if (list_.isDisposed()) return ticks().removeTick(&RowsById::placeRows, this);
  auto target = std::exchange(scrollTarget_, {});
  size_t immediateCount = target ? target->row + target->rowsInSight : 0;
  bool hasBuiltLaterRow = false;
  for (; !isComplete(); ++placedCount_) {
    int64_t id = ids_[placedCount_];
    if (!rows_.contains(id)) {
      bool isLaterRow = placedCount_ >= immediateCount;
      if (isLaterRow && hasBuiltLaterRow) break;
      hasBuiltLaterRow |= isLaterRow;
      rows_[id] = build_(id);
    }
    list_.push(*rows_[id]);
  }
  if (isComplete()) ticks().removeTick(&RowsById::placeRows, this);
  if (target) scrollToRow(list_, static_cast<int64_t>(target->row), placedCount_, target->rowsInSight);
}

void RowsById::scrollTo(size_t row, size_t rowsInSight) {
  scrollTarget_ = {row, rowsInSight};
  placeRows();
}
