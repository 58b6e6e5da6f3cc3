/*
 * Builds the tooltip of one piece of companion equipment, whether a companion wears it, it lies
 * among the player's goods, or only its kind is known, perhaps with a sale. Each public
 * constructor first runs the private one, which fixes the template row, the values to show and the
 * local player's own piece in that slot. Score, attributes and refinement are all computed from
 * these three. The rows are added first, and drawLayout comes last with the head and any buttons
 * or sale view.
 */
#include "ui/tips/five_equip_tip.h"

#include <cmath>

#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/static/companions/companion_facts.h"
#include "data/static/companions/five_equip_template.h"
#include "data/static/companions/refine_rules.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/goods/goods_type.h"
#include "protocol/item_uses.h"
#include "ui/kit/cells/five_equip_info_grid.h"
#include "ui/kit/controls/tip_board.h"
#include "ui/rules/goods_info_tester.h"

namespace {
// The stage assumed when no sale names one, and the quality that picks the name colour for all
// pieces.
constexpr int PLAIN_PIECE_STAGE = 3, PIECE_QUALITY = 3;
// To wear a piece of equipment, the companion must have reached the stage of the piece, but never needs more than MIN_FOR_ALL_GEAR. If
// the stage of the piece is MIN_ALWAYS_MET_STAGE or higher, the tooltip always shows this requirement as met.
constexpr int MIN_ALWAYS_MET_STAGE = 9;

// The percentage that strengthening adds to the base values. Level 0, or a level without a row in
// the table, gives 0, which callers treat as no bonus.
int smithyPercent(const SpecialInfo::Piece& piece) {
  auto* row = piece.strengthLevel > 0 ? allTemplates::tieJiangTemplateList->getTemplate(piece.strengthLevel) : nullptr;
  return row ? row->fightPercent : 0;
}

std::string neededStageText(int stage) {
  return formatText("%s%s%s%s", numeral(CompanionStage::grade(stage)), texts(Word::stage), CompanionStage::star(stage),
                    texts("FiveEquipTip.text19"));
}

// A sale's level is taken as it is, but its stage only if it is above 0. A sale with stage 0 is
// therefore shown at stage 3, like a piece without a sale.
SpecialInfo::Piece shownPiece(const std::optional<Sale>& sale) {
  SpecialInfo::Piece piece{.stage = PLAIN_PIECE_STAGE};
  if (sale) piece.level = sale->level;
  if (sale && sale->stage > 0) piece.stage = sale->stage;
  return piece;
}
}  // namespace

// The constructors for items dereference this result, so callers that don't know the kind of an
// item must test it here first.
const FiveEquipTemplateInfo* FiveEquipTip::pieceOf(const GoodsTemplateInfo& item) {
  return CategoryType::IsFiveEquip(item.categoryId) ? allTemplates::fiveEquipTemplateList->getTemplate(item.companionPieceId()) : nullptr;
}

FiveEquipTip::FiveEquipTip(const FiveEquipTemplateInfo& row, SpecialInfo::Piece piece)
    : BaseTip(420), row_(row), piece_(piece), own_(models::fiveEquipList->getFiveEquipInfo(row.companion(), row.place)) {
  board().touchable(true);
}

FiveEquipTip::FiveEquipTip(const FiveEquipInfo& worn, FiveEquipOwner owner) : FiveEquipTip(*worn.getTemplate(), worn) {
  // For another player's piece, the arrow shows how the local player's piece compares with it.
  bool isOthers = owner == FiveEquipOwner::other;
  // The two cases subtract in opposite directions and use different totals. If the other player's
  // piece is worth 1000 in full and the local one 1200, the gain is +200. In the other cases only
  // the base values count, shown piece minus own piece.
  int64_t gain = isOthers ? fullFight(own_.get()) - fullFight(&piece_) : baseFight(&piece_) - baseFight(own_.get());
  addScore(fullFight(&piece_), gain);
  addPropertys();
  addRefinement(owner == FiveEquipOwner::self);
  drawLayout(makeHead().get());
}

