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

// Adds the rows that already exist, and creates one more in each frame. If the list is to scroll to a row, creates all rows up to that row
// in the same frame, so that no other rows are visible first.
void RowsById::placeRows() {
  if (list_.disposed()) return ticks().removeTick(&RowsById::placeRows, this);
  auto aim = std::exchange(aim_, {});
  size_t atOnce = aim ? aim->row + aim->rowsInSight : 0;
  for (bool built = false; !complete(); ++placed_) {
    int64_t id = ids_[placed_];
    if (!rows_.contains(id)) {
      if (placed_ >= atOnce && std::exchange(built, true)) break;
      rows_[id] = build_(id);
    }
    list_.push(*rows_[id]);
  }
  if (complete()) ticks().removeTick(&RowsById::placeRows, this);
  if (aim) scrollToRow(list_, static_cast<int64_t>(aim->row), placed_, aim->rowsInSight);
}

void RowsById::scrollTo(size_t row, size_t rowsInSight) {
  aim_ = {row, rowsInSight};
  placeRows();
}
