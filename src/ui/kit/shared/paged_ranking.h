#pragma once
// A ranking with pages that the player turns by swiping. It requests each page once, and keeps the rows by their rank. The layout needs a
// "ListViewLayer" for the rows and a "pageTipLayer" for the dots. A Row is a View with setData(const Record&).

#include <map>

#include "ui/kit/controls/page_dots.h"
#include "ui/kit/view.h"

template <class Row, class Record>
class PagedRanking {
 public:
  PagedRanking(View& view, int rows, std::function<void(int page)> ask) : dots_(putPageDots(view, "pageTipLayer")), ask_(std::move(ask)) {
    auto& layer = view.at<Widget>("ListViewLayer");
    onSwipe(layer, [this](int step) { turn(step); });
    for (int i = 1; i <= rows; ++i) {
      auto& row = *rows_.emplace_back(&view.put<Row>("ListViewLayer"));
      row.y(layer.size().h * static_cast<float>(rows - i) / static_cast<float>(rows));
    }
    draw();
    ask_(page_);
  }

  void add(const std::vector<Record>& records, int pages) {
    for (auto& record : records) known_[record.rank] = record;
    pages_ = pages;
    draw();
  }

 private:
  int firstRank() const { return (page_ - 1) * static_cast<int>(rows_.size()) + 1; }

  void turn(int step) {
    if (page_ + step < 1 || page_ + step > std::max(pages_, page_)) return;
    page_ += step;
    dots_.show(pages_, page_);
    known_.contains(firstRank()) ? draw() : ask_(page_);
  }

  void draw() {
    dots_.show(pages_, page_);
    int rank = firstRank();
    for (Row* row : rows_) {
      auto found = known_.find(rank++);
      row->enabled(found != known_.end());
      if (found != known_.end()) row->setData(found->second);
    }
  }

  PageDots& dots_;
  std::function<void(int)> ask_;
  std::vector<Row*> rows_;
  std::map<int, Record> known_;
  int page_ = 1, pages_ = 0;
};
