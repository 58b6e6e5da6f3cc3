/*
 * Shows a couple's accessories in numbered slots, with the cost, properties and fight value of the
 * selected one, and sends the upgrade request. Templates give the conditions and costs, while
 * levels, bond level and intimacy are read from the models at each redraw. findUpgradeObstacle
 * holds the upgrade rules, and the slot marks, the automatic selection, upgrade() and
 * canUpgradeAnyAccessory go through it. A tap, the automatic selection and a change of intimacy
 * end in updateSelect, which redraws the slots and then the details.
 */
#include "features/bonds/pei_shi_panel.h"

#include <algorithm>
#include <cmath>

#include "core/events/bonds.h"
#include "core/events/player.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/marry_info.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/property_type.h"
#include "data/static/people/bond_templates.h"
#include "data/static/people/bond_wheel.h"
#include "engine/base/divide.h"
#include "engine/base/find.h"
#include "guide/red_dots/bag_tally.h"
#include "ui/kit/cells/base_grid.h"
#include "ui/kit/controls/usable.h"

namespace {
// The layout needs widgets named slot1 to slot10 and property1 to property4, because their names
// are built from these counts.
constexpr int ACCESSORY_SLOT_COUNT = 10, PROPERTY_LINE_COUNT = 4;

// Returns a reference, because the slots and their tap handlers keep pointers to the rows.
auto& accessories() { return allTemplates::peiShiTemplateList->getTemplates(); }
int64_t upgradeItemCount() {
  // front() needs a non-empty list. Callers arrive here with a row of this list in hand, so there
  // is one.
  return BagTally::ofTemplate(accessories().front().need.goodsTemplateId);
}  // all accessories need the same item
// The comparison is strict: an accessory with needLirevanLevel 10 is still locked at marryLevel 10
// and opens at 11.
bool isOpen(const PeiShiTemplateInfo& row) { return row.needLirevanLevel < models::marryInfo->marryLevel; }
bool isAtTopLevel(const PeiShiTemplateInfo& row) { return models::peiShiInfo->getLevel(row.id) >= PeiShiTemplateList::peiShiMaxLevel; }

// The text key of the reason why an accessory cannot be upgraded; nullptr if it can.
const char* findUpgradeObstacle(const PeiShiTemplateInfo& row) {
  // The first check that fails decides the text, so a locked accessory reports its lock even if
  // materials are missing too.
  if (!isOpen(row)) return "PeiShiPanel.text1";
  if (isAtTopLevel(row)) return "PeiShiPanel.text3";
  if (upgradeItemCount() < row.need.count) return Word::notEnoughMaterials;
  return selfInfo().qinmidu < row.needQinmiCount ? "LirevanPanel.text15" : nullptr;
}
// Accepts nullptr, which is the row of an empty slot.
bool canUpgrade(const PeiShiTemplateInfo* row) { return row && !findUpgradeObstacle(*row); }
}  // namespace

bool canUpgradeAnyAccessory() {
  return std::ranges::any_of(accessories(), [](auto& row) { return canUpgrade(&row); });
}

PeiShiItem::PeiShiItem(const PeiShiTemplateInfo* row) : View("peiShiItem"), row_(row) {
  if (!row) return;
  set("name_label", row->name);
  showArt("peishi_img", formatText("outPic/ui_peiShiIcon_%s.png", row->showPath));
}

void PeiShiItem::updateInfo(bool selected) {
  // If no row is selected, updateSelect passes true to the empty slots, since nullptr equals
  // nullptr. Testing row_ keeps the frame off them.
  show("select_img", row_ && selected);
  show("levelUp_img", canUpgrade(row_));
  if (!row_) return;
  // A locked accessory counts as level 0, so its picture is greyed below like that of one never
  // upgraded.
  int level = isOpen(*row_) ? models::peiShiInfo->getLevel(row_->id) : 0;
  set("level_label", "Lv.", level);
  set("lock_label", isOpen(*row_) ? "" : texts("PeiShiItem.text1", divideUp(row_->needLirevanLevel, BondWheel::LEVELS_PER_STAGE)));
  showGrey("peishi_img", level == 0);
}

