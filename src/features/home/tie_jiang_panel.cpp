/*
 * Runs the smithy window and works out whether the player can forge at all. A tab or cell tap sets
 * kind_ and selectedNumber_, and update() redraws the window from the models for that pair. The
 * forge button starts autoRun_, whose request is requestForge(); the luck event then leads to
 * onLuckChange(), which passes on the answer, shows the gain and redraws. The panel and
 * canForgeInSmithy() share the helper functions at the top, so the red dots and the attempts
 * follow the same conditions.
 */
#include "features/home/tie_jiang_panel.h"

#include "core/events/companions.h"
#include "core/events/goods.h"
#include "core/events/player.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/companions/five_equip_list.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/goods/purse.h"
#include "data/static/companions/five_equip_template.h"
#include "engine/base/find.h"
#include "features/home/home_info.h"
#include "ui/kit/cells/five_equip_info_grid.h"
#include "ui/kit/cells/furnace_grid.h"
#include "ui/kit/companions/companion_gear_view.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/controls/percent.h"
#include "ui/kit/controls/red_dot.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/plus_number_effect.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/text/captions.h"

namespace {
// SLOT_COUNT has to agree with the size of cells_ in the header, which is written there as a
// separate 4.
constexpr int SLOT_COUNT = 4, FORGE_INTERVAL_TICKS = 20;
// Read with kind - 1, so the order must follow the values of CompanionKind::Kind: kind 1 takes the
// first entry.
constexpr std::string_view KIND_NAME_KEYS[] = {Word::pet, Word::rider, Word::wing, Word::god, Word::sprite, Word::fazhen, Word::longhun};

// A row describes the step up to its level, so a piece at +3 needs row 4. The result is null both
// for a missing piece and for one whose next level has no row; callers that must tell these apart
// check the piece themselves.
const TieJiangTemplateInfo* findNextSmithyRow(const Ref<FiveEquipInfo>& piece) {
  return piece ? allTemplates::tieJiangTemplateList->getTemplate(piece->strengthLevel + 1) : nullptr;
}
// Returns the text key of what is lacking, or nullptr if the player can pay. Stones come first, so
// a player short of both is told about the stones.
const char* findForgeObstacle(const TieJiangTemplateInfo& row) {
  if (models::goodsInfoList->getGoodsCount(row.needGoodsId) < row.needCount) return Word::notEnoughStones;
  return purse::has({PayType::COPPER, row.needCopper}) ? nullptr : Word::notEnoughCopper;
}
bool isSmithyOpenFor(CompanionKind::Kind kind) {
  // A kind without an opening level in the table counts as closed at every smithy level.
  auto level = allTemplates::homeTemplateList->getTJSystemOpenLevel(kind);
  return level && *level <= models::homeInfo->hall().smithyLevel;
}
// The number of the first slot that holds a piece, or 0. If `onlyPayable`, ignores pieces whose next level the player cannot pay for.
int findFirstSlot(CompanionKind::Kind kind, bool onlyPayable) {
  // Slots count from 1, which leaves 0 free to mean that nothing was found. With pieces in slots 2
  // and 3 and only the third payable, the result is 3 with `onlyPayable` and 2 without it.
  for (int slotNumber = 1; slotNumber <= SLOT_COUNT; ++slotNumber) {
    auto piece = models::fiveEquipList->getFiveEquipInfo(kind, slotNumber);
    auto* row = findNextSmithyRow(piece);
    if (piece && (!onlyPayable || (row && !findForgeObstacle(*row)))) return slotNumber;
  }
  return 0;
}
}  // namespace

bool canForgeInSmithy(CompanionKind::Kind kind) {
  for (auto each : CompanionKind::ALL)
    if ((kind == CompanionKind::none || kind == each) && isSmithyOpenFor(each) && findFirstSlot(each, true) != 0) return true;
  return false;
}

