#pragma once
// The two rows of icons along the upper edge. What has no room in them is folded away behind a last icon.
#include "hud/icons/icon_row.h"
#include "ui/kit/windows/panel_slot.h"

class MoreIconsView : public PopUp {  // the icons that were folded away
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
  void makeRoomForTarget(bool shown);  // the portrait of a boss or player stands where the rows end

 private:
  void foldAway(MenuIconList& row, size_t room);
  MenuIconList topIcons_ = topRowIcons(), secondIcons_ = secondRowIcons(), folded_;
  std::shared_ptr<MenuIcon> more_;
  Ref<IconRow> topRow_, secondRow_;
  PanelSlot<MoreIconsView> moreView_;
  bool besideTarget_ = false;
};
