#include "features/forge/equip_view.h"

#include "core/events/goods.h"
#include "core/events/guide.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "features/forge/forge_tab.h"
#include "ui/kit/cells/goods_info_grid.h"

namespace {
constexpr const char* PLACE_CAPTIONS[] = {"CategoryType.text9", "CategoryType.text3", "XiaofeiComparePanel.text17", "CategoryType.text5",
                                          "CategoryType.text4", "CategoryType.text1", "CategoryType.text6",         "CategoryType.text8",
                                          "CategoryType.text2", "CategoryType.text10"};
}

EquipView::EquipView() : View("EquipView") {
  for (int place : FORGE_PLACES) {
    std::string name = filled("equipCell%s", place);
    set(name + "/LabelBMFont_57858", texts(PLACE_CAPTIONS[place]));
    auto& grid = put<GoodsInfoGrid>(name);
    grid.setClickHandler([this, place] { selectAEquip(place); });
    cells_[static_cast<size_t>(place)] = &grid;
  }
  showPurse(*this);
  models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_equipmentUpdate, &EquipView::updateEquips, this);
  bus().addEventListener(GlobalEventType::newly_furnaceClick, &EquipView::guideClick, this);
  updateEquips();
}

GoodsInfoGrid* EquipView::cell(int place) const {
  return place >= 0 && place < std::ssize(cells_) ? cells_[static_cast<size_t>(place)] : nullptr;
}

void EquipView::updateEquips() {
  for (int place : FORGE_PLACES) cell(place)->setGoodsInfo(models::goodsInfoList->getGoodsByPlace(place));
  for (int place : FORGE_PLACES) cell(place)->showSelectedIcon(place == selected_ && cell(place)->getGoodsInfo());
}

void EquipView::setCellUpIcon(int place, bool shown) {
  if (auto* grid = cell(place)) grid->setUpIcon(shown);
}

void EquipView::selectAEquip(int place) {
  Ref<GoodsInfo> goods = cell(place) ? cell(place)->getGoodsInfo() : nullptr;
  if (!goods) return;
  selected_ = place;
  updateEquips();
  bus().dispatch(GlobalEventType::playerInfo_furnaceGridClick, goods);
}

void EquipView::guideClick(int number) {
  if (onScene()) selectAEquip(number - 1);  // hidden tabs receive this event, too
}
