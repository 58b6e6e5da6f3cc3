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
  bus().addEventListener(GlobalEventType::newly_furnaceClick, &ChildEquipView::guideClick, this);
  updateEquips();
}

void ChildEquipView::updateEquips() {
  for (int place = 0; place < std::ssize(CategoryType::CHILDEQUIPMENT); ++place) {
    auto& cell = showChildPiece(*this, filled("equipCell%s", place), place + 1);
    cell.showSelectedIcon(place == selected_);
    cell.setClickHandler([this, place] { selectAEquip(place); });
  }
}

void ChildEquipView::selectAEquip(int place) {
  if (place < 0 || place >= std::ssize(CategoryType::CHILDEQUIPMENT) || !checkChildPieceOpen(place + 1)) return;
  selected_ = place;
  updateEquips();
  bus().dispatch(GlobalEventType::playerInfo_furnaceGridClick, childPieceGoods(place + 1));
}

void ChildEquipView::guideClick(int number) {
  if (onScene()) selectAEquip(number - 1);  // hidden tabs also receive this event
}
