/*
 * Shows the day's ranking by gold spent, with the player's own rank and amount above a list of
 * prize bands. Requests go out when the page appears and at the daily refresh while it is on the
 * scene. The answer reaches the page through the model's event, upon which initView rebuilds the
 * labels and rows from the model.
 */
#include "features/festival/spending_rank.h"

#include "core/events/leaderboards.h"
#include "core/texts.h"
#include "data/model/rank/cross_recharge_rank_info.h"
#include "data/model/system_date_info.h"
#include "data/static/activities/event_gift_template.h"
#include "engine/base/find.h"
#include "protocol/cross_rank.h"
#include "ui/kit/controls/list_rows.h"
#include "ui/kit/rankings/rank_cross_recharge_item_view.h"

static auto prizeTiers() { return allTemplates::crossRechargeGiftTemplateList->getList(CrossRank::spending); }

static Ref<Widget> makePrizeRow(int64_t index) {
  constexpr Colour FESTIVE = Colour::hex(0xFFE8E0);
  auto& band = *prizeTiers()[index];
  // The row shows the amount that stands at the last rank of its band, which is what a player has
  // to beat to enter it. For a band of ranks 4 to 10 this is rank 10. If the ranking holds no
  // entry there, the row gets nullopt.
  auto* value = findIn(models::crossRechargeRankInfo->consumeRankList, band.maxRank);
  auto row = make<RankCrossRechargeItemView>(RankCrossRechargeItemView::spending, FESTIVE);
  row->setData(band, value ? std::optional(*value) : std::nullopt);
  return row;
}

DoubleElevenFive::DoubleElevenFive() : View("DoubleElevenFive"), prizeRows_(at<ListView>("bandList"), makePrizeRow) {
  models::crossRechargeRankInfo->addEventListener(GlobalEventType::consumRank_infoUpdate, &DoubleElevenFive::initView, this);
  showDaily([this] {
    timeLeft_.showAndStart(CrossRank::CLOSING_TIME_SECONDS - models::systemDateInfo->getZeroPassTime());
    // A hidden page skips the request, since onSceneChange makes it when the page appears.
    if (onScene()) requestRanking();
  });
}

// Requests the ranking whenever the page appears, because the player may have spent gold while another tab was shown.
void DoubleElevenFive::onSceneChange(bool onScene) {
  if (onScene) requestRanking();
}

void DoubleElevenFive::requestRanking() {
  SceneMessageSender::sendGetRankInfo(CrossRank::spending, 1, CrossRechargeGiftTemplateList::COUNT);
}

void DoubleElevenFive::initView() {
  set("rankLabel", texts("DoubleElevenFive.text1", models::crossRechargeRankInfo->MyRank));
  set("valueLabel", texts("DoubleElevenFive.text2", models::crossRechargeRankInfo->selfValue));
  // The ids are table indexes and stay the same between updates. Emptying the list first makes
  // makePrizeRow run again, so that the rows take the new amounts.
  prizeRows_.show({});
  prizeRows_.show(allIndexes(prizeTiers().size()));
}
