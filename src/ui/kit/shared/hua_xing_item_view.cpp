/*
 * Builds an unselected card with the picture of the unlocking item, which is grey for an
 * appearance not owned.
 */
#include "ui/kit/shared/hua_xing_item_view.h"

HuaXingItemView::HuaXingItemView(int unlockingItemId, std::function<void()> tapped) : View("huaxingItem") {
  showArt("pic", formatText("outPic/%s.png", unlockingItemId));
  setSelected(false);
  onTap("card", std::move(tapped), Click::Silent);
}

void HuaXingItemView::setHuaXingColor(bool owned) { showGrey("pic", !owned); }