// Only the stage is taken from the item, and the buttons appear only when it was tapped in the
// bag.
FiveEquipTip::FiveEquipTip(const Ref<GoodsInfo>& item, GoodsTipType::Type tipType)
    : FiveEquipTip(*pieceOf(*item->getTemplate()), {.stage = item->stage}) {
  addUnwornPiece();
  drawLayout(makeHead().get(), tipType == GoodsTipType::BAG ? makeButtons(item).get() : nullptr);
}

FiveEquipTip::FiveEquipTip(const GoodsTemplateInfo& item, std::optional<Sale> sale) : FiveEquipTip(*pieceOf(item), shownPiece(sale)) {
  addUnwornPiece();
  if (piece_.level > 0) addRefinement(false);
  constexpr SaleView::TextKeys KEYS{"FiveEquipTip.text13", Word::pieces, "FiveEquipTip.text17", Word::notEnoughPoints};
  drawLayout(makeHead().get(), sale ? make<SaleView>(*sale, *this, KEYS).get() : nullptr);
}

// Returns a reference, so the empty result has to be a static object. Without a row for this
// companion, stage and slot, the loops over the attributes simply add nothing.
const std::vector<PropertyInfo>& FiveEquipTip::propertys() const {
  static const std::vector<PropertyInfo> NONE;
  auto* stage = allTemplates::fiveEquipStageTemplateList->getTemplate(row_.companion(), piece_.stage, row_.place);
  return stage ? stage->propertys : NONE;
}

// An empty slot counts as 0, so the whole value of the shown piece becomes the gain. The companion
// and slot of row_ fit both pieces, because own_ comes from the same slot.
int64_t FiveEquipTip::baseFight(const SpecialInfo::Piece* piece) const {
  return piece ? static_cast<int64_t>(fiveEquipFight(row_.companion(), piece->stage, row_.place)) : 0;
}

// Strengthening multiplies the base value, while refinement adds a fixed amount per level that is
// not multiplied. A base of 1000 with 20 percent gives 1200, and level 3 then adds three times
// FIGHT_PER_LEVEL.
int64_t FiveEquipTip::fullFight(const SpecialInfo::Piece* piece) const {
  if (!piece) return 0;
  double strengthened = fiveEquipFight(row_.companion(), piece->stage, row_.place) * (100 + smithyPercent(*piece)) / 100;
  return static_cast<int64_t>(strengthened) + piece->level * Refining::FIGHT_PER_LEVEL;
}

Ref<View> FiveEquipTip::makeHead() {
  auto head = make<View>("fiveEquipTipHead");
  int stage = piece_.stage;
  auto kind = row_.companion();
  head->set("nameLabel", stage > 0 ? stageText(stage) : "", row_.name,
            piece_.strengthLevel > 0 ? formatText(" +%s", piece_.strengthLevel) : "");
  head->showColour("nameLabel", palette::readable(ColorType::getColorByQuality(PIECE_QUALITY), palette::ivory));
  head->set("typeLabel", CompanionKind::isKnown(kind) ? texts(formatText("FiveEquipTip.text%s", kind)) : "");
  // From MIN_FOR_ALL_GEAR on, a fixed text replaces the stage. Below it, stage 0 is written as
  // stage 1.
  head->set("levelLabel", texts(Word::levelCaption), "：",
            stage >= CompanionStage::MIN_FOR_ALL_GEAR ? texts("FiveEquipTip.text8") : neededStageText(std::max(stage, 1)));
  bool isMet = stage >= MIN_ALWAYS_MET_STAGE || FiveEquipList::getStageByType(kind) >= stage;
  head->showColour("levelLabel", isMet ? palette::ivory : palette::brightVermilion);
  head->put<FiveEquipInfoGrid>("goodsCell").setGoodsTempInfo(&row_);
  return head;
}

// The arrow and the colour carry the sign, so the number is shown without it: -50 becomes a down
// arrow with 50. No difference counts as a gain.
void FiveEquipTip::addScore(int64_t fight, int64_t gain) {
  auto score = make<View>("goodsTipScore");
  score->set("fightLabel_Copy1", texts(Synonym::combatPower), "：");
  score->set("fightLabel", fight);
  score->showFrame("compareImg", gain >= 0 ? "arrow/ui_arrow4.png" : "arrow/ui_arrow3.png");
  score->set("compareLabel", std::abs(gain));
  score->showColour("compareLabel", gain >= 0 ? palette::brightLeaf : palette::brightVermilion);
  addRow(*score);
}

