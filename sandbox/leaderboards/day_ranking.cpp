/*
 * Ranks heroes by what they collected in a day, together with bots, and mails prizes when the day
 * closes. add() writes to `runningDay_`, and closeDay() moves that into `closedDay_`. Bot values
 * are mixed in by standings() for pages and prizes alike, so both use the same ranking rules.
 */
#include "sandbox/leaderboards/day_ranking.h"

#include "data/static/activities/event_gift_template.h"
#include "engine/base/text.h"
#include "sandbox/bots/bots.h"
#include "sandbox/friends/friends.h"
#include "sandbox/leaderboards/pages.h"
#include "sandbox/within_range.h"

namespace sandbox {

// Takes the day by value, because the bots are added to the copy and must not reach the saved
// values.
std::vector<std::pair<int64_t, int>> DayRanking::standings(Day day) {
  // The value is computed from the bot, the ranking and the day, so it stays the same all day.
  // With 50 steps of 60, a sum of 1001 gives 1001 * 37 % 50 = 37, then 38 * 60 = 2280.
  for (auto* bot : world_.bots.nearLevel(INT16_MAX, options_.botCount))
    day.values[bot->id] += (static_cast<int>((bot->id + options_.type + day.day) * 37 % options_.maxBotSteps) + 1) * options_.valuePerStep;
  std::vector<std::pair<int64_t, int>> ranking(day.values.begin(), day.values.end());
  // Equal values keep the order of the map, so the lower id ranks first.
  std::ranges::stable_sort(ranking, std::greater(), &std::pair<int64_t, int>::second);
  return ranking;
}

void DayRanking::sendPage(Player& player, const CrossRankRequest& request) {
  if (request.count <= 0) return world_.refuseSilently(player);
  CrossRank reply{.type = options_.type};
  // After closing time `runningDay_` already collects for the next day, so the page must come from
  // `closedDay_`.
  bool isClosed = world_.secondOfDay() >= CrossRank::CLOSING_TIME_SECONDS;
  auto ranking = standings((isClosed ? closedDay_ : runningDay_).read());
  for (auto [rank, entry] : numbered(ranking)) {
    auto [heroId, value] = entry;
    // Serves as the page of the current entry and, after the loop, as the number of pages. The
    // loop therefore has to run through all entries.
    reply.totalPage = pageOf(rank, request.count);
    if (heroId == player.id) {
      reply.myRank = rank;
      reply.selfValue = value;
    }
    if (reply.totalPage != request.page) continue;
    auto& hero = *world_.hero(heroId);
    // Friends are listed with the player's own server, because the client can send presents only to heroes of that server.
    int server = world_.feature<Friends>().areFriends(player.id, heroId) ? player.hero.server : hero.server;
    reply.entries.push_back({.rank = rank,
                             .value = value,
                             .userId = heroId,
                             .vipLevel = hero.vipLevel(),
                             .name = hero.name,
                             .serverId = server,
                             .fight = world_.powers(hero).combat()});
  }
  player.send(MessageType::CROSS_RECHARGE_RANK_INFO, reply);
}

void DayRanking::mailPrizes() {
  auto tiers = allTemplates::crossRechargeGiftTemplateList->getList(options_.type);
  auto ranking = standings(runningDay_.read());
  for (auto [rank, entry] : numbered(ranking)) {
    auto [heroId, value] = entry;
    auto tier = std::ranges::find_if(tiers, [rank](auto* each) { return each->minRank <= rank && rank <= each->maxRank; });
    // Bots keep their ranks but get no letter, so their prizes do not pass to the heroes below
    // them.
    if (tier == tiers.end() || heroId >= FIRST_BOT_ID) continue;
    auto& hero = *world_.hero(heroId);
    Goods prizes = goodsFor(hero, (*tier)->baseAward);
    if (value >= (*tier)->conditionEx) append(prizes, goodsFor(hero, (*tier)->exAward));
    world_.mail(heroId, {options_.title + "奖励", formatText("恭喜你在%s中获得第%s名！", options_.title, rank), prizes, true});
  }
}

void DayRanking::add(int64_t heroId, int64_t value) {
  closeDay();
  addWithinRange(runningDay_->values[heroId], value);
}

void DayRanking::closeDay() {
  // Shifts the clock so that the day number rises at closing time instead of midnight. Closing at
  // 23:50 adds 600 seconds, so 23:50 on day 5 already counts as day 6.
  int day = World::dayOf(world_.now() + World::SECONDS_PER_DAY - CrossRank::CLOSING_TIME_SECONDS);
  if (runningDay_.read().day == day) return;
  // Prizes must be mailed before the exchange below, because mailPrizes() reads `runningDay_`.
  if (!runningDay_.read().values.empty()) mailPrizes();
  *closedDay_ = std::exchange(*runningDay_, {.day = day});
}

}  // namespace sandbox
