#include "features/forge/equip_view.h"

#include "core/events/goods.h"
#include "core/events/guide.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "features/forge/forge_tab.h"
#include "ui/kit/cells/goods_info_grid.h"

namespace {
constexpr const char* SLOT_CAPTIONS[] = {"CategoryType.text9", "CategoryType.text3", "XiaofeiComparePanel.text17", "CategoryType.text5",
                                         "CategoryType.text4", "CategoryType.text1", "CategoryType.text6",         "CategoryType.text8",
                                         "CategoryType.text2", "CategoryType.text10"};
}

EquipView::EquipView() : View("EquipView") {
  for (int slot : FORGE_SLOTS) {
    std::string name = formatText("equipCell%s", slot);
    set(name + "/LabelBMFont_57858", texts(SLOT_CAPTIONS[slot]));
    auto& grid = put<GoodsInfoGrid>(name);
    grid.setClickHandler([this, slot] { selectAEquip(slot); });
    cells_[static_cast<size_t>(slot)] = &grid;
  }
  showPurse(*this);
  models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_equipmentUpdate, &EquipView::updateEquips, this);
  bus().addEventListener(GlobalEventType::newly_furnaceClick, &EquipView::onTutorialTap, this);
  updateEquips();
}

GoodsInfoGrid* EquipView::findCell(int slot) const {
  return slot >= 0 && slot < std::ssize(cells_) ? cells_[static_cast<size_t>(slot)] : nullptr;
}

void EquipView::updateEquips() {
  for (int slot : FORGE_SLOTS) findCell(slot)->setGoodsInfo(models::goodsInfoList->getGoodsByPlace(slot));
  for (int slot : FORGE_SLOTS) findCell(slot)->showSelectedIcon(slot == selectedSlot_ && findCell(slot)->getGoodsInfo());
}

void EquipView::setCellUpIcon(int slot, bool shown) {
  if (auto* grid = findCell(slot)) grid->setUpIcon(shown);
}

void EquipView::selectAEquip(int slot) {
  Ref<GoodsInfo> goods = findCell(slot) ? findCell(slot)->getGoodsInfo() : nullptr;
  if (!goods) return;
  selectedSlot_ = slot;
  updateEquips();
  bus().dispatch(GlobalEventType::playerInfo_furnaceGridClick, goods);
}

void EquipView::onTutorialTap(int number) {
  if (onScene()) selectAEquip(number - 1);  // hidden tabs receive this event, too
}
