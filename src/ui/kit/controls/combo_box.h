#pragma once
// A drop-down list that opens at a given point and closes after the choice:
//
//   ComboBox::open(*this, {"全部", "在线"}, 120, button.toWindow({0, 0}), [this](int row) { if (row > 0) filter(row); });
#include <functional>
#include <string>
#include <vector>

#include "engine/base/handler.h"
#include "ui/kit/windows/pop_up.h"

class ComboBox : public PopUp {
 public:
  // Calls `onChoice` with the number of the row, counted from 1 at the bottom, or with 0 after a tap outside the list. The list closes when
  // its owner is destroyed.
  static void open(Owner& owner, std::vector<std::string> rows, float width, Point window, std::function<void(int row)> onChoice);

  ComboBox(const Owner& owner, const std::vector<std::string>& rows, float width, std::function<void(int)> onChoice);
  void hideFormClickContainer() override { choose(0); }

 private:
  void choose(int row);
  void closeWithoutOwner();
  LifeLine owner_;
  Handler<int> onChoice_;
};
