#pragma once
// The base of activity pages that consist of a list. Such a page opens at the first row that the player has not finished.
#include "features/promotions/activity_window.h"
#include "ui/kit/controls/rows_by_id.h"

class BaseOpenView : public OpenPage {
 public:
  void setScroll() override;
  void updateItem() override { refillSoon(); }

 protected:
  explicit BaseOpenView(std::string_view rowLayout, size_t rowsInSight = 3);
  void showRows(size_t count);
  void refillSoon();  // fills the rows anew in the next frame, once for all changes until then

 private:
  virtual void fill(View& row, size_t place) = 0;
  virtual bool getIsAccept(size_t place) const = 0;  // whether the row is finished
  void refill();
  void scroll();

  size_t rowsInSight_;
  RowsById rows_;
};
