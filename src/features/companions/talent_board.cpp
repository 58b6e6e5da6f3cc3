/*
 * Runs a page of upgradable slots for a derived class, which supplies the data and the requests.
 * The derived class has to add a slot before it reports that slot's level or selects it, since
 * slots_.at throws for an unknown number. A tap or selectNext leads through select to update,
 * which asks nextLevel for the price and gains and redraws the details.
 */
#include "features/companions/talent_board.h"

#include "core/texts.h"
#include "core/words.h"
#include "data/static/goods/goods_template.h"
#include "features/companions/companion_tabs.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/attribute_rows.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/prices/stock_label.h"

TalentBoard::TalentBoard(CompanionKind::Kind kind, const Words& words)
    : RaisingScreen("talentPanel"),
      companion_(models::companions->of(kind)),
      upgradeKey_(words.upgradeKey),
      attributes_(put<AttributeRows>("attributes", companion_.facts.attributes)) {
  showArt("bg_image", words.backgroundPath);
  set("title_label", texts(words.titleKey));
  attributes_.rename(words.attributeKeys);
  set("hintLabel", texts("TalentPanel.hint"));
  set("talentBtn", texts(words.backKey));
  onTap("start_btn", [this] { upgrade(); });
  onTap("atrrTips", [this] { showSetBonusTip(); });
  onTap("talentBtn", [kind] { openCompanionPage(kind); }, Click::Silent);
}

void TalentBoard::addSlot(int slotNumber, std::string name, int itemId, int descriptionId) {
  constexpr int MIDDLE_CELL_NUMBER = 8;
  // Slot 0 uses cell_view8; the other slots use the widget of their own number.
  auto& cell = put<View>(formatText("cell_view%s", slotNumber ? slotNumber : MIDDLE_CELL_NUMBER), "talentItem");
  auto& icon = cell.put<BaseGrid>("iconCell");
  icon.setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(itemId));
  icon.setClickHandler([this, slotNumber] {
    // selectNext calls select without this, so the base class can tell the player's choice from an
    // automatic one.
    onSelectedByPlayer();
    select(slotNumber);
  });
  slots_[slotNumber] = {&cell, std::move(name), itemId, descriptionId};
}

void TalentBoard::showLevel(int slotNumber, int level) {
  auto& entry = slots_.at(slotNumber);
  entry.cell->set("names", entry.name, " Lv.", level);
  entry.cell->show("overImg", level == 0);
}

void TalentBoard::showTotals(const std::vector<PropertyInfo>& values, int64_t fight) {
  attributes_.showValues(values);
  set("fight_label", fight);
}

void TalentBoard::select(int slotNumber) {
  selectedNumber_ = slotNumber;
  for (auto& [each, entry] : slots_) entry.cell->show("select_light", each == slotNumber);
  update();
}

void TalentBoard::update() {
  // selectedNumber_ starts at -1, which has no slot, so at() throws if nothing has been selected
  // yet.
  auto& slot = slots_.at(selectedNumber_);
  NextLevel next = nextLevel(selectedNumber_);
  int64_t owned = models::goodsInfoList->getGoodsCount(next.itemId);
  attributes_.showGains(next.gains);
  // At the top level itemId is 0: the cell falls back on the slot's own item, and the button
  // changes its caption and is greyed.
  showReward(*this, "materialCell", {next.itemId ? next.itemId : slot.itemId, 1});
  set("placeLabel", slot.name);
  showStock(*this, "countLabel", owned, next.itemCount);
  set("start_btn", texts(next.itemId ? upgradeKey_ : Word::atTopLevel));
  greyUnless(at<Button>("start_btn"), next.itemId != 0);
  set("desLabel", descriptions(std::to_string(slot.descriptionId)));
}
