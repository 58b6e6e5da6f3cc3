#include "ui/kit/shared/hua_xing_item_view.h"

#include "core/paths.h"
#include "engine/scene/sprite.h"

HuaXingItemView::HuaXingItemView(int unlockingItemId, std::function<void()> tapped) : View("huaxingItem") {
  showPicture("pic", paths::getUISource(formatText("outPic/%s.png", unlockingItemId)));
  setSelected(false);
  onTap("card", std::move(tapped), Click::Silent);
}

void HuaXingItemView::setHuaXingColor(bool owned) { at<Sprite>("pic").grey(!owned); }
