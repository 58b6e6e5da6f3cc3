/*
 * Sums up the gold that heroes buy in a day, ranks it together with computed sums for some of the
 * folk, and mails prizes when the day closes. Closing pays out from today_, moves it to closed_
 * and starts an empty day. show() reads closed_ from the closing time until midnight, and today_
 * otherwise.
 */
#include "sandbox/ranks/gold_ranking.h"

#include "data/static/activities/event_gift_template.h"
#include "sandbox/folk/folk.h"

namespace sandbox {

std::vector<GoldRanking::Standing> GoldRanking::standings(const Day& day) {
  constexpr size_t PAYING_FOLK = 12;
  std::vector<Standing> all;
  for (auto [heroId, gold] : day.gold) all.push_back({heroId, gold});
  // The sums depend only on id, day and type, so they stay the same all day. They are multiples of
  // 60 up to 3000: if id + day * type is 10, 370 % 50 + 1 = 21 gives 1260.
  for (auto* one : world_.folk.near(INT16_MAX, PAYING_FOLK))
    all.push_back({one->id, static_cast<int>((one->id + day.day * kind_.type) * 37 % 50 + 1) * 60});
  std::ranges::stable_sort(all, std::greater(), &Standing::gold);
  return all;
}

void GoldRanking::show(Player& player, const CrossRankRequest& request) {
  CrossRank reply{.type = kind_.type, .totalPage = 1};
  bool closed = world_.seconds() >= world_.midnight() + CrossRank::CLOSES_AT;
  for (int rank = 1; auto [heroId, gold] : standings((closed ? closed_ : today_).read())) {
    if (heroId == player.id) reply.myRank = rank, reply.selfValue = gold;
    if (rank <= request.count) reply.places.push_back({.rank = rank, .value = gold});
    ++rank;
  }
  player.send(MessageType::CROSS_RECHARGE_RANK_INFO, reply);
}

void GoldRanking::payOut() {
  auto tiers = allTemplates::crossRechargeGiftTemplateList->getList(kind_.type);
  for (int rank = 0; auto [heroId, gold] : standings(today_.read())) {
    ++rank;
    auto tier = std::ranges::find_if(tiers, [rank](auto* each) { return each->minRank <= rank && rank <= each->maxRank; });
    // The folk take up ranks but get no letter.
    if (tier == tiers.end() || heroId >= FIRST_OF_THE_FOLK) continue;
    Goods prizes = goodsOf((*tier)->baseAward), extra = gold >= (*tier)->conditionEx ? goodsOf((*tier)->exAward) : Goods{};
    prizes.insert(prizes.end(), extra.begin(), extra.end());
    world_.mail(heroId, {kind_.title + "奖励", "恭喜你在" + kind_.title + "中获得第" + std::to_string(rank) + "名！", prizes, true});
  }
}

void GoldRanking::add(int64_t heroId, int64_t gold) {
  // Closes a finished day first, so that this gold counts for the new one.
  closeDay();
  int& sum = today_->gold[heroId];
  sum = static_cast<int>(std::min<int64_t>(INT32_MAX, sum + gold));
}

void GoldRanking::closeDay() {
  // The number changes at closing time, not at midnight: with closing at 23:50, 23:49 still gives
  // today and 23:50 tomorrow.
  int day = World::dayOf(world_.seconds() + World::DAY - CrossRank::CLOSES_AT);
  if (today_.read().day == day) return;
  // Must precede the exchange, because payOut() reads today_.
  if (!today_.read().gold.empty()) payOut();
  *closed_ = std::exchange(*today_, {.day = day});
}

}  // namespace sandbox
