/*
 * Lists the prize tiers with the gold value needed in each, next to the player's own rank and gold
 * bought today. The rows come from the static tier table, and their values from the shared ranking
 * model. A request goes out from the daily callback and after a change in the player's purchases.
 * The reply raises a model event, and showRanking() then refills the rows in place.
 */
#include "features/leaderboards/rank_cross_recharge_panel.h"

#include "core/events/leaderboards.h"
#include "core/events/player.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/rank/cross_recharge_rank_info.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/activities/event_gift_template.h"
#include "engine/base/find.h"
#include "protocol/cross_rank.h"
#include "ui/kit/controls/list_rows.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/rankings/rank_cross_recharge_item_view.h"
#include "ui/kit/text/captions.h"

namespace {

using GiftTable = CrossRechargeGiftTemplateList;

auto rechargeTiers() { return allTemplates::crossRechargeGiftTemplateList->getList(CrossRank::recharge); }

// The value shown is the one held by the last rank of the tier, found by maxRank. A tier whose
// last rank has no entry in the list gets nullopt.
void fillTierRow(RankCrossRechargeItemView& row, int64_t index) {
  auto& tier = *rechargeTiers()[index];
  auto* value = findIn(models::crossRechargeRankInfo->rechargeValueList, tier.maxRank);
  row.setData(tier, value ? std::optional(*value) : std::nullopt);
}

}  // namespace

// Starting from the present total makes today's amount read 0 until the first ranking arrives.
RankCrossRechargePanel::RankCrossRechargePanel()
    : BasePanel("crossConsumenGiftPanel"),
      goldBoughtBeforeToday_(selfInfo().moneyInfo.chargeValue),
      rows_(at<ListView>("itemView"), [this](int64_t index) { return makeRow(index); }),
      timeLeft_(at<Label>("timelabel"), &models::consumenGiftInfo->crossRechargeEndTime, DayCountDown::RED_SECONDS,
                CrossRank::CLOSING_TIME_SECONDS) {
  setCaptions(*this, {{"content", "RankCrossRechargePanel.text1"},
                      {"content1", "RankCrossRechargePanel.text2"},
                      {"content2", "RankCrossRechargePanel.text3"},
                      {"content3", "RankCrossRechargePanel.text4"},
                      {"content4", "RankCrossRechargePanel.text5"}});
  showArt("beautyImg", "outPic/cross_recharge_beautyBg2.png");
  onTap("rechargeBtn", openRecharge);
  // Must come before rows_.show(), because rows built from the old list would show the values of
  // an earlier ranking.
  models::crossRechargeRankInfo->rechargeValueList.clear();
  models::crossRechargeRankInfo->addEventListener(GlobalEventType::crossRecharge_infoUpdate, &RankCrossRechargePanel::showRanking, this);
  selfInfo().moneyInfo.addEventListener(GlobalEventType::playerRechargeInfo_update, &RankCrossRechargePanel::requestRanking, this);
  showOwnRank(0);
  showDaily([this] { requestRanking(); });
  rows_.show(allIndexes(rechargeTiers().size()));
}

void RankCrossRechargePanel::requestRanking() {
  showOwnValue();
  SceneMessageSender::sendGetRankInfo(CrossRank::recharge, 1, GiftTable::COUNT);
}

Ref<Widget> RankCrossRechargePanel::makeRow(int64_t index) const {
  auto row = make<RankCrossRechargeItemView>();
  fillTierRow(*row, index);
  return row;
}

// The total from before today is the lifetime total less today's amount from the server: 1500 -
// 200 = 1300. If the player then buys 100 more, showOwnValue() gives 1600 - 1300 = 300 without
// waiting for the next reply.
void RankCrossRechargePanel::showRanking() {
  goldBoughtBeforeToday_ = int64_t{selfInfo().moneyInfo.chargeValue} - models::crossRechargeRankInfo->selfValue;
  showOwnRank(models::crossRechargeRankInfo->MyRank);
  showOwnValue();
  // A row that find() does not return is skipped. It needs no refill, since makeRow() reads the
  // same list when it builds the row.
  for (int64_t index : rows_.ids())
    if (auto* row = rows_.find<RankCrossRechargeItemView>(index)) fillTierRow(*row, index);
}

// A rank outside 1 to MAX_RANK, including the 0 passed before the first reply, is shown as
// MAX_RANK with a plus sign.
void RankCrossRechargePanel::showOwnRank(int rank) {
  bool isListed = rank >= 1 && rank <= GiftTable::MAX_RANK;
  set("ownPlace/rankLabel", isListed ? std::to_string(rank) : formatText("%s+", GiftTable::MAX_RANK));
}

void RankCrossRechargePanel::showOwnValue() { set("rechangeLabel", selfInfo().moneyInfo.chargeValue - goldBoughtBeforeToday_); }
