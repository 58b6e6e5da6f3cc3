/*
 * Fills one row of a ranking with the rewards of a tier, for the career of the player, and the
 * amount its extra reward requires. The row type only selects the wording of the note.
 */
#include "ui/kit/rankings/rank_cross_recharge_item_view.h"

#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/activities/event_gift_template.h"
#include "data/static/goods/color_type.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/rankings/rank_medal.h"
#include "ui/kit/text/captions.h"

RankCrossRechargeItemView::RankCrossRechargeItemView(RowType type, Colour ground) : View("crossConsumenGiftItem"), type_(type) {
  showColour("borad", ground);
  setCaptions(*this, {{"content1", "RankCrossRechargeItemView.text1"}, {"content2", Word::extraReward}});
}

void RankCrossRechargeItemView::setData(const CrossRechargeGiftTemplateInfo& tier, std::optional<int> value) {
  constexpr size_t CELL_COUNT = 3;
  // The medal follows the first rank of the tier: 4 to 10 reads "4~10", but a tier that starts at
  // 1 shows the first medal and no range.
  showRank(*this, "rankImg", "rankLabel", tier.minRank, formatText("%s~%s", tier.minRank, tier.maxRank));

  Rewards base = Rewards::ofCareer(tier.baseAward, selfInfo().career);
  Rewards extra = Rewards::ofCareer(tier.exAward, selfInfo().career);
  // Taking the smaller number shortens a long list without padding a short one with empty rewards.
  base.resize(std::min(base.size(), CELL_COUNT));
  showRewards(*this, "baseArea", base);
  // There is one cell for extra rewards, and it takes the last of them.
  if (!extra.empty()) showReward(*this, "cell", extra.back());

  set("extendMoney", tier.conditionEx);
  // An unknown value counts as not reached. Equality is enough: a condition of 500 turns jade at
  // 500.
  bool isExtraReached = value && tier.conditionEx <= *value;
  showColour("extendMoney", isExtraReached ? palette::jade : palette::ink);
  auto* note = type_ == spending ? "RankCrossRechargeItemView.text4" : "RankCrossRechargeItemView.text3";
  showRichText("content3", texts(note, ColorType::ITEMCOLOR2_STR, tier.maxRank), palette::clay);
  set("moneyLabel", value ? std::to_string(*value) : "");
}