TieJiangPanel::TieJiangPanel()
    : BuildingPanel("TieJiangPanel", Building::smithy),
      pieceCell_(put<FiveEquipInfoGrid>("pieceCell")),
      materialCell_(put<FurnaceGrid>("materialCell")),
      autoRun_(*this, {.firstDelayTicks = 1,
                       .intervalTicks = FORGE_INTERVAL_TICKS,
                       .request = [this] { return requestForge(); },
                       .onChange = [this](bool running) { set("forgeBtn", texts(running ? Word::stop : "TieJiangPanel.text5")); }}) {
  using namespace GlobalEventType;
  set("titleLabel", texts("TieJiangPanel.text3"), " Lv.", models::homeInfo->hall().smithyLevel);
  setCaptions(*this, {{"forgeBtn", "TieJiangPanel.text5"},
                      {"levelCaption", Word::strengthen},
                      {"fightCaption", Synonym::combat},
                      {"luckCaption", Word::luck},
                      {"heldCaption", "TieJiangPanel.text1"},
                      {"costCaption", Word::costs},
                      {"materialCaption", Word::materials},
                      {"pieceCaption", Word::equip}});
  for (auto kind : CompanionKind::ALL) {
    set(formatText("kindBtn%s", kind), texts(KIND_NAME_KEYS[kind - 1]));
    showGrey(formatText("kindBtn%s", kind), !isSmithyOpenFor(kind));
    // Closed kinds get the handler too, so that onTapTab() can tell the player which smithy level
    // opens them.
    onTap(formatText("kindBtn%s", kind), [this, kind] { onTapTab(kind); });
  }
  for (auto [slotNumber, cell] : numbered(cells_)) {
    cell = &put<FiveEquipInfoGrid>(formatText("placeCell%s", slotNumber));
    cell->setClickHandler([this, slotNumber] { selectItem(slotNumber); });
  }
  showBalance(*this, "copper", PayType::COPPER, {.shorten = Shorten::fromTenThousand});
  onTap("forgeBtn", [this] { toggleForge(); });
  onHelpTap(*this, "helpBtn", "10054", WIDE_HELP_WIDTH);
  // A change of money affects which kinds are payable, so it refreshes the red dots alone and
  // leaves the selection as it is.
  purse::watch(&TieJiangPanel::updateRedDots, this);
  bus().addEventListener(five_strengthLevel_update, &TieJiangPanel::onLevelRise, this);
  models::fiveEquipList->addEventListener(playerInfo_xiaoFeiEquipUpdate, &TieJiangPanel::onLuckChange, this);
  // Must follow the loop that fills cells_, because update() uses those pointers. kind_ is still
  // `none` here, so the call gets past the early return in setTabIndex().
  setTabIndex(CompanionKind::pet);
}

Ref<FiveEquipInfo> TieJiangPanel::selectedPiece() const { return models::fiveEquipList->getFiveEquipInfo(kind_, selectedNumber_); }

void TieJiangPanel::onTapTab(CompanionKind::Kind kind) {
  if (isSmithyOpenFor(kind)) setTabIndex(kind);
  else if (auto level = allTemplates::homeTemplateList->getTJSystemOpenLevel(kind)) notice().showTip(texts("TieJiangPanel.text2", *level));
}

void TieJiangPanel::setTabIndex(CompanionKind::Kind kind) {
  // Tapping the current tab again keeps the chosen piece and does not interrupt running attempts.
  if (kind == kind_) return;
  autoRun_.stop();  // the automatic attempts were for the previous piece
  kind_ = kind;
  for (auto each : CompanionKind::ALL) {
    showFrame(formatText("kindBtn%s", each), each == kind ? "btn/ui_tabBtn1_2.png" : "btn/ui_tabBtn1_1.png");
    showColour(formatText("kindBtn%s/btnLabel", each), each == kind ? palette::ink : palette::ivory);
  }
  // Prefers a piece that can be strengthened right away, then falls back to the first piece there
  // is. selectedNumber_ becomes 0 if the kind has no pieces, and selectedPiece() is then asked for
  // slot 0.
  int payable = findFirstSlot(kind, true);
  selectedNumber_ = payable ? payable : findFirstSlot(kind, false);
  update();
}

void TieJiangPanel::selectItem(int slotNumber) {
  // Refusing empty slots keeps the selection on a piece once there is one.
  if (slotNumber == selectedNumber_ || !models::fiveEquipList->getFiveEquipInfo(kind_, slotNumber)) return;
  autoRun_.stop();
  selectedNumber_ = slotNumber;
  update();
}

