// The window of the VIP levels, with a page for each.
#pragma once
#include "ui/kit/windows/pop_up.h"

class PageView;
class VipDesView;
class VipIconView;

class VipPanel : public PopUp {
 public:
  VipPanel();

 private:
  void vipUpdateHandler();
  void setValue(int pageIndex);
  void showPage(int pageIndex);  // each page shows a VIP level, the first page level 1

  VipIconView& vipIcon_;
  PageView& pages_;
  Ref<VipDesView> benefits_;
};
