/*
 * Strengthens the selected piece by repeated attempts. autoRun_ calls requestAttempt(), which
 * tests the conditions again and sends one message; the answer arrives as strengthUpdateHandler(),
 * which ends the run, or as luckUpdateHandler(), which lets it go on. The display and the
 * conditions both start from findNextCost(), so goodsInfo_ has to be the piece as it is worn now,
 * which updateEquips() takes care of. Arrows are refreshed some ticks after each answer, and that
 * may move the selection.
 */
#include "features/forge/equip_strength_view.h"

#include "core/events/forge.h"
#include "core/events/goods.h"
#include "core/events/guide.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/goods/purse.h"
#include "data/static/goods/forge_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/goods/shop_template.h"
#include "features/forge/equip_view.h"
#include "features/forge/forge_rules.h"
#include "protocol/forge.h"
#include "ui/kit/cells/furnace_grid.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/controls/percent.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/text/captions.h"
#include "ui/rules/goods_info_tester.h"
#include "ui/tips/forge_tips.h"
#include "ui/tips/tips_manager.h"

namespace {
constexpr int AUTOMAXLEVEL = 10;  // from this level on, missing stones cannot be bought automatically
constexpr int STRENGTH_ATTEMPT_INTERVAL_TICKS = 20, SUCCESS_ARROW_DELAY_TICKS = 40, FAILURE_ARROW_DELAY_TICKS = 60;
constexpr int HAMMER_EFFECT = 26;

// An offer that does not exist counts as passed, so a stone sold for only one of the two
// currencies is judged on that one alone. If both offers exist, the player must be able to pay
// either.
bool canBuyStones(int stoneId, int count) {
  auto [forGold, forCopper] = allTemplates::shopTemplateList->getForgeShopItems(stoneId);
  return (!forCopper || GoodsInfoTester::shopGoodsMoneyCheck(*forCopper, count, true)) &&
         (!forGold || GoodsInfoTester::shopGoodsMoneyCheck(*forGold, count, true, true));
}
}  // namespace

EquipStrengthView::EquipStrengthView()
    : ForgeTab("EquipStrengthView"),
      equipView_(put<EquipView>("equipView")),
      itemCell_(put<FurnaceGrid>("equipCell")),
      stoneCell_(put<FurnaceGrid>("materialCell")),
      autoRun_(*this,
               {.intervalTicks = STRENGTH_ATTEMPT_INTERVAL_TICKS,
                .request = [this] { return requestAttempt(); },
                .onChange = [this](bool running) { set("autoStrengthBtn", texts(running ? Word::stop : "EquipStrengthView.text9")); }}) {
  setCaptions(*this, {{"equipCell/caption", Word::equip},
                      {"materialCell/caption", "EquipStrengthView.text8"},
                      {"levelCaption", Word::strengthen},
                      {"scoreCaption", "EquipStrengthView.text4"},
                      {"autoBuyCaption", Word::buysMaterials},
                      {"autoStrengthBtn", "EquipStrengthView.text9"},
                      {"getHelpLabel", "EquipStrengthView.text1"},
                      {"Label_5473_Copy2", Word::costs},
                      {"label", Word::luck}});
  onTap("autoStrengthBtn", [this] { toggleAutoRun(); });
  onTap("tipBtn", [this] { globalManager.tipsManager->open<EquipStrengthTip>(equipStrengthInfo_); });
  onHelpTap(*this, "info_btn", "10019", WIDE_HELP_WIDTH);
}

void EquipStrengthView::initEvent() {
  listenWhileShown(bus(), GlobalEventType::furnace_strength, &EquipStrengthView::strengthUpdateHandler, this);
  listenWhileShown(bus(), GlobalEventType::furnace_luck, &EquipStrengthView::luckUpdateHandler, this);
  listenWhileShown(bus(), GlobalEventType::newly_furnaceAutoUpdate, &EquipStrengthView::furnaceAutoUpdate, this);
  listenWhileShown(*models::goodsInfoList, GlobalEventType::playerInfo_equipmentUpdate, &EquipStrengthView::updateEquips, this);
  listenWhileShown(*models::goodsInfoList, GlobalEventType::playerInfo_goodsUpdate, &EquipStrengthView::showStonesPrice, this);
  purse::watch(&EquipStrengthView::showStonesPrice, this);
}

// updateEquips() comes first so that checkItem() compares the worn pieces with an up-to-date
// goodsInfo_. The last update() is needed because setSelectGoods() draws nothing when the selected
// piece stays the same, or when no piece can be selected.
void EquipStrengthView::setup() {
  updateEquips();
  checkItem(true);
  update();
}

