/*
 * Raises a worn piece of equipment to its next stage, at the price of a material and copper.
 * Nearly everything here rests on findNextAdvance, which the arrows, the automatic choice, the
 * preview and the button ask afresh, so that they follow the same rules. The selected piece is
 * kept in goodsInfo_, which setSelectGoods fills and update() draws. A tap on the button sends a
 * request, and the tab changes when the events about stage and equipment arrive.
 */
#include "features/forge/equip_advanced_view.h"

#include "core/events/forge.h"
#include "core/events/goods.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/goods/forge_template.h"
#include "data/static/goods/goods_template.h"
#include "features/forge/equip_view.h"
#include "protocol/forge.h"
#include "ui/kit/cells/furnace_grid.h"
#include "ui/kit/text/captions.h"
#include "ui/tips/tips_manager.h"

namespace {
constexpr int MAXSTAGE = 3;

// The row is a reference into the template table. isStrongEnough is fixed when the object is made,
// whereas hasMaterial() counts the bag at the time of the call.
struct Advance {
  const FurnaceAdvanceTemplateInfo& row;
  GoodsEntry material;
  bool isStrongEnough;
  bool hasMaterial() const { return models::goodsInfoList->getGoodsCount(material.goodsTemplateId) >= material.count; }
};

// Returns nothing if the piece is missing, cannot be strengthened, has reached the last stage, or
// has no row or material for its category. Being too weak is no such case: the result then carries
// isStrongEnough = false, so the tab can still show the conditions.
std::optional<Advance> findNextAdvance(const Ref<GoodsInfo>& goods) {
  if (!goods || !goods->getTemplate() || !goods->getTemplate()->canStrengthen) return {};
  if (goods->stage >= MAXSTAGE) return {};
  // Rows are looked up by the stage to be reached: a piece at stage 2 reads row 3, and one at
  // stage 3 was turned away above.
  auto* row = allTemplates::furnaceAdvanceTemplateList->getTemplate(goods->stage + 1);
  auto material = row ? row->getNeedInfoByType(goods->getCategoryId()) : std::nullopt;
  if (!material) return {};
  return Advance{*row, *material, row->canAdvance(goods->stage, goods->strengthLevel)};
}

std::string conditionText(int quality) {
  switch (quality) {
    case 4: return texts("EquipAdvancedView.text11");
    case 5: return texts("EquipAdvancedView.text12");
    default: return texts("EquipAdvancedView.text7");
  }
}
}  // namespace

EquipAdvancedView::EquipAdvancedView()
    : ForgeTab("EquipAdvancedView"),
      equipView_(put<EquipView>("equipView")),
      itemCell_(put<FurnaceGrid>("equip_cell")),
      previewCell_(put<FurnaceGrid>("equip2_cell")),
      materialCell_(put<FurnaceGrid>("material_cell")) {
  setCaptions(*this, {{"getHelpLabel", "EquipAdvancedView.text1"},
                      {"Label_277847", "EquipAdvancedView.text2"},
                      {"Label_277847_Copy0", "EquipAdvancedView.text4"},
                      {"Label_5473_Copy2", Word::costs},
                      {"upBtn", "EquipAdvancedView.text6"},
                      {"prometLabel", "EquipAdvancedView.text7"}});
  onTap("upBtn", [this] { advance(); });
  onTap("help_btn", [] { globalManager.tipsManager->showString(texts("EquipAdvancedView.text13"), 440); });
  update();
}

void EquipAdvancedView::initEvent() {
  listenWhileShown(bus(), GlobalEventType::furnace_stage, &EquipAdvancedView::stageUpdateHandler, this);
  listenWhileShown(*models::goodsInfoList, GlobalEventType::playerInfo_equipmentUpdate, &EquipAdvancedView::updateEquips, this);
}