PeiShiPanel::PeiShiPanel() : RaisingScreen("peiShiPanel", "close_btn"), cell_(put<BaseGrid>("item_cell")) {
  for (int number = 1; number <= ACCESSORY_SLOT_COUNT; ++number) {
    // If there are only 8 templates, slots 9 and 10 get nullptr: they are drawn empty and have no
    // tap handler.
    auto* row = findNth(accessories(), number);
    std::string slot = formatText("slot%s", number);
    items_.push_back(&put<PeiShiItem>(slot, row));
    if (row)
      onTap(slot, [this, row] {
        if (!isOpen(*row)) return notice().showTip(texts("PeiShiPanel.text1"));
        onSelectedByPlayer();
        updateSelect(row);
      });
  }
  set("proName_label1_Copy0", texts("PeiShiPanel.text5"));
  set("proName_label1_Copy1", texts("PeiShiPanel.text6"));
  onTap("update_btn", [this] { upgrade(); });
  models::peiShiInfo->addEventListener(GlobalEventType::playerInfo_peiShiInfo, &PeiShiPanel::onRaised, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_qinmiduUpdate, &PeiShiPanel::update, this);
  // Must come after the loop, because selectNext may read items_.front().
  selectNext();
}

void PeiShiPanel::selectNext() {
  // Keeps the selection while it can be upgraded further. Otherwise the first upgradable slot is
  // taken, or else slot 1, even if it is locked.
  if (canUpgrade(selected_)) return updateSelect(selected_);
  auto ready = std::ranges::find_if(items_, canUpgrade, &PeiShiItem::getInfo);
  updateSelect((ready != items_.end() ? *ready : items_.front())->getInfo());
}

void PeiShiPanel::updateSelect(const PeiShiTemplateInfo* row) {
  selected_ = row;
  for (auto* item : items_) item->updateInfo(item->getInfo() == row);
  set("totalFight_label", static_cast<int64_t>(models::peiShiInfo->getTotalFight()));
  show("details", row != nullptr);
  if (!row) return;
  set("details/name_label", row->name);
  bool isTopLevel = isAtTopLevel(*row);
  set("qinmiNum_label", isTopLevel ? "" : formatText("%s/%s", selfInfo().qinmidu, row->needQinmiCount));
  set("daojuNum_label", isTopLevel ? "" : formatText("%s/%s", upgradeItemCount(), row->need.count));
  // Only the top level greys the button. Any other obstacle is explained by upgrade() after a tap.
  greyUnless(at<Button>("update_btn"), !isTopLevel);
  cell_.setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(row->need.goodsTemplateId));
  showProperties();
}

void PeiShiPanel::showProperties() {
  double level = models::peiShiInfo->getLevel(selected_->id), fight = 0;
  for (int line = 1; line <= PROPERTY_LINE_COUNT; ++line) {
    auto* property = findNth(selected_->propertys, line);
    show(formatText("property%s", line), property);
    if (!property) continue;
    // Each level's total is rounded down separately: for propertyValue 2.5 at level 3, value is 7,
    // next is 10 and the gain shown is 3.
    double value = std::floor(property->propertyValue * level);
    double next = std::floor(property->propertyValue * (level + 1));
    fight += PropertyType::fightCalculate(property->propertyId, value);
    set(formatText("property%s/proName_label%s", line, line), PropertyType::getNameByType(property->propertyId), "：");
    set(formatText("proValue_label%s", line), value);
    set(formatText("plus_label%s", line), isAtTopLevel(*selected_) ? "" : formatText("%s", std::max(next - value, 0.)));
    show(formatText("up_icon%s", line), !isAtTopLevel(*selected_));
  }
  set("fight_label", static_cast<int64_t>(fight));
}

void PeiShiPanel::upgrade() {
  if (auto* obstacleKey = selected_ ? findUpgradeObstacle(*selected_) : "PeiShiPanel.text4") return notice().showTip(texts(obstacleKey));
  // The shown level comes from models::peiShiInfo, so it does not change here; the tip appears
  // without waiting for an answer.
  BondMessageSender::sendPeiShiUpgrad(selected_->id);
  notice().showTip(texts("PeiShiPanel.text2"));
}