// The delayed checkTick() has to go as well, or it could still change the selection after the tab
// has stopped.
void EquipStrengthView::stopTick() {
  autoRun_.stop();
  ticks().removeTick(&EquipStrengthView::checkTick, this);
}

// `goods` must not be null; EquipView sends its event only for a filled slot. Choosing the same
// piece again leaves a run going, and a piece that cannot be strengthened leaves both the run and
// the old selection as they are.
void EquipStrengthView::setSelectGoods(const Ref<GoodsInfo>& goods) {
  if (goods == goodsInfo_) return;
  if (!goods->getTemplate() || !goods->getTemplate()->canStrengthen) return notice().showTip(texts("EquipStrengthView.text13"));
  autoRun_.stop();
  goodsInfo_ = goods;
  update();
}

// A row holds the cost of reaching its level: a piece at +4 is charged by row 5.
const StrengthCostTemplateInfo* EquipStrengthView::findNextCost() const {
  return goodsInfo_ ? allTemplates::strengthCostTemplateList->getTemplate(goodsInfo_->strengthLevel + 1) : nullptr;
}

void EquipStrengthView::updateEquips() {
  equipStrengthInfo_.equipList.clear();
  for (int slot : FORGE_SLOTS)
    if (auto goods = models::goodsInfoList->getGoodsByPlace(slot)) equipStrengthInfo_.equipList.push_back(goods);
  equipStrengthInfo_.update();
  set("strengthLabel", "+", equipStrengthInfo_.strengthLevel);

  if (!goodsInfo_) return;
  // The old level has to be read before goodsInfo_ is replaced. If the piece is no longer worn,
  // goodsInfo_ becomes null, the run stops and update() shows the page without a piece.
  int level = goodsInfo_->strengthLevel;
  goodsInfo_ = findWorn(*goodsInfo_);
  if (goodsInfo_ && goodsInfo_->strengthLevel == level) return;  // only the luck has changed, which luckUpdateHandler() shows
  autoRun_.stop();
  update();
}

void EquipStrengthView::update() {
  auto* next = findNextCost();
  itemCell_.setGoodsInfo(goodsInfo_);
  show("proCon", next != nullptr);
  // Without a piece the button is not greyed: a tap then reaches sendCondition(), which tells the
  // player what is missing.
  greyUnless(at<Button>("autoStrengthBtn"), !goodsInfo_ || next);
  show("autoBuy", goodsInfo_ && goodsInfo_->strengthLevel < AUTOMAXLEVEL);
  set("stateLabel", next ? "" : texts(goodsInfo_ ? "EquipStrengthView.top" : "EquipStrengthView.text11"));
  showCopperPrice("cost_copperLabel_Copy0", next ? next->needCopper : 0);
  showLuck();
  showStonesPrice();
  // The lines below need both `next` and goodsInfo_; a row is only found for a selected piece, so
  // this one test covers both.
  if (!next) return stoneCell_.clear();
  stoneCell_.showNeed(next->stoneId, next->stoneNum);
  set("level", "+", goodsInfo_->strengthLevel);
  set("nextLevel", "+", next->strengthLevel);
  set("score", static_cast<int64_t>(goodsInfo_->score));
  set("nextScore", scoreAfterStrength(*goodsInfo_));
}

// Shows the price of the stones that are missing for the next attempt.
void EquipStrengthView::showStonesPrice() {
  auto* next = findNextCost();
  // With 5 stones needed and 3 in the bag, 2 are missing, and at 20 gold each the label shows 40.
  // A surplus gives a negative number and, like 0, no price.
  int64_t missing = next ? next->stoneNum - models::goodsInfoList->getGoodsCount(next->stoneId) : 0;
  auto* offer = missing > 0 ? allTemplates::shopTemplateList->getForgeShopItems(next->stoneId).gold : nullptr;
  set("stonesPrice", offer ? texts(Word::priceOfEachTry, purse::anyGoldText(offer->price * missing)) : "");
}

void EquipStrengthView::showLuck() {
  auto* next = findNextCost();
  // A level whose totalCount is 0 gathers no luck; its bar is shown full and without numbers.
  // Otherwise a luck of 3 out of 12 fills a quarter and reads "3/12".
  bool gathersLuck = next && next->totalCount > 0;
  shownLuck_ = gathersLuck ? goodsInfo_->strengthTimes : 0;
  float percentWithoutLuck = next ? 100 : 0;
  showPercent("expBar", gathersLuck ? percentOf(shownLuck_, next->totalCount) : percentWithoutLuck);
  set("txtPb", gathersLuck ? formatText("%s/%s", shownLuck_, next->totalCount) : "");
}