void EquipAdvancedView::setup() {
  updateEquips();
  showArrows();
  equipView_.selectAEquip(checkItem());
  auto hasNextStage = [](int slot) { return findNextAdvance(models::goodsInfoList->getGoodsByPlace(slot)).has_value(); };
  // Comes last, because selecting a piece can write to the same label through setSelectGoods.
  if (std::ranges::none_of(FORGE_SLOTS, hasNextStage)) set("prometLabel", texts("EquipAdvancedView.none"));
}

void EquipAdvancedView::showArrows() {
  for (int slot : FORGE_SLOTS) {
    auto next = findNextAdvance(models::goodsInfoList->getGoodsByPlace(slot));
    // The arrow stands for strength and material. Copper is not part of it and is checked at the
    // tap.
    equipView_.setCellUpIcon(slot, next && next->isStrongEnough && next->hasMaterial());
  }
}

// Prefers the first piece for which the player has the material.
int EquipAdvancedView::checkItem() const {
  int lastCandidate = -1;
  for (int slot : FORGE_SLOTS) {
    auto next = findNextAdvance(models::goodsInfoList->getGoodsByPlace(slot));
    if (!next || !next->isStrongEnough) continue;
    if (next->hasMaterial()) return slot;
    // Overwritten on each pass, so if no piece has its material, the last one that is strong
    // enough wins: candidates in the second and fifth slots give the fifth. Without a candidate
    // the result is -1.
    lastCandidate = slot;
  }
  return lastCandidate;
}

void EquipAdvancedView::updateEquips() {
  // Looks the piece up again, since it may have been taken off or replaced. If it is no longer
  // found, the selection is cleared.
  if (goodsInfo_) setSelectGoods(findWorn(*goodsInfo_));
}

void EquipAdvancedView::setSelectGoods(const Ref<GoodsInfo>& goods) {
  auto next = findNextAdvance(goods);
  // goodsInfo_ keeps just a piece that has a next stage. For others the label gives the reason,
  // with different texts for an unsuitable piece and for none.
  goodsInfo_ = next ? goods : nullptr;
  if (next) set("prometLabel", next->isStrongEnough ? "" : conditionText(goods->getQuality()));
  else set("prometLabel", texts(goods ? "EquipAdvancedView.text10" : "EquipAdvancedView.text8"));
  update();
}

// Also runs in the constructor, before a piece is selected, and then draws the empty state.
void EquipAdvancedView::update() {
  auto next = findNextAdvance(goodsInfo_);
  itemCell_.setGoodsInfo(goodsInfo_);
  showUsable("upBtn", next && next->isStrongEnough);
  showCopperPrice("cost_copperLabel_Copy0", next ? next->row.needCopper : 0);
  set("conditionLabel", next ? texts("EquipAdvancedView.needs", next->row.condition.strengthLevel, next->row.addPre) : "");
  if (!next) {
    previewCell_.clear();
    return materialCell_.clear();
  }
  // Works on a clone, so the worn piece keeps its stage while the preview shows one more.
  // resetScore() follows the change, so the score of the old stage is not carried over.
  auto preview = goodsInfo_->getClone();
  ++preview->stage;
  preview->resetScore();
  previewCell_.setGoodsInfo(preview);
  materialCell_.showNeed(next->material.goodsTemplateId, next->material.count);
}

void EquipAdvancedView::advance() {
  // Asked again at the tap, because the goods may have changed since the last drawing. Material is
  // checked before copper, so a player short of both hears about the material.
  auto next = findNextAdvance(goodsInfo_);
  if (!next) return;
  if (!next->hasMaterial()) refuse("EquipAdvancedView.text9");
  else if (checkCopper(next->row.needCopper)) FurnaceMessageSender::setUpStage(goodsInfo_->position);
}

void EquipAdvancedView::stageUpdateHandler() {
  showSuccessEffect();
  // One advance can use up material that other pieces need too, so the arrows of all slots are
  // worked out again. The selected piece itself is redrawn by updateEquips.
  showArrows();
}
