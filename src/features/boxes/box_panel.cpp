/*
 * Lets the player pick stored boxes for the slots and keeps slots and store in step. A choice
 * exists only in the slot views: the store draws a box as selected by asking them, so a change of
 * choice must be followed by updateStore. Sending the box is the slot's task, not the panel's. The
 * tutorial goes through the same methods as taps do.
 */
#include "features/boxes/box_panel.h"

#include <algorithm>

#include "core/events/boxes.h"
#include "core/events/goods.h"
#include "core/events/guide.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/goods/goods_template.h"
#include "engine/base/find.h"
#include "features/boxes/box_info.h"
#include "features/boxes/box_slot_view.h"
#include "ui/kit/cells/base_grid.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/text/captions.h"

namespace {
constexpr int STORE_CELL_COUNT = GoodsInfoList::BOX_END - GoodsInfoList::BOX;

// Cells count from 1 and places from BOX, so cell 1 is place BOX itself.
Ref<GoodsInfo> storedBox(int cell) { return models::goodsInfoList->getGoodsByPlace(GoodsInfoList::BOX + cell - 1); }
}  // namespace

BoxPanel::BoxPanel() : BasePanel("boxPanel") {
  // The callback runs when a slot drops its choice, so that the store no longer marks the box.
  for (int slotNumber = 1; slotNumber <= BoxItemInfo::SLOTS; ++slotNumber)
    slots_.push_back(&put<BoxSlotView>(formatText("slot%s", slotNumber), slotNumber, [this] { updateStore(); }));
  for (int cell = 1; cell <= STORE_CELL_COUNT; ++cell) {
    cells_.push_back(&put<BaseGrid>(formatText("storeCell%s", cell)));
    cells_.back()->setClickHandler([this, cell] { chooseBox(cell); });
  }
  setCaptions(*this, {{"caption1", "BoxPanel.text12"}, {"caption2", "BoxPanel.text13"}, {"caption3", "BoxPanel.text14"}});
  showBalance(*this, "goldLabel", PayType::GOLD);
  showBalance(*this, "bindGoldLabel", PayType::BINGDGOLD);
  onTap("info_btn", [this] { awardPanel_.open(); });
  onHelpTap(*this, "get_btn", "20121", WIDE_HELP_WIDTH);
  models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_boxUpdate, &BoxPanel::goodsUpdate, this);
  bus().addEventListener(GlobalEventType::box_award, &BoxPanel::setAward, this);
  bus().addEventListener(GlobalEventType::newly_chooseBox, &BoxPanel::onTutorialChoose, this);
  bus().addEventListener(GlobalEventType::newly_openBox, &BoxPanel::onTutorialOpen, this);
  updateStore();
}

// Updates the chosen boxes, because the player may have moved them within the store, or removed them.
void BoxPanel::goodsUpdate() {
  // Boxes are found again by goodsId, and the slot takes the object now in the list, because
  // isChosen compares the references. This must precede updateStore, which reads the choices.
  auto stored = models::goodsInfoList->getBoxList();
  for (auto* slot : slots_)
    if (auto& chosen = slot->getChosenBox()) slot->setChosenBox(firstWith(stored, chosen->goodsId, &GoodsInfo::goodsId));
  updateStore();
}

void BoxPanel::updateStore() {
  for (auto [number, cell] : numbered(cells_)) {
    auto box = storedBox(number);
    bool isSelected = box && isChosen(box);
    cell->setGoodsTempInfo(box ? box->getTemplate() : nullptr);
    cell->showSelectedIcon(isSelected);
    cell->setGray(isSelected);
  }
}

bool BoxPanel::isChosen(const Ref<GoodsInfo>& box) const {
  return std::ranges::any_of(slots_, [&](auto* slot) { return slot->getChosenBox() == box; });
}

void BoxPanel::chooseBox(int cell) {
  auto box = storedBox(cell);
  // Ignores an empty cell, and a box that is already chosen, so one box cannot fill two slots.
  if (!box || isChosen(box)) return;
  auto empty = std::ranges::find_if(slots_, &BoxSlotView::isEmpty);
  if (empty == slots_.end()) return notice().showTip(texts("BoxPanel.text3"));
  (*empty)->setChosenBox(box);
  updateStore();
}

void BoxPanel::onTutorialOpen() {
  // Each call handles one slot and moves on, even if that slot had nothing to send; after the last
  // slot, calls do nothing.
  if (guideIndex_ == slots_.size()) return;
  slots_[guideIndex_]->sendChosenBox();
  ++guideIndex_;
}