void EquipStrengthView::checkItem(bool isFirstTime) {
  int bestSlot = -1;
  // An arrow outweighs luck: {true, 2} beats {false, 7}. The start value is below the rank of a
  // piece with no arrow and no luck, so such a piece can still be chosen. On a tie the earlier
  // slot wins. If no piece can rise, bestSlot stays -1, which selectAEquip() ignores.
  std::pair<bool, int> bestRank{false, -1};  // {has an arrow, luck}, compared in this order
  bool selectionHasArrow = false;
  for (int slot : FORGE_SLOTS) {
    auto goods = models::goodsInfoList->getGoodsByPlace(slot);
    bool canRise = goods && goods->strengthLevel < allTemplates::strengthCostTemplateList->maxLevel();
    bool hasArrow = canRise && hasStonesToStrengthen(goods->strengthLevel);
    equipView_.setCellUpIcon(slot, hasArrow);
    selectionHasArrow |= hasArrow && goods == goodsInfo_;
    if (!canRise || std::pair{hasArrow, goods->strengthTimes} <= bestRank) continue;
    bestSlot = slot;
    bestRank = {hasArrow, goods->strengthTimes};
  }
  bool onlyOthersHaveArrows = bestRank.first && !selectionHasArrow;
  // Selecting another piece would stop the run through setSelectGoods(), so a running series is
  // left alone.
  if (isFirstTime || (onlyOthersHaveArrows && !autoRun_.isRunning())) equipView_.selectAEquip(bestSlot);
}

void EquipStrengthView::refreshArrowsLater(int delayTicks) { ticks().callAfter(delayTicks, &EquipStrengthView::checkTick, this); }

void EquipStrengthView::checkTick() { checkItem(false); }

// requestAttempt() tests the same conditions, so furnaceAutoUpdate() can start a run without this
// test.
void EquipStrengthView::toggleAutoRun() {
  if (autoRun_.isRunning()) autoRun_.stop();
  else if (sendCondition()) autoRun_.start();
}

bool EquipStrengthView::buysStones() { return at<Widget>("autoBuyCheckbox").selected(); }

bool EquipStrengthView::sendCondition() {
  auto* next = findNextCost();
  if (!next) return refuse(goodsInfo_ ? "EquipStrengthView.top" : "EquipStrengthView.text11");
  // With 5 stones needed and 3 in the bag the shortage is 2, and only those 2 have to be
  // affordable. From AUTOMAXLEVEL on, a shortage is refused even if the checkbox is ticked.
  int64_t shortage = next->stoneNum - models::goodsInfoList->getGoodsCount(next->stoneId);
  if (shortage > 0) {
    if (!buysStones() || goodsInfo_->strengthLevel >= AUTOMAXLEVEL) return refuse(Word::notEnoughStones);
    if (!canBuyStones(next->stoneId, static_cast<int>(shortage))) return false;
  }
  return checkCopper(next->needCopper);
}

bool EquipStrengthView::requestAttempt() {
  if (!sendCondition()) return false;
  auto stones = models::goodsInfoList->getGoodsByTempId(findNextCost()->stoneId);  // each time, because a stack may be used up
  // The bag can be without a stack here when the missing stones are to be bought; the 0 is then
  // replaced by BUY_STONES below.
  int stonePosition = stones.empty() ? 0 : stones.front()->position;
  if (buysStones()) stonePosition = GoodsStrengthRequest::BUY_STONES;
  FurnaceMessageSender::sendGoodsStrength(goodsInfo_->position, stonePosition);
  return true;
}

void EquipStrengthView::strengthUpdateHandler() {
  autoRun_.stop();
  playEffectOn(at<Widget>("equipCell"), HAMMER_EFFECT, 1);
  showSuccessEffect();
  update();
  // The check may select another piece now that the run has ended, so the delay keeps the
  // strengthened one in view for a while.
  refreshArrowsLater(SUCCESS_ARROW_DELAY_TICKS);
}

void EquipStrengthView::luckUpdateHandler() {
  autoRun_.onAnswer();
  // Both old values must be read before showLuck() overwrites them. Going from 3 to 5 out of 20
  // moves the bar from 15 to 25 percent and shows a gain of 2. updateEquips() leaves shownLuck_
  // alone when only the luck has changed, or there would be no difference left to show here.
  int previousLuck = shownLuck_;
  float percentBefore = at<Widget>("expBar").percent();
  showLuck();
  showStonesPrice();
  if (at<Widget>("expBar").percent() > percentBefore) showGain(shownLuck_ - previousLuck, "expBar");
  refreshArrowsLater(FAILURE_ARROW_DELAY_TICKS);
}
