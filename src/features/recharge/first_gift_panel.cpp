/*
 * Shows the first purchase gift and a button that either claims it or leads to the recharge
 * window. Changes to the gift or the player's money lead to update(), which refreshes the button
 * each time but draws the gift only once. Once the gift is reported as claimed, the pop-up closes
 * itself.
 */
#include "features/recharge/first_gift_panel.h"

#include "core/events/player.h"
#include "core/events/recharge.h"
#include "core/paths.h"
#include "core/words.h"
#include "data/model/goods/goods_info.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/welfare/recharge_gifts.h"
#include "data/static/welfare/first_template.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/rewards/claim.h"
#include "ui/kit/rewards/showcase.h"
#include "ui/kit/text/captions.h"

namespace {

constexpr int FIRST_GIFT_CELLS = 4;
// The kinds 1 to 4 between weapon and lastCompanion are companions. The range checks in
// showMainReward() rely on this order.
enum { weapon = 0, lastCompanion = 4, treasureChest = 5 };

// The scores are not added up: the last reward with a positive score wins, so scores of 100, 250
// and 0 give 250. Strength, stage and position are set before resetScore() is called on the
// temporary piece. Without any positive score the result is 0.
int64_t lastEquipmentCombatPower(const Rewards& rewards) {
  double power = 0;
  for (auto& reward : rewards) {
    auto piece = make<GoodsInfo>(reward.templateId);
    piece->strengthLevel = reward.strengthLevel;
    piece->stage = reward.stage;
    piece->position = GoodsInfoList::BAG;
    piece->resetScore();
    if (piece->score > 0) power = piece->score;
  }
  return static_cast<int64_t>(power);
}

std::string mainRewardPicture(int64_t kind) {
  if (kind == weapon) return firstPurchaseWeapon();
  if (kind == treasureChest) return paths::getUISource("outPic/vipAward5.png");
  return paths::getUISource(formatText("outPic/ui_first_equip%s.png", kind));
}

}  // namespace

FirstGiftPanel::FirstGiftPanel() : PopUp("FirstGiftPanel") {
  setCaptions(*this, {{"titleLabel", "FirstGiftPanel.text1"}});
  showArt("girlBg", "outPic/first_gift_Bg.png");
  showArt("getDescription", "outPic/first_gift_descript.png");
  showRays(at<Widget>("effect"));
  onTap("rechargeBtn", [this] { claimOrRecharge(); });
  closeOnMapChange();
  models::rechargeGifts->addEventListener(GlobalEventType::playerInfo_firstReward, &FirstGiftPanel::firstRewardUpdateHandler, this);
  selfInfo().moneyInfo.addEventListener(GlobalEventType::playerInfo_money, &FirstGiftPanel::update, this);
  update();
}

void FirstGiftPanel::firstRewardUpdateHandler() {
  if (models::rechargeGifts->firstItem.state == RechargeGift::CLAIMED) dispose();
  else update();
}

void FirstGiftPanel::update() {
  auto& gift = models::rechargeGifts->firstItem;
  bool canClaim = RechargeGifts::canAccept(gift);
  set("rechargeBtn", texts(canClaim ? Word::claim : "AddUpRechargePanel.text2"));
  showClaim(*this, "rechargeBtn", "", canClaim ? Claim::ready : Claim::leads);
  auto* row = RechargeGifts::rowOf(gift);
  // If the table row is missing, the flag stays false, so a later event can still draw the gift.
  if (!row || isGiftShown_) return;
  isGiftShown_ = true;
  showGift(*row);
}

void FirstGiftPanel::showGift(const FirstTemplateInfo& gift) {
  // The name field holds two numbers, the kind and the stage of the main reward: "2,5" means
  // companion 2 at stage 5.
  auto mainReward = splitStringToInt(gift.name, ",");
  showMainReward(numberAt(mainReward, 0), numberAt(mainReward, 1));
  auto rewards = Rewards::ofCareer(gift.item_list, selfInfo().career);
  // The list is cut before the combat power is computed below, so the power comes only from
  // rewards that have a cell.
  if (rewards.size() > FIRST_GIFT_CELLS) rewards.resize(FIRST_GIFT_CELLS);
  fillCells(*this, "reward", FIRST_GIFT_CELLS, rewards);
  set("amountLabel", texts("FirstGiftPanel.text2", gift.amount));
  show("Container", numberAt(mainReward, 0) != treasureChest);
  set("fight_label_Copy0", "+", lastEquipmentCombatPower(rewards));
}

void FirstGiftPanel::showMainReward(int64_t kind, int64_t stage) {
  if (kind < weapon || kind > treasureChest) return;
  put<BobbingPicture>("equipmentIMG", mainRewardPicture(kind), 40.f, 1.f);
  showArt("equipName", formatText("outPic/ui_give%s.png", kind == treasureChest ? 7 : kind));
  std::string name = texts(formatText("FirstGiftPanel.showpiece%s", kind));
  // Stages count from 1 and form groups of three. Stage 5 gives the numbers 1 and 2, since 4 / 3 =
  // 1 and 4 % 3 + 1 = 2; stage 3 gives 0 and 3.
  bool isCompanion = kind > weapon && kind <= lastCompanion;
  set("equipNameLabel", name, isCompanion ? texts("FirstGiftPanel.text3", (stage - 1) / 3, (stage - 1) % 3 + 1) : "");
}

void FirstGiftPanel::claimOrRecharge() {
  // After a claim the pop-up stays open until firstRewardUpdateHandler() sees the claimed state.
  if (RechargeGifts::canAccept(models::rechargeGifts->firstItem)) return CommonMessageAdder::senderFirstReward(RechargeGift::FIRST_TIER);
  dispose();
  openRecharge();
}