void TieJiangPanel::update() {
  for (auto [slotNumber, cell] : numbered(cells_)) {
    auto worn = models::fiveEquipList->getFiveEquipInfo(kind_, slotNumber);
    cell->setInfo(worn);
    cell->showSelectedIcon(slotNumber == selectedNumber_);
    set(formatText("placeCell%s/nameLabel", slotNumber), worn ? "" : gearSlotName(kind_, slotNumber));
  }
  updateRedDots();
  auto piece = selectedPiece();
  pieceCell_.setInfo(piece);
  // Keeps the luck as last shown, so that onLuckChange() can work out the gain from it.
  luck_ = piece ? piece->luckValue : 0;
  show("levelBox", findNextSmithyRow(piece));
  greyUnless(at<Button>("forgeBtn"), findNextSmithyRow(piece));
  // From here on there is no next level, so the attempts stop and the material and price are
  // emptied.
  if (findNextSmithyRow(piece)) return showNextLevel(*piece);
  autoRun_.stop();
  materialCell_.clear();
  // A missing next row can mean the top level or an empty selection. Only the top level gets a
  // full bar and the MAX label.
  bool isTopLevel = piece && piece->strengthLevel >= allTemplates::tieJiangTemplateList->getMaxLevel();
  showPercent("luckBar", isTopLevel ? 100 : 0);
  set("luckLabel", isTopLevel ? "MAX" : "");
  showPrice(*this, "cost", {PayType::COPPER, 0});
}

void TieJiangPanel::showNextLevel(const FiveEquipInfo& piece) {
  constexpr int FIGHT_PER_REFINEMENT = 10000;
  // Dereferenced without a check, so the caller must have made sure that a next row exists, as
  // update() does.
  auto& next = *findNextSmithyRow(selectedPiece());
  auto* now = allTemplates::tieJiangTemplateList->getTemplate(piece.strengthLevel);
  // The percentages are totals per level, not steps, so the gain is their difference. With a base
  // of 1000, a bonus of 20, a next value of 25 and a piece level of 1, the label shows 1200 +
  // 10000 = 11200 and (+50).
  int bonus = now ? now->fightPercent : 0;
  double base = fiveEquipFight(kind_, piece.stage, selectedNumber_);
  showPercent("luckBar", percentOf(luck_, next.totalLuckValue));
  set("luckLabel", luck_, "/", next.totalLuckValue);
  materialCell_.showNeed(next.needGoodsId, next.needCount);
  showPrice(*this, "cost", {PayType::COPPER, next.needCopper});
  set("levelLabel", "+", piece.strengthLevel, " → +", piece.strengthLevel + 1);
  set("fightLabel", std::floor(base * (100 + bonus) / 100 + piece.level * FIGHT_PER_REFINEMENT), " (+",
      std::floor(base * (next.fightPercent - bonus) / 100), ")");
}

void TieJiangPanel::updateRedDots() {
  for (auto kind : CompanionKind::ALL) showRedDot(at<Widget>(formatText("kindBtn%s", kind)), canForgeInSmithy(kind));
}

void TieJiangPanel::onLuckChange() {
  autoRun_.onAnswer();
  // Must come before update(), which overwrites luck_. Luck rising from 30 to 42 shows +12; a drop
  // shows no number.
  if (auto piece = selectedPiece(); piece && piece->luckValue > luck_)
    PlusNumberEffect::show(int64_t{piece->luckValue} - luck_, at<Widget>("luckBar").windowRect().centre());
  update();
}

void TieJiangPanel::toggleForge() {
  if (autoRun_.isRunning()) autoRun_.stop();
  else if (findNextSmithyRow(selectedPiece())) autoRun_.start();
  else notice().showTip(texts(selectedPiece() ? "TieJiangPanel.text4" : "TieJiangPanel.noPiece"));
}

// Returns true only if an attempt was sent. The row and the price are looked up afresh for each
// attempt, since earlier ones may have raised the level or used up the stones or copper.
bool TieJiangPanel::requestForge() {
  auto* row = findNextSmithyRow(selectedPiece());
  if (!row) return false;
  auto* obstacleKey = findForgeObstacle(*row);
  if (obstacleKey) notice().showTip(texts(obstacleKey));
  else HomeMessageSender::duanZao(selectedPiece()->templateId);
  return !obstacleKey;
}
