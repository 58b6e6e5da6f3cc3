#pragma once
// The two rows of icons along the upper edge. They are short, because a fight may be going on behind them: the other icons are in a
// pop-up, which the last icon of the second row opens.
#include "hud/icons/icon_row.h"
#include "ui/kit/windows/panel_slot.h"

class MoreIconsView : public PopUp {  // the pop-up with the remaining icons
 public:
  MoreIconsView();
  void setIcons(const MenuIconList& icons) { grid_->setIcons(icons); }
  void hideFormClickContainer() override { dispose(); }

 private:
  Ref<IconRow> grid_;
};

class TopIcons : public Widget {
 public:
  TopIcons();
  void update();

 private:
  void hideSurplus(MenuIconList& row, size_t maxIcons);
  MenuIconList topIcons_ = topRowIcons(), secondIcons_ = secondRowIcons(), hiddenIcons_;
  std::shared_ptr<MenuIcon> more_;
  Ref<IconRow> topRow_, secondRow_;
  PanelSlot<MoreIconsView> moreView_;
};
