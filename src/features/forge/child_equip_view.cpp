/*
 * Draws the child's equipment cells and keeps the number of the selected one. Taps and tutorial
 * events both end in selectAEquip, which announces the chosen piece on the bus, so this view needs
 * no knowledge of the forge tab beside it. A change of the child's equipment redraws the cells and
 * keeps the selection.
 */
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
  for (int pieceNumber = 1; pieceNumber <= std::ssize(CategoryType::CHILDEQUIPMENT); ++pieceNumber) {
    // Pieces are numbered from 1 but the widgets from 0, so piece 1 is drawn in equipCell0.
    auto& cell = showChildPiece(*this, formatText("equipCell%s", pieceNumber - 1), pieceNumber);
    cell.showSelectedIcon(pieceNumber == selectedNumber_);
    cell.setClickHandler([this, pieceNumber] { selectAEquip(pieceNumber); });
  }
}

void ChildEquipView::selectAEquip(int pieceNumber) {
  // The range is tested first, so checkChildPieceOpen gets valid numbers. A refused piece leaves
  // the earlier selection in place and sends no event.
  if (!findNth(CategoryType::CHILDEQUIPMENT, pieceNumber) || !checkChildPieceOpen(pieceNumber)) return;
  selectedNumber_ = pieceNumber;
  updateEquips();
  bus().dispatch(GlobalEventType::playerInfo_furnaceGridClick, childPieceGoods(pieceNumber));
}

void ChildEquipView::onTutorialTap(int pieceNumber) {
  if (onScene()) selectAEquip(pieceNumber);  // hidden tabs also receive this event
}
