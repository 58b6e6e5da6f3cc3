/*
 * Fills a row of a recharge or spending ranking with a band of ranks, its base rewards, one extra
 * reward and the amount set for that. The constructor does what is independent of the data,
 * setData() the rest; the row type only selects the wording of the note.
 */
#include "ui/kit/shared/rank_cross_recharge_item_view.h"

#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/activities/event_gift_template.h"
#include "data/static/goods/color_type.h"
#include "data/static/hero/career_type.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/shared/rank_medal.h"
#include "ui/kit/text/captions.h"

RankCrossRechargeItemView::RankCrossRechargeItemView(RowType type, Colour ground) : View("crossConsumenGiftItem"), type_(type) {
  at<Widget>("borad").tint(ground);
  setCaptions(*this, {{"content1", "RankCrossRechargeItemView.text1"}, {"content2", "FlowerRankGiftItemView.text2"}});
}

void RankCrossRechargeItemView::setData(const CrossRechargeGiftTemplateInfo& tier, std::optional<int> value) {
  constexpr size_t CELL_COUNT = 3;
  showRank(*this, "rankImg", "rankLabel", tier.minRank, texts("ChaosRankPanel.text10", tier.minRank, tier.maxRank));

  int career = CareerType::getCareer(selfInfo().career);
  Rewards base = Rewards::ofCareer(tier.baseAward, career), extra = Rewards::ofCareer(tier.exAward, career);
  // Taking the smaller number means that resize() only cuts and never adds blank rewards: five
  // become three, two stay two.
  base.resize(std::min(base.size(), CELL_COUNT));
  showRewards(*this, "baseArea", base);
  // Of several extra rewards, only the last gets the cell.
  if (!extra.empty()) showReward(*this, "cell", extra.back());

  set("extendMoney", tier.conditionEx);
  // Jade as soon as the value reaches the condition, equality included; without a value it stays
  // in plain ink.
  at<Widget>("extendMoney").tint(value && tier.conditionEx <= *value ? palette::jade : palette::ink);
  auto* note = type_ == spending ? "RankCrossRechargeItemView.text4" : "RankCrossRechargeItemView.text3";
  showRichText("content3", texts(note, ColorType::ITEMCOLOR2_STR, tier.maxRank), palette::clay);
  set("moneyLabel", value ? std::to_string(*value) : "");
}
