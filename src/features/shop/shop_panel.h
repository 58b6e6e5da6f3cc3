#pragma once
// The store. Its first two tabs list the shop table; the other two list offers in limited numbers, which the server sends on request.
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/pop_up.h"

class TabGroup;

class ShopPanel : public PopUp {
 public:
  ShopPanel();
  void setIndex(int tab);          // tabs are numbered from 1; a number without a tab changes nothing
  void showGoods(int templateId);  // opens the tab that sells the goods and lists them first; without such a tab, opens the first one

 private:
  void showTab(int tab);
  void showFixedOffers();
  void showLimitedOffers();
  Ref<Widget> makeRow(int64_t id) const;  // `id`: id of a limited offer, or index of a shop table offer on its tab
  bool isLimitedTab() const;

  RowsById rows_{at<ListView>("listView"), [this](int64_t id) { return makeRow(id); }};
  TabGroup* tabs_ = nullptr;
  int currentIndex_ = 0;     // number of the open tab
  int firstTemplateId_ = 0;  // these goods are listed first
};
