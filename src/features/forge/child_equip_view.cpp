#include "features/forge/child_equip_view.h"

#include "core/events/child.h"
#include "core/events/goods.h"
#include "core/events/guide.h"
#include "data/model/child/child_info.h"
#include "data/static/goods/category_type.h"
#include "features/forge/forge_tab.h"
#include "ui/tips/own_child_tips.h"

ChildEquipView::ChildEquipView() : View("ChildEquipView") {
  showPurse(*this);
  models::childEquipInfo->addEventListener(GlobalEventType::childInfo_equipmentUpdate, &ChildEquipView::updateEquips, this);
  bus().addEventListener(GlobalEventType::newly_furnaceClick, &ChildEquipView::onTutorialTap, this);
  updateEquips();
}

void ChildEquipView::updateEquips() {
  for (int slot = 0; slot < std::ssize(CategoryType::CHILDEQUIPMENT); ++slot) {
    auto& findCell = showChildPiece(*this, formatText("equipCell%s", slot), slot + 1);
    findCell.showSelectedIcon(slot == selectedSlot_);
    findCell.setClickHandler([this, slot] { selectAEquip(slot); });
  }
}

void ChildEquipView::selectAEquip(int slot) {
  if (slot < 0 || slot >= std::ssize(CategoryType::CHILDEQUIPMENT) || !checkChildPieceOpen(slot + 1)) return;
  selectedSlot_ = slot;
  updateEquips();
  bus().dispatch(GlobalEventType::playerInfo_furnaceGridClick, childPieceGoods(slot + 1));
}

void ChildEquipView::onTutorialTap(int number) {
  if (onScene()) selectAEquip(number - 1);  // hidden tabs also receive this event
}
