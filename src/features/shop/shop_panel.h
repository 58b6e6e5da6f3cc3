#pragma once
// The store. Its first two tabs list the shop table; the other two list counted offers, which the server sends when asked.
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/pop_up.h"

class TabGroup;

class ShopPanel : public PopUp {
 public:
  ShopPanel();
  void setIndex(int tab);       // from 1; any other number leaves the tab as it is
  void showGoods(int goodsId);  // first on their tab; what the store does not sell leads to its first tab

 private:
  void showTab(int tab);
  void showFixedOffers();
  void showCountedOffers();
  Ref<Widget> makeRow(int64_t id) const;  // of a counted offer; of a fixed one its place in the tab
  bool isCounted() const;

  RowsById rows_{at<ListView>("listView"), [this](int64_t id) { return makeRow(id); }};
  TabGroup* tabs_ = nullptr;
  int currentIndex_ = 0;
  int wanted_ = 0;  // goods that stand first
};
