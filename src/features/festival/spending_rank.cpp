#include "features/festival/spending_rank.h"

#include "core/events/rank.h"
#include "core/texts.h"
#include "data/model/rank/cross_recharge_rank_info.h"
#include "data/model/system_date_info.h"
#include "data/static/activities/event_gift_template.h"
#include "protocol/cross_rank.h"
#include "ui/kit/controls/list_rows.h"
#include "ui/kit/shared/rank_cross_recharge_item_view.h"

static auto spendingBands() { return allTemplates::crossRechargeGiftTemplateList->getList(CrossRank::spending); }

static Ref<Widget> buildBand(int64_t place) {
  constexpr Colour FESTIVE = Colour::hex(0xFFE8E0);
  auto& band = *spendingBands()[static_cast<size_t>(place)];
  auto& values = models::crossRechargeRankInfo->consumeRankList;
  auto row = make<RankCrossRechargeItemView>(RankCrossRechargeItemView::spending, FESTIVE);
  row->setData(band, values.contains(band.maxRank) ? std::optional(values.at(band.maxRank)) : std::nullopt);
  return row;
}

DoubleElevenFive::DoubleElevenFive() : View("DoubleElevenFive"), bands_(at<ListView>("bandList"), buildBand) {
  models::crossRechargeRankInfo->addEventListener(GlobalEventType::consumRank_infoUpdate, &DoubleElevenFive::initView, this);
  showDaily([this] {
    left_.startShown(CrossRank::CLOSES_AT - models::systemDateInfo->getZeroPassTime());
    if (onScene()) ask();
  });
}

// Requests the ranking whenever the page appears, because the player may have spent gold while another tab was shown.
void DoubleElevenFive::shown(bool onScene) {
  if (onScene) ask();
}

void DoubleElevenFive::ask() { SceneMessageSender::sendGetRankInfo(CrossRank::spending, 1, CrossRechargeGiftTemplateList::COUNT); }

void DoubleElevenFive::initView() {
  set("rankLabel", texts("DoubleElevenFive.text1", models::crossRechargeRankInfo->MyRank));
  set("valueLabel", texts("DoubleElevenFive.text2", models::crossRechargeRankInfo->selfValue));
  bands_.show({});
  bands_.show(firstIndexes(spendingBands().size()));
}
