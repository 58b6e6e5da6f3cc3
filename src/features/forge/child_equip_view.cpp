#include "features/forge/child_equip_view.h"

#include "core/events/child.h"
#include "core/events/goods.h"
#include "core/events/guide.h"
#include "data/model/child/child_info.h"
#include "data/static/goods/category_type.h"
#include "engine/base/find.h"
#include "features/forge/forge_tab.h"
#include "ui/tips/own_child_tips.h"

ChildEquipView::ChildEquipView() : View("ChildEquipView") {
  showPurse(*this);
  models::childEquipInfo->addEventListener(GlobalEventType::childInfo_equipmentUpdate, &ChildEquipView::updateEquips, this);
  bus().addEventListener(GlobalEventType::newly_furnaceClick, &ChildEquipView::onTutorialTap, this);
  updateEquips();
}

void ChildEquipView::updateEquips() {
  for (int slot = 1; slot <= std::ssize(CategoryType::CHILDEQUIPMENT); ++slot) {
    auto& cell = showChildPiece(*this, formatText("equipCell%s", slot - 1), slot);
    cell.showSelectedIcon(slot == selectedSlot_);
    cell.setClickHandler([this, slot] { selectAEquip(slot); });
  }
}

void ChildEquipView::selectAEquip(int slot) {
  if (!findNumber(CategoryType::CHILDEQUIPMENT, slot) || !checkChildPieceOpen(slot)) return;
  selectedSlot_ = slot;
  updateEquips();
  bus().dispatch(GlobalEventType::playerInfo_furnaceGridClick, childPieceGoods(slot));
}

void ChildEquipView::onTutorialTap(int slot) {
  if (onScene()) selectAEquip(slot);  // hidden tabs also receive this event
}
