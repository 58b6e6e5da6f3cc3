/*
 * Shows the worn pieces and announces which one is selected. Taps, the owning tab and the tutorial
 * event all go through selectAEquip(), which moves the frame and then dispatches the piece on the
 * bus. The cells follow equipment updates by themselves.
 */
#include "features/forge/equip_view.h"

#include "core/events/goods.h"
#include "core/events/guide.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/goods/category_type.h"
#include "engine/base/find.h"
#include "features/forge/forge_tab.h"
#include "ui/kit/cells/goods_info_grid.h"

EquipView::EquipView() : View("EquipView") {
  using namespace CategoryType;
  // Indexed by slot number, so the order matters and each forge slot must lie between 0 and 9.
  constexpr Category SLOT_CATEGORIES[] = {SHOUDER, CLOTH, CUFF, CAESTUS, AMULET, WEAPON, BANGLE, RING, NECKLACK, FABAO};
  for (int slot : FORGE_SLOTS) {
    std::string name = formatText("equipCell%s", slot);
    set(name + "/LabelBMFont_57858", getCategoryName(SLOT_CATEGORIES[slot]));
    auto& grid = put<GoodsInfoGrid>(name);
    grid.setClickHandler([this, slot] { selectAEquip(slot); });
    cells_[slot] = &grid;
  }
  showPurse(*this);
  models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_equipmentUpdate, &EquipView::updateEquips, this);
  bus().addEventListener(GlobalEventType::newly_furnaceClick, &EquipView::onTutorialTap, this);
  updateEquips();
}

void EquipView::updateEquips() {
  for (auto [slot, cell] : cells_) {
    cell->setGoodsInfo(models::goodsInfoList->getGoodsByPlace(slot));
    // An emptied slot loses its frame, but selectedSlot_ is kept, so a new piece there is framed
    // again.
    cell->showSelectedIcon(slot == selectedSlot_ && cell->getGoodsInfo());
  }
}

void EquipView::setCellUpIcon(int slot, bool shown) {
  if (auto* cell = valueAt(cells_, slot)) cell->setUpIcon(shown);
}

void EquipView::selectAEquip(int slot) {
  auto* cell = valueAt(cells_, slot);
  Ref<GoodsInfo> goods = cell ? cell->getGoodsInfo() : nullptr;
  if (!goods) return;
  selectedSlot_ = slot;
  // The frame is moved before the event goes out, so listeners find the new selection already
  // shown.
  updateEquips();
  bus().dispatch(GlobalEventType::playerInfo_furnaceGridClick, goods);
}

void EquipView::onTutorialTap(int number) {
  // The event counts from 1: number 3 selects slot 2.
  if (onScene()) selectAEquip(number - 1);  // hidden tabs receive this event, too
}