// Compares base values only, so strengthening and refinement of the worn piece don't make a better
// new piece look worse.
void FiveEquipTip::addUnwornPiece() {
  int64_t fight = baseFight(&piece_);
  addScore(fight, fight - baseFight(own_.get()));
  addPropertys();
  addRichLabel(texts("FiveEquipTip.text21", ColorType::TRUE_COLOR_STR, Refining::progressForFeeding(static_cast<double>(fight))));
}

// The base value stays unchanged in its row and the strengthening bonus stands beside it, rounded
// down: 250 with 15 percent adds 37.
void FiveEquipTip::addPropertys() {
  int percent = smithyPercent(piece_);
  addRichLabel(texts(Word::basicAttributes) + (percent ? formatText(" (+%s%s)", percent, "%") : ""), palette::brightGold);
  for (auto& property : propertys()) {
    addRichLabel(formatText("%s  +%s", PropertyType::getNameByType(property.propertyId), property.propertyValue));
    if (percent)
      addToLastRow(texts("FiveEquipTip.text22", std::floor(property.propertyValue * percent / 100), percent, "%"), palette::brightLeaf,
                   contentWidth() / 2);
  }
  addLine();
}

// The clamp keeps the level within the range of the refinement rules, so progressForNextLevel is
// never asked at the highest level. Each attribute grows evenly: level 4 with a step of 2.5 shows
// +10, and the hint for the next level shows the step alone.
void FiveEquipTip::addRefinement(bool withProgress) {
  int level = std::clamp(piece_.level, 0, Refining::MAX_LEVEL);
  bool isMaxLevel = level == Refining::MAX_LEVEL;
  addRichLabel(texts("FiveEquipTip.text9") + std::to_string(level), palette::brightGold);
  for (auto& property : propertys()) {
    double step = Refining::propertyPerLevel(property.propertyId);
    addRichLabel(formatText("%s +%s", PropertyType::getNameByType(property.propertyId), level * step));
    if (withProgress && !isMaxLevel) addToLastRow(texts("FiveEquipTip.nextLevel", step), palette::brightLeaf, contentWidth() * 0.6f);
  }
  if (!withProgress) return;
  auto progress = make<View>("fiveEquipTipBar");
  progress->showPercent("expBar", Refining::progressPercent(level, piece_.growValue));
  progress->set("txtPb", isMaxLevel ? "Max" : formatText("%s/%s", piece_.growValue, Refining::progressForNextLevel(level)));
  addRow(*progress);
}

Ref<View> FiveEquipTip::makeButtons(const Ref<GoodsInfo>& item) {
  auto buttons = make<View>("goodsTipButtons");
  buttons->set("btn1", texts("common.btnlabel24"));
  buttons->set("btn2", texts(Word::equip));
  // An equal base value still allows refinement: with 500 worn, a piece of 500 qualifies and one
  // of 501 does not. An empty slot rules it out.
  bool canRefine = own_ && baseFight(own_.get()) >= baseFight(&piece_);  // a better piece is put on instead of being used for refinement
  buttons->onTap("btn1", [this, item] { refine(item); });
  buttons->showUsable("btn1", canRefine, own_ && own_->level < Refining::MAX_LEVEL);
  buttons->onTap("btn2", [this, item] {
    dispose();
    GoodsInfoTester::useGoods(item);
  });
  return buttons;
}

// Needs own_, which canRefine in makeButtons requires. At the highest level a notice appears and
// the tooltip stays open. Otherwise the bag is searched again at the moment of the tap, and the
// tooltip closes whether or not the item is still there.
void FiveEquipTip::refine(const Ref<GoodsInfo>& item) {
  if (own_->level >= Refining::MAX_LEVEL) return notice().showTip(texts("FiveEquipTip.text10"));
  if (GoodsInfoTester::findInBag(item)) CommonMessageAdder::jingLianEquip(item->goodsId);
  dispose();
}
