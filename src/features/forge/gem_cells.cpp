/*
 * Draws an equipment slot and its gems from the player's models and the gem table. Both cells are
 * told a slot number and read everything else themselves, so they must be told again when the data
 * changes. Neither listens for events.
 */
#include "features/forge/gem_cells.h"

#include <algorithm>

#include "core/paths.h"
#include "data/model/goods/baoshi_info.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/gem_template.h"
#include "data/static/hero/career_type.h"

namespace {
constexpr int LAST_PICTURED_STAGE = 2;
constexpr float SLIDE_SECONDS = 1 / 3.f;

// The id of the item whose picture represents an equipment slot.
int getDefaultId(int slot) {
  constexpr int WEAPON_SLOT = 5;
  // Indexed by slot, 0 to 9. The 0 at index 5 is never returned, because the weapon's picture
  // depends on the career.
  constexpr int ITEMS[] = {110601, 110801, 110901, 111001, 111101, 0, 110401, 110501, 110201, 111201};
  if (slot != WEAPON_SLOT) return ITEMS[slot];
  switch (CareerType::getCareerNoSex(selfInfo().career)) {
    case CareerType::warrior: return 110100;
    case CareerType::mage: return 120100;
    default: return 130100;
  }
}
}  // namespace

void BaoshiStoneItemView::showSlot(int slot) {
  auto worn = models::goodsInfoList->getGoodsByPlace(slot);
  // Higher stages share the last picture: stage 5 shows icon2.jpg. An empty slot counts as stage 0
  // and shows the plain icon in grey.
  int stage = worn ? std::min(worn->stage, LAST_PICTURED_STAGE) : 0;
  showPicture(paths::getDisplayItemPath(std::to_string(getDefaultId(slot)), stage > 0 ? formatText("icon%s.jpg", stage) : "icon.jpg"));
  setGray(!worn);
  auto& gems = models::baoshiInfo->getBaoshiInfoByPlace(slot);
  // Whole division over the gems: a total of 8 over three gems gives 2. A result of 0 leaves the
  // label empty.
  int64_t level = gems.getActive() ? gems.getLevel() / std::ssize(gems.slots) : 0;
  showText(levelLabel_, level > 0 ? formatText("Lv.%s", level) : "", {-1, 1}, palette::brightGold);
}

BaoshiItemView::BaoshiItemView(int gemNumber) : View("baoshiItem"), gemNumber_(gemNumber) {}

void BaoshiItemView::setPlace(int slot) {
  auto& table = *allTemplates::baoshiTemplateList;
  int property = table.getPropertyId(slot);
  int level = models::baoshiInfo->getBaoshiInfoByPlace(slot).getBaoshiByIndex(gemNumber_).level;
  auto* row = table.getGem(slot, level);
  content().enabled(property != 0);
  // Property 0 means that this slot has no gem property, so there is no picture or text to fill
  // in.
  if (property == 0) return;
  showArt("gem", formatText("outPic/jewel%s.png", property));
  showGrey("gem", level == 0);
  set("levelLabel", "Lv.", level);
  set("propertyLabel", table.getPropertyName(slot), "+", row ? propertyAt(row->propertys, 0) : 0);
}

void BaoshiItemView::slideFrom(Point offset) {
  stopActions();
  // A slide still under way is stopped first, or it would go on moving the cell alongside the new
  // one. The cell jumps to the offset and glides back to its resting place at 0, 0.
  position(offset);
  run(moveTo(SLIDE_SECONDS, {0, 0}));
}
