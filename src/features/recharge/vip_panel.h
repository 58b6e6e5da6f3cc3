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
  void setValue(int page);  // counted from 0; page i shows VIP level i + 1
  void showPage(int page);

  VipIconView& vipIcon_;
  PageView& pages_;
  Ref<VipDesView> benefits_;
};
