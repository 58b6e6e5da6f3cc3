/*
 * Shows an appearance by the id of its item, greyed when setHuaXingColor() is told that it is not
 * owned, and builds names that tell the number of stars.
 */
#include "ui/kit/companions/hua_xing_item_view.h"

#include "core/texts.h"
#include "engine/base/find.h"

std::string nameWithStars(std::string_view name, int stars) {
  constexpr const char* KEYS[] = {"HuaXingPanel.text5", "HuaXingPanel.text6", "HuaXingPanel.text7"};
  // Stars count from 1 here; 0 finds no key and leaves the name plain.
  auto* key = findNth(KEYS, stars);
  return key ? texts(*key, name) : std::string(name);
}

HuaXingItemView::HuaXingItemView(int unlockingItemId, std::function<void()> tapped) : View("huaxingItem") {
  showArt("pic", formatText("outPic/%s.png", unlockingItemId));
  setSelected(false);
  onTap("card", std::move(tapped), Click::Silent);
}

void HuaXingItemView::setHuaXingColor(bool owned) { showGrey("pic", !owned); }
