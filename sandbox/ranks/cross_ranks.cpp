#include "sandbox/ranks/cross_ranks.h"

#include "data/static/activities/event_gift_template.h"
#include "protocol/welfare.h"
#include "sandbox/folk/folk.h"

namespace sandbox {

// The ranking runs in a server's first week.
static bool runsFor(World& world, const Hero& hero) { return hero.onTrial() || world.daysSinceOpening(hero) < 7; }

CrossRanks::CrossRanks(World& theWorld) : Topic(theWorld) {
  supply(CrossRank::recharge, [this](Player& player, auto& request) { showRecharges(player, request); });
  on<CrossRankRequest>(MessageType::CROSS_RECHARGE_RANK_INFO, [this](Player& player, auto& request) {
    if (auto answer = answers_.find(request.type); answer != answers_.end()) answer->second(player, request);
    else world.refuse(player);
  });
}

// The strongest of the folk recharge a little every day.
std::vector<CrossRanks::Standing> CrossRanks::standings() {
  constexpr size_t PAYING_FOLK = 12;
  std::vector<Standing> all;
  for (auto [heroId, gold] : today_.read().recharged) all.push_back({heroId, gold});
  for (auto* one : world.folk.near(INT16_MAX, PAYING_FOLK))
    all.push_back({one->id, static_cast<int>((one->id + today_.read().day) * 37 % 50 + 1) * 60});
  std::ranges::stable_sort(all, std::greater(), &Standing::gold);
  return all;
}

void CrossRanks::showRecharges(Player& player, const CrossRankRequest& request) {
  CrossRank reply{.type = CrossRank::recharge, .totalPage = 1};
  for (int rank = 1; auto [heroId, gold] : standings()) {
    if (heroId == player.id) reply.myRank = rank, reply.selfValue = gold;
    if (rank <= request.count) reply.places.push_back({.rank = rank, .value = gold});
    ++rank;
  }
  player.send(MessageType::CROSS_RECHARGE_RANK_INFO, reply);
}

void CrossRanks::payOut() {
  auto tiers = allTemplates::crossRechargeGiftTemplateList->getList(CrossRank::recharge);
  for (int rank = 0; auto [heroId, gold] : standings()) {
    ++rank;
    auto tier = std::ranges::find_if(tiers, [rank](auto* each) { return each->minRank <= rank && rank <= each->maxRank; });
    if (tier == tiers.end() || heroId >= FIRST_OF_THE_FOLK) continue;
    Goods prizes = goodsOf((*tier)->baseAward), extra = gold >= (*tier)->conditionEx ? goodsOf((*tier)->exAward) : Goods{};
    prizes.insert(prizes.end(), extra.begin(), extra.end());
    world.mail(heroId, {"跨服充值榜奖励", "恭喜你在跨服充值榜中获得第" + std::to_string(rank) + "名！", prizes});
  }
}

void CrossRanks::loggedIn(Player& player) {
  ConsumenGiftShow show;
  show.events.push_back({ConsumenGiftShow::crossRecharge, runsFor(world, player.hero), world.midnight() + World::DAY});
  player.send(MessageType::CONSUMENGIFTSHOW, show);
}

void CrossRanks::did(Player& player, const Deed& deed) {
  if (deed.kind != Deed::recharged || !runsFor(world, player.hero)) return;
  everySecond();
  int& gold = today_->recharged[player.id];
  gold = static_cast<int>(std::min<int64_t>(INT32_MAX, gold + deed.count));
}

void CrossRanks::everySecond() {
  if (today_.read().day == world.today()) return;
  if (!today_.read().recharged.empty()) payOut();
  *today_ = {.day = world.today()};
}

template class Listed<CrossRanks>;

}  // namespace sandbox
