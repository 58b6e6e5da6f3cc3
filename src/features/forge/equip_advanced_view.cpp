#include "features/forge/equip_advanced_view.h"

#include "core/events/furnace.h"
#include "core/events/goods.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/goods/forge_template.h"
#include "data/static/goods/goods_template.h"
#include "features/forge/equip_view.h"
#include "protocol/forge.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/shared/furnace_grid.h"
#include "ui/tips/tips_manager.h"

namespace {
constexpr int MAXSTAGE = 3;

struct Advance {
  const FurnaceAdvanceTemplateInfo& row;
  GoodsEntry material;
  bool allowed;  // the piece has been strengthened enough
  bool materialHeld() const { return models::goodsInfoList->getGoodsCount(material.goodsTemplateId) >= material.count; }
};

std::optional<Advance> nextAdvance(const Ref<GoodsInfo>& goods) {
  if (!goods || goods->stage >= MAXSTAGE || !goods->getTemplate() || !goods->getTemplate()->canStrengthen) return {};
  auto* row = allTemplates::furnaceAdvanceTemplateList->getTemplate(goods->stage + 1);
  auto material = row ? row->getNeedInfoByType(goods->getCategoryId()) : std::nullopt;
  if (!material) return {};
  return Advance{*row, *material, row->allows(goods->stage, goods->strengthLevel)};
}

std::string conditionPrompt(int quality) {
  return texts(quality == 4 ? "EquipAdvancedView.text11" : quality == 5 ? "EquipAdvancedView.text12" : "EquipAdvancedView.text7");
}
}  // namespace

EquipAdvancedView::EquipAdvancedView()
    : ForgeTab("EquipAdvancedView"),
      equipView_(put<EquipView>("equipView")),
      itemCell_(put<FurnaceGrid>("equip_cell")),
      previewCell_(put<FurnaceGrid>("equip2_cell")),
      materialCell_(put<FurnaceGrid>("material_cell")) {
  set("getHelpLabel", texts("EquipAdvancedView.text1"));
  set("Label_277847", texts("EquipAdvancedView.text2"));
  set("Label_277847_Copy0", texts("EquipAdvancedView.text4"));
  set("Label_5473_Copy2", texts("NumberPanel.text5"));
  set("upBtn", texts("EquipAdvancedView.text6"));
  set("prometLabel", texts("EquipAdvancedView.text7"));
  onTap("upBtn", [this] { advance(); });
  onTap("help_btn", [] { globalManager.tipsManager->showString(texts("EquipAdvancedView.text13"), 440); });
  update();
}

void EquipAdvancedView::initEvent() {
  hear(bus(), GlobalEventType::furnace_stage, &EquipAdvancedView::stageUpdateHandler, this);
  hear(*models::goodsInfoList, GlobalEventType::playerInfo_equipmentUpdate, &EquipAdvancedView::updateEquips, this);
}

void EquipAdvancedView::setup() {
  updateEquips();
  equipView_.selectAEquip(checkItem());
  auto advances = [](int place) { return nextAdvance(models::goodsInfoList->getGoodsByPlace(place)).has_value(); };
  if (std::ranges::none_of(FORGE_PLACES, advances)) set("prometLabel", texts("EquipAdvancedView.none"));
}

int EquipAdvancedView::checkItem() {
  int candidate = -1;
  bool arrowSeen = false;
  for (int place : FORGE_PLACES) {
    auto next = nextAdvance(models::goodsInfoList->getGoodsByPlace(place));
    bool allowed = next && next->allowed, arrow = allowed && next->materialHeld();
    equipView_.setCellUpIcon(place, arrow);
    if (allowed && !arrowSeen) candidate = place;
    arrowSeen |= arrow;
  }
  return candidate;
}

void EquipAdvancedView::updateEquips() {
  if (goodsInfo_) setSelectGoods(stillWorn(*goodsInfo_));
}

void EquipAdvancedView::setSelectGoods(const Ref<GoodsInfo>& goods) {
  auto next = nextAdvance(goods);
  goodsInfo_ = next ? goods : nullptr;
  if (next) set("prometLabel", next->allowed ? "" : conditionPrompt(goods->getQuality()));
  else set("prometLabel", texts(goods ? "EquipAdvancedView.text10" : "EquipAdvancedView.text8"));
  update();
}

void EquipAdvancedView::update() {
  auto next = nextAdvance(goodsInfo_);
  itemCell_.setGoodsInfo(goodsInfo_);
  setUsable(at<Button>("upBtn"), next && next->allowed);
  showCopperPrice("cost_copperLabel_Copy0", next ? next->row.needCopper : 0);
  set("conditionLabel", next ? texts("EquipAdvancedView.needs", next->row.getNeedStrength(), next->row.addPre) : "");
  if (!next) {
    previewCell_.clear();
    return materialCell_.clear();
  }
  auto preview = goodsInfo_->getClone();
  ++preview->stage;
  preview->resetScore();
  previewCell_.setGoodsInfo(preview);
  materialCell_.showNeed(next->material.goodsTemplateId, next->material.count);
}

void EquipAdvancedView::advance() {
  auto next = nextAdvance(goodsInfo_);
  if (!next) return;
  if (!next->materialHeld()) refuse("EquipAdvancedView.text9");
  else if (hasCopper(next->row.needCopper)) FurnaceMessageSender::setUpStage(goodsInfo_->position);
}

void EquipAdvancedView::stageUpdateHandler() {
  celebrate();
  checkItem();
}
