#pragma once
// The character tab, which shows one of three pages at a time. A page is created when it is first shown, and then kept.

#include "ui/kit/windows/base_panel.h"

class RolePropertyDetailsView;
class RolePropertyView;
class TitleViewII;

class RolePropertyPanel : public BasePanel {
 public:
  RolePropertyPanel() : BasePanel("RolePropertyPanel") {}

  void showPropertyView();
  void showPropertyDetailsView();
  void showTitleView();

 private:
  template <class Page>
  Page& showPage(Page*& page);

  RolePropertyView* summaryPage_ = nullptr;
  RolePropertyDetailsView* detailsPage_ = nullptr;
  TitleViewII* titlesPage_ = nullptr;
  View* shownPage_ = nullptr;
};
