#pragma once
// Keeps the rows of a list in sync with a list of ids. Existing rows are reused; new ones are created one per frame, so that long lists
// open without a delay. A row looks up its record by the id whenever it needs it.
//
//   RowsById rows_{at<ListView>("listView"), [](int64_t id) { return make<LetterItem>(id); }};
//   rows_.show(ids);
#include <functional>
#include <map>
#include <optional>
#include <vector>

#include "engine/base/find.h"
#include "engine/scene/scroll.h"

class RowsById : public Owner {
 public:
  using Build = std::function<Ref<Widget>(int64_t id)>;
  RowsById(ListView& list, Build build) : list_(list), build_(std::move(build)) {}

  void show(std::vector<int64_t> ids);  // in this order
  void remove(int64_t id);
  void scrollTo(size_t row, size_t rowsInSight);  // `row` is counted from 0
  const std::vector<int64_t>& ids() const { return ids_; }
  bool isComplete() const { return placedCount_ == ids_.size(); }

  template <class Row>
  Row* find(int64_t id) const {  // nullptr if the row is not created yet
    return static_cast<Row*>(valueAt(rows_, id).get());
  }

 private:
  struct ScrollTarget {
    size_t row, rowsInSight;
  };
  void placeRows();
  ListView& list_;
  Build build_;
  std::vector<int64_t> ids_;
  std::map<int64_t, Ref<Widget>> rows_;
  size_t placedCount_ = 0;  // number of ids, from the first on, whose rows are in the list
  std::optional<ScrollTarget> scrollTarget_;
};
