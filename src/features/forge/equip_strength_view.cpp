#include "features/forge/equip_strength_view.h"

#include "core/events/furnace.h"
#include "core/events/goods.h"
#include "core/events/guide.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/goods/purse.h"
#include "data/static/goods/forge_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/goods/shop_template.h"
#include "features/forge/equip_view.h"
#include "features/forge/forge_rules.h"
#include "protocol/forge.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/controls/percent.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/shared/furnace_grid.h"
#include "ui/rules/goods_info_tester.h"
#include "ui/tips/forge_tips.h"
#include "ui/tips/tips_manager.h"

namespace {
constexpr int AUTOMAXLEVEL = 10;  // from this level on, missing stones cannot be bought automatically
constexpr int TRY_INTERVAL = 20, CHECK_AFTER_RISE = 40, CHECK_AFTER_LUCK = 60;  // ticks
constexpr int HAMMER_EFFECT = 26;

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
      run_({.interval = TRY_INTERVAL,
            .request = [this] { return sendTry(); },
            .changed =
                [this](bool running) { set("autoStrengthBtn", texts(running ? "LingMaiPanel.text3" : "EquipStrengthView.text9")); }}) {
  set("equipCell/caption", texts("common.btnlabel23"));
  set("materialCell/caption", texts("EquipStrengthView.text8"));
  set("levelCaption", texts("common.btnlabel27"));
  set("scoreCaption", texts("EquipStrengthView.text4"));
  set("autoBuyCaption", texts("EquipStrengthView.text6"));
  set("autoStrengthBtn", texts("EquipStrengthView.text9"));
  set("getHelpLabel", texts("EquipStrengthView.text1"));
  set("Label_5473_Copy2", texts("NumberPanel.text5"));
  set("label", texts("LingMaiPanel.text11"));
  onTap("autoStrengthBtn", [this] { toggleRun(); });
  onTap("tipBtn", [this] { globalManager.tipsManager->open<EquipStrengthTip>(equipStrengthInfo_); });
  onHelpTap(*this, "info_btn", "10019", WIDE_HELP);
}

void EquipStrengthView::initEvent() {
  hear(bus(), GlobalEventType::furnace_strength, &EquipStrengthView::strengthUpdateHandler, this);
  hear(bus(), GlobalEventType::furnace_luck, &EquipStrengthView::luckUpdateHandler, this);
  hear(bus(), GlobalEventType::newly_furnaceAutoUpdate, &EquipStrengthView::furnaceAutoUpdate, this);
  hear(*models::goodsInfoList, GlobalEventType::playerInfo_equipmentUpdate, &EquipStrengthView::updateEquips, this);
  hear(*models::goodsInfoList, GlobalEventType::playerInfo_goodsUpdate, &EquipStrengthView::showStonesPrice, this);
  purse::watch(&EquipStrengthView::showStonesPrice, this);
}

void EquipStrengthView::setup() {
  updateEquips();
  checkItem(true);
  update();
}

void EquipStrengthView::stopTick() {
  run_.stop();
  ticks().removeTick(&EquipStrengthView::checkTick, this);
}

void EquipStrengthView::setSelectGoods(const Ref<GoodsInfo>& goods) {
  if (goods == goodsInfo_) return;
  if (!goods->getTemplate() || !goods->getTemplate()->canStrengthen) return notice().tip(texts("EquipStrengthView.text13"));
  run_.stop();
  goodsInfo_ = goods;
  update();
}

const StrengthCostTemplateInfo* EquipStrengthView::cost() const {
  return goodsInfo_ ? allTemplates::strengthCostTemplateList->getTemplate(goodsInfo_->strengthLevel + 1) : nullptr;
}

void EquipStrengthView::updateEquips() {
  equipStrengthInfo_.equipList.clear();
  for (int place : FORGE_PLACES)
    if (auto goods = models::goodsInfoList->getGoodsByPlace(place)) equipStrengthInfo_.equipList.push_back(goods);
  equipStrengthInfo_.update();
  set("strengthLabel", "+", equipStrengthInfo_.strengthLevel);

  if (!goodsInfo_) return;
  int level = goodsInfo_->strengthLevel;
  goodsInfo_ = stillWorn(*goodsInfo_);
  if (goodsInfo_ && goodsInfo_->strengthLevel == level) return;  // only the luck has changed, which luckUpdateHandler() shows
  run_.stop();
  update();
}

void EquipStrengthView::update() {
  auto* next = cost();
  itemCell_.setGoodsInfo(goodsInfo_);
  show("proCon", next != nullptr);
  lookUsable(at<Button>("autoStrengthBtn"), !goodsInfo_ || next);
  show("autoBuy", goodsInfo_ && goodsInfo_->strengthLevel < AUTOMAXLEVEL);
  set("stateLabel", next ? "" : texts(goodsInfo_ ? "EquipStrengthView.top" : "EquipStrengthView.text11"));
  showCopperPrice("cost_copperLabel_Copy0", next ? next->needCopper : 0);
  showLuck();
  showStonesPrice();
  if (!next) return stoneCell_.clear();
  stoneCell_.showNeed(next->stoneId, next->stoneNum);
  set("level", "+", goodsInfo_->strengthLevel);
  set("nextLevel", "+", next->strengthLevel);
  set("score", static_cast<int64_t>(goodsInfo_->score));
  set("nextScore", scoreAfterStrength(*goodsInfo_));
}

// Shows the price of the stones that are missing for the next attempt.
void EquipStrengthView::showStonesPrice() {
  auto* next = cost();
  int64_t missing = next ? next->stoneNum - models::goodsInfoList->getGoodsCount(next->stoneId) : 0;
  auto* offer = missing > 0 ? allTemplates::shopTemplateList->getForgeShopItems(next->stoneId).gold : nullptr;
  set("stonesPrice", offer ? texts("EquipStrengthView.eachTry", purse::anyGoldText(offer->price * missing)) : "");
}

void EquipStrengthView::showLuck() {
  auto* next = cost();
  bool gathers = next && next->totalCount > 0;
  shownLuck_ = gathers ? goodsInfo_->strengthTimes : 0;
  percent("expBar", gathers ? percentOf(shownLuck_, next->totalCount) : next ? 100 : 0);
  set("txtPb", gathers ? filled("%s/%s", shownLuck_, next->totalCount) : "");
}

void EquipStrengthView::checkItem(bool first) {
  int best = -1;
  std::pair<bool, int> bestRank{false, -1};  // {shows an arrow, luck}, compared in this order
  bool selectionHasArrow = false;
  for (int place : FORGE_PLACES) {
    auto goods = models::goodsInfoList->getGoodsByPlace(place);
    bool open = goods && goods->strengthLevel < allTemplates::strengthCostTemplateList->maxLevel();
    bool arrow = open && hasStonesFor(goods->strengthLevel);
    equipView_.setCellUpIcon(place, arrow);
    selectionHasArrow |= arrow && goods == goodsInfo_;
    if (!open || std::pair{arrow, goods->strengthTimes} <= bestRank) continue;
    best = place;
    bestRank = {arrow, goods->strengthTimes};
  }
  if (first || (bestRank.first && !selectionHasArrow && !run_.running())) equipView_.selectAEquip(best);
}

void EquipStrengthView::checkLater(int delay) {
  checkCount_ = delay;
  ticks().addTick(&EquipStrengthView::checkTick, this);
}

void EquipStrengthView::checkTick() {
  if (--checkCount_ > 0) return;
  ticks().removeTick(&EquipStrengthView::checkTick, this);
  checkItem(false);
}

void EquipStrengthView::toggleRun() {
  if (run_.running()) run_.stop();
  else if (sendCondition()) run_.start();
}

bool EquipStrengthView::buysStones() { return at<Widget>("autoBuyCheckbox").selected(); }

bool EquipStrengthView::sendCondition() {
  auto* next = cost();
  if (!next) return refuse(goodsInfo_ ? "EquipStrengthView.top" : "EquipStrengthView.text11");
  int64_t shortage = next->stoneNum - models::goodsInfoList->getGoodsCount(next->stoneId);
  if (shortage > 0) {
    if (!buysStones() || goodsInfo_->strengthLevel >= AUTOMAXLEVEL) return refuse("EquipStrengthView.text12");
    if (!canBuyStones(next->stoneId, static_cast<int>(shortage))) return false;
  }
  return hasCopper(next->needCopper);
}

bool EquipStrengthView::sendTry() {
  if (!sendCondition()) return false;
  auto stones = models::goodsInfoList->getGoodsByTempId(cost()->stoneId);  // looked up each time, because a stack may be used up
  int stonePlace = buysStones() ? GoodsStrengthRequest::BUY_STONES : stones.empty() ? 0 : stones.front()->position;
  FurnaceMessageSender::sendGoodsStrength(goodsInfo_->position, stonePlace);
  return true;
}

void EquipStrengthView::strengthUpdateHandler() {
  run_.stop();
  playEffectOn(at<Widget>("equipCell"), HAMMER_EFFECT, 1);
  celebrate();
  update();
  checkLater(CHECK_AFTER_RISE);
}

void EquipStrengthView::luckUpdateHandler() {
  run_.answered();
  int before = shownLuck_;
  float percentBefore = at<Widget>("expBar").percent();
  showLuck();
  showStonesPrice();
  if (at<Widget>("expBar").percent() > percentBefore) showGain(shownLuck_ - before, "expBar");
  checkLater(CHECK_AFTER_LUCK);
}
