/*
 * Lists the gift tiers with the progress and claim button of each, and rebuilds the whole list
 * when the gifts or the recharge total change. An item reads its tier from models::rechargeGifts
 * once, in its constructor, so it is replaced rather than updated. Claims are only requested here.
 * The new state arrives through playerInfo_firstReward, which redraws the list or closes the
 * pop-up.
 */
#include "features/recharge/add_up_recharge_panel.h"

#include <algorithm>

#include "core/events/player.h"
#include "core/events/recharge.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/welfare/recharge_gifts.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/welfare/first_template.h"
#include "engine/base/find.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/prices/stock_label.h"
#include "ui/kit/rewards/claim.h"
#include "ui/kit/text/captions.h"

namespace {

constexpr int LOWEST_TIER = 2, MIDDLE_TIER = 3, HIGHEST_TIER = 4;  // types of the tiers
constexpr int CELLS_PER_TIER = 6;

class AddUpRechargeItem : public View {
 public:
  explicit AddUpRechargeItem(int type) : View("addUpItem") {
    setCaptions(*this, {{"accept_btn", Word::claim},
                        {"getAwardLabel", "AddUpRechargeItem.text1"},
                        {"wishLabel", "AddUpRechargeItem.text2"},
                        {"Label_397201", "AddUpRechargeItem.text3"}});
    onTap("accept_btn", [type] { CommonMessageAdder::senderFirstReward(type); }, Click::Silent);
    auto& listed = models::rechargeGifts->addUpInfoList;
    auto* gift = findIn(listed, type);
    // There are two ways to end up without a row: the server did not send this tier, or the table
    // has no entry for it. Both hide the gift area, and setData() runs only when gift and row both
    // exist.
    auto* row = gift ? RechargeGifts::rowOf(*gift) : nullptr;
    show("gift", row);
    if (row) setData(*gift, *row);

    // The server sends only the current tiers. The labels tell whether a missing tier is over or still to come.
    bool hasLowest = listed.contains(LOWEST_TIER), hasHighest = listed.contains(HIGHEST_TIER);
    // The lowest tier can only be over and the highest only to come, so just the middle one
    // depends on its neighbours. If only tier 4 is listed, tier 3 is over; if only tier 2 is
    // listed, tier 3 is still to come. With both or neither listed, tier 3 gets no label.
    bool isOver = type == LOWEST_TIER || (type == MIDDLE_TIER && hasHighest && !hasLowest);
    bool isToCome = type == HIGHEST_TIER || (type == MIDDLE_TIER && hasLowest && !hasHighest);
    show("getAwardLabel", !gift && isOver);
    show("wishLabel", !gift && isToCome);
  }

 private:
  void setData(const RechargeGift& gift, const FirstTemplateInfo& row) {
    int64_t progress = RechargeGifts::progressOf(gift);
    set("amountLabel", texts("AddUpRechargeItem.text4", row.amount));
    showStock(*this, "count_label", progress, row.amount, palette::jade);
    showClaim(*this, "accept_btn", "hasgot_icon", claimState(progress >= row.amount, gift.state == RechargeGift::CLAIMED));
    auto rewards = Rewards::ofCareer(row.item_list, selfInfo().career);
    for (auto& reward : rewards) {
      auto* goods = allTemplates::goodsTemplateList->getTemplate(reward.templateId);
      // For experience goods the cell shows the experience instead of the number of items: 3 items
      // with a usedAmount() of 1000 become 3000. Only the local list of rewards is changed.
      if (goods && goods->categoryId == CategoryType::expType) reward.count *= goods->usedAmount();
    }
    fillCells(*this, "item_bg", CELLS_PER_TIER, rewards);
  }
};

}  // namespace

AddUpRechargePanel::AddUpRechargePanel() : PopUp("addUpRechargePanel") {
  set("titleLabel", texts("AddUpRechargePanel.text1"));
  onTap("rechargeBtn", [this] { claimAll(); });
  models::rechargeGifts->addEventListener(GlobalEventType::playerInfo_firstReward, &AddUpRechargePanel::openInfoUpdateHandler, this);
  selfInfo().moneyInfo.addEventListener(GlobalEventType::playerRechargeInfo_update, &AddUpRechargePanel::initData, this);
  initData();
}

void AddUpRechargePanel::openInfoUpdateHandler() {
  auto isClaimed = [](auto& tier) { return tier.second.state == RechargeGift::CLAIMED; };
  // all_of is also true for an empty list, so the pop-up closes when no tiers are listed at all.
  if (std::ranges::all_of(models::rechargeGifts->addUpInfoList, isClaimed)) dispose();
  else initData();
}

void AddUpRechargePanel::initData() {
  fillList<AddUpRechargeItem>("list_panel", std::array{LOWEST_TIER, MIDDLE_TIER, HIGHEST_TIER});
  bool canClaim = !models::rechargeGifts->claimableTiers().empty();
  set("rechargeBtn", texts(canClaim ? Word::claimable : "AddUpRechargePanel.text2"));
  showClaim(*this, "rechargeBtn", "", canClaim ? Claim::ready : Claim::leads);
}

void AddUpRechargePanel::claimAll() {
  auto tiers = models::rechargeGifts->claimableTiers();
  // Without a claimable tier the button leads to the recharge window, and the loop below has
  // nothing to do. Otherwise one request is sent for each tier.
  if (tiers.empty()) openRecharge();
  for (int type : tiers) CommonMessageAdder::senderFirstReward(type);
}
