#include "ui/kit/controls/rows_by_id.h"

#include <set>

#include "core/ticks.h"
#include "ui/kit/controls/list_rows.h"

void RowsById::show(std::vector<int64_t> ids) {
  std::set<int64_t> wanted;
  std::erase_if(ids, [&](int64_t id) { return !wanted.insert(id).second; });
  ids_ = std::move(ids);
  list_.removeAll();
  placed_ = 0;
  for (auto& [id, row] : rows_)
    if (!wanted.contains(id)) row->dispose();
  std::erase_if(rows_, [](auto& each) { return each.second->disposed(); });
  ticks().addTick(&RowsById::placeRows, this);
  placeRows();
}

void RowsById::remove(int64_t id) {
  auto rest = ids_;
  if (std::erase(rest, id)) show(std::move(rest));
}

// All that are there, and one new one.
void RowsById::placeRows() {
  if (list_.disposed()) return ticks().removeTick(&RowsById::placeRows, this);
  for (bool built = false; !complete(); ++placed_) {
    int64_t id = ids_[placed_];
    if (!rows_.contains(id)) {
      if (std::exchange(built, true)) return;
      rows_[id] = build_(id);
    }
    list_.push(*rows_[id]);
  }
  ticks().removeTick(&RowsById::placeRows, this);
  aim();
}

void RowsById::scrollTo(size_t row, size_t rowsInSight) {
  aim_ = {row, rowsInSight};
  if (complete()) aim();
}

void RowsById::aim() {
  if (auto aim = std::exchange(aim_, {})) scrollToRow(list_, static_cast<int64_t>(aim->row), ids_.size(), aim->rowsInSight);
}
