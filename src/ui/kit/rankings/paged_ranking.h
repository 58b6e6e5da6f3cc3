#pragma once
// A ranking with pages that the player turns by swiping. It requests each page once, and keeps the rows by their rank. The layout needs a
// "ListViewLayer" for the rows and a "pageTipLayer" for the dots. A Row is a View with setData(const Record&).

#include <map>

#include "engine/base/find.h"
#include "ui/kit/controls/page_dots.h"
#include "ui/kit/view.h"

template <class Row, class Record>
class PagedRanking {
 public:
  PagedRanking(View& view, int rowCount, std::function<void(int page)> requestPage)
      : dots_(putPageDots(view, "pageTipLayer")), requestPage_(std::move(requestPage)) {
    auto& layer = view.at<Widget>("ListViewLayer");
    onSwipe(layer, [this](int step) { turnPage(step); });
    for (int i = 1; i <= rowCount; ++i) {
      auto& row = *rows_.emplace_back(&view.put<Row>("ListViewLayer"));
      row.y(layer.size().h * static_cast<float>(rowCount - i) / static_cast<float>(rowCount));
    }
    showRows();
    requestPage_(page_);
  }

  void add(const std::vector<Record>& records, int pageCount) {
    for (auto& record : records) records_[record.rank] = record;
    pageCount_ = pageCount;
    showRows();
  }

 private:
  int firstRank() const { return (page_ - 1) * static_cast<int>(rows_.size()) + 1; }

  void turnPage(int step) {
    if (page_ + step < 1 || page_ + step > std::max(pageCount_, page_)) return;
    page_ += step;
    dots_.show(pageCount_, page_);
    if (records_.contains(firstRank())) showRows();
    else requestPage_(page_);
  }

  void showRows() {
    dots_.show(pageCount_, page_);
    int rank = firstRank();
    for (Row* row : rows_) {
      auto* record = findIn(records_, rank);
      row->enabled(record != nullptr);
      if (record) row->setData(*record);
      ++rank;
    }
  }

  PageDots& dots_;
  std::function<void(int)> requestPage_;
  std::vector<Row*> rows_;
  std::map<int, Record> records_;
  int page_ = 1, pageCount_ = 0;
};
