#pragma once
// Keeps the rows of a list in step with a list of ids. Rows that stay are kept; new ones are built one a frame, so that no list
// is too long to open. A row looks its record up by the id whenever it needs it.
//
//   RowsById rows_{at<ListView>("listView"), [](int64_t id) { return make<LetterItem>(id); }};
//   rows_.show(ids);
#include <functional>
#include <map>
#include <optional>
#include <vector>

#include "engine/scene/scroll.h"

class RowsById : public Owner {
 public:
  using Build = std::function<Ref<Widget>(int64_t id)>;
  RowsById(ListView& list, Build build) : list_(list), build_(std::move(build)) {}

  void show(std::vector<int64_t> ids);  // in this order
  void remove(int64_t id);
  void scrollTo(size_t row, size_t rowsInSight);  // from 0
  const std::vector<int64_t>& ids() const { return ids_; }
  bool complete() const { return placed_ == ids_.size(); }

  template <class Row>
  Row* find(int64_t id) const {  // none: not built yet
    auto at = rows_.find(id);
    return at == rows_.end() ? nullptr : static_cast<Row*>(at->second.get());
  }

 private:
  struct Aim {
    size_t row, rowsInSight;
  };
  void placeRows();
  ListView& list_;
  Build build_;
  std::vector<int64_t> ids_;
  std::map<int64_t, Ref<Widget>> rows_;
  size_t placed_ = 0;  // the first so many ids have their rows in the list
  std::optional<Aim> aim_;
};
