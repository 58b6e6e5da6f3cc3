#pragma once
// The base of activity pages that consist of a list. Such a page opens at the first row that the player has not finished.
#include "features/promotions/activity_window.h"
#include "ui/kit/controls/rows_by_id.h"

class BaseOpenView : public OpenPage {
 public:
  void setScroll() override;  // scrolls to the first unfinished row as soon as all rows are there
  void updateItem() override { refillSoon(); }

 protected:
  explicit BaseOpenView(std::string_view rowLayout, size_t visibleRowCount = 3);
  void showRows(size_t count);
  void refillSoon();  // fills the rows anew in the next frame, once for all changes until then

 private:
  virtual void fillRow(View& row, size_t index) = 0;
  virtual bool getIsAccept(size_t index) const = 0;  // whether the row is finished
  void refillRows();
  void scrollWhenComplete();

  size_t visibleRowCount_;
  RowsById rows_;
};
