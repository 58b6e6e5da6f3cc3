/*
 * Shows the equipment and skills of the player's child: draws a piece into a view, tests whether
 * its level is reached, and gathers data from models and templates for the tooltips. Piece numbers
 * start at 1, so the array lookups subtract 1, while childEquipInfo and its templates take the
 * number unchanged.
 */
#include "ui/tips/own_child_tips.h"

#include "core/global_manager.h"
#include "core/texts.h"
#include "data/model/child/child_info.h"
#include "data/static/child/child_template.h"
#include "data/static/goods/category_type.h"
#include "ui/kit/controls/place.h"
#include "ui/tips/child_tips.h"
#include "ui/tips/tips_manager.h"

Ref<GoodsInfo> childPieceGoods(int pieceNumber) { return make<GoodsInfo>(CategoryType::CHILDEQUIPMENT.at(pieceNumber - 1).templateId); }

GoodsInfoGrid& showChildPiece(View& view, std::string_view widgetName, int pieceNumber) {
  using namespace CategoryType;
  // The order follows the piece numbers, from 1 for BANGLE to 8 for CAESTUS; a number outside this
  // range must not be passed.
  constexpr Category CATEGORIES[] = {BANGLE, RING, NECKLACK, FABAO, SHOUDER, CLOTH, CUFF, CAESTUS};
  Category category = CATEGORIES[pieceNumber - 1];
  // Clears what an earlier call put here, so that refreshing does not stack cells and names.
  clearArea(view.at<Widget>(widgetName));
  auto& cell = view.put<GoodsInfoGrid>(widgetName);
  cell.setGoodsInfo(childPieceGoods(pieceNumber));
  cell.setGray(models::childInfo->level < CategoryType::CHILDEQUIPMENT.at(pieceNumber - 1).level);
  auto& name = view.put<RimLabel>(widgetName);
  name.fontSize(16);
  name.text(category == CUFF ? texts("XiaofeiPanel.text19") : getCategoryName(category));
  name.anchor(0.5f, 0.5f);
  name.position(0, -24);
  return cell;
}

// Shows the notice itself when the level is too low, so a caller only has to stop on false.
bool checkChildPieceOpen(int pieceNumber) {
  int neededLevel = CategoryType::CHILDEQUIPMENT.at(pieceNumber - 1).level;
  if (models::childInfo->level >= neededLevel) return true;
  notice().showTip(texts("ChildPanel.pieceClosed", neededLevel));
  return false;
}

void showChildEquipTip(int pieceNumber) {
  auto piece = models::childEquipInfo->at(pieceNumber);
  ChildEquipTipPanel::Facts facts{.piece = childPieceGoods(pieceNumber),
                                  .fight = static_cast<int64_t>(models::childEquipInfo->getZhanLiByEquipPos(pieceNumber)),
                                  .suitActive = isSuitActive(piece)};
  // Without a template row the tooltip still opens, just without these properties.
  if (auto* row = allTemplates::childEquipTemplateList->getTemplate(pieceNumber)) facts.properties = row->propertyList;
  for (auto& stone : piece.stones)
    facts.stones.push_back({{stone.shape, stone.stage}, stone.level, stoneProperty(stone.stage, stone.level, stone.type)});
  // Shapes and stages are paired by index, so suitStages must give at least as many entries as
  // there are shapes.
  for (size_t i = 0; i < piece.suitShapes.size(); ++i) facts.suitShapes.push_back({piece.suitShapes[i], suitStages(piece)[i]});
  for (auto [id, value] : piece.suit) facts.suit.push_back({id, static_cast<double>(value)});
  globalManager.tipsManager->open<ChildEquipTipPanel>(facts);
}

void showChildSkillTip(int bagPosition) {
  auto* skill = models::childInfo->skillAt(bagPosition);
  auto* row = skill ? models::childInfo->getChildSkillTemplate(skill->skillId, skill->stage) : nullptr;
  // An empty bag position or a skill without a template opens nothing.
  if (!row) return;
  globalManager.tipsManager->open<ChildSkillTipPanel>(
      *row, skill->stage, skill->level, allTemplates::childSkillAttrTemplateList->getProperty(skill->skillId, skill->stage, skill->level));
}
