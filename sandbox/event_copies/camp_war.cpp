// The war of three camps: kills score points, kill streaks score more, and the camp with the most points wins.
#include <array>

#include "data/static/copies/copy_template.h"
#include "protocol/daily.h"
#include "protocol/event_copies.h"
#include "protocol/fight.h"
#include "protocol/notices.h"
#include "sandbox/bots/bots.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/dungeon_bots.h"
#include "sandbox/copies/timed_copy.h"
#include "sandbox/map/sight.h"
#include "sandbox/team/teams.h"

namespace sandbox {
namespace {

// Each run has one map of soldiers, players and bots alike, and the scores, streaks, ranking and
// winner all come from it. onEntering() and onBegin() add entries, onFighterDied() changes them,
// and the standings are computed anew whenever they are needed. Camps are numbered from 1, so
// arrays are indexed with camp - 1.
class CampWar : public TimedCopy {
 public:
  explicit CampWar(World& theWorld) : TimedCopy(theWorld, CopyId::YUANGU, {ActivityIconList::YUANGU, ActivityIconList::YUANGU2}) {
    on(MessageType::CAMPWAR_INFO, &CampWar::sendCamps);
    on(MessageType::CAMPWAR_RANK, &CampWar::sendRanking);
  }

 private:
  static constexpr int CAMP_COUNT = 3, BOT_COUNT = 5, POINTS_PER_KILL = 10, POINTS_PER_EARLIER_KILL = 2, HONOUR_REWARD = 100;

  static constexpr int FIRST_TITLE_ID = 11511, STREAKS_FOR_TITLES[] = {1, 5, 10}, MIN_ANNOUNCED_STREAK = 10;
  static constexpr int TITLE_HELP_TEXT_ID = 11511;

  // Equally far from one another, so that no camp lies between the other two.
  static constexpr MapPoint CAMP_PLACES[CAMP_COUNT] = {{560, 960}, {1360, 960}, {960, 270}};
  // The rank in `info` is filled in only in the copies that ranking() returns.
  struct Soldier {
    YuanGuRankPlayerInfo info;
    int killStreak = 0;
  };
  using Soldiers = std::map<int64_t, Soldier>;

  static Soldiers& soldiers(Run& run) { return dataOf<Soldiers>(run); }

  static int weakestCamp(Run& run) {  // also counts players who are still loading the map
    std::array<int64_t, CAMP_COUNT> strengths{};
    for (auto& [id, soldier] : soldiers(run))
      if (run.zone.players.contains(id) || contains(run.members, id)) strengths[soldier.info.camp - 1] += soldier.info.fight;
    // Strengths of 500, 300 and 300 give camp 2, because min_element returns the first of equal
    // values.
    return static_cast<int>(std::ranges::min_element(strengths) - strengths.begin()) + 1;
  }

  // The first mate found in the map decides, even one who has left the war. Without such a mate,
  // the player joins the weakest camp.
  int campFor(Run& run, const Player& player) {  // members of a team are in the same camp
    if (auto* team = world.feature<Teams>().findTeam(player.id))
      for (int64_t mate : team->members)
        if (auto* soldier = findIn(soldiers(run), mate)) return soldier->info.camp;
    return weakestCamp(run);
  }

  // `camp` is only a proposal: try_emplace leaves an existing entry alone, so players who come
  // back keep their camp, score and streak. Callers must use the returned camp.
  int enlist(Run& run, const Player& player, int camp) {
    YuanGuRankPlayerInfo info{.camp = camp,
                              .userId = player.id,
                              .nick = player.hero.name,
                              .level = player.level,
                              .fight = world.sight.figure(player.hero).combat};
    return soldiers(run).try_emplace(player.id, Soldier{info}).first->second.info.camp;
  }

  void onEntering(Run& run, Player& player) override {
    TimedCopy::onEntering(run, player);
    // arrivalPlace() and isInWinningCamp() rely on this side, which has to match the camp in the
    // map.
    player.side = enlist(run, player, campFor(run, player));
  }
  MapPoint arrivalPlace(Run&, const Player& player) override { return CAMP_PLACES[player.side - 1]; }

  void onBegin(Run& run) override {
    // front() requires that the run has at least one member when it begins.
    for (auto* hero : world.bots.rivalsOf(copies().members(run).front()->hero, BOT_COUNT)) {
      // Asked again for each bot, after the one before has been enlisted, so that the bots can
      // spread over the camps.
      int camp = weakestCamp(run);
      MapPoint place = world.randomPointNear(CAMP_PLACES[camp - 1], 60, 60);
      auto& bot = world.feature<DungeonBots>().addBot(run.zone, *hero, {.side = camp, .place = place, .startDelayMs = 4000});
      enlist(run, bot, camp);
    }
  }

  void onFighterDied(Run& run, Player& player, Fighter& killer) override {
    // Read before the reset, because the announcement below needs the length of the streak that
    // has ended.
    int endedStreak = soldiers(run)[player.id].killStreak;
    setKillStreak(run, player, 0);
    auto* winner = findIn(soldiers(run), killer.id);
    // A killer who is not in the map scores nothing, but the victim's streak has ended all the
    // same.
    if (!winner) return;
    auto& victor = *world.player(killer.id);
    int earlierKills = winner->killStreak;
    int killStreak = earlierKills + 1;
    if (endedStreak >= MIN_ANNOUNCED_STREAK)
      announce(run, {.code = NoticeCode::yuanGuStopKill, .name = victor.hero.name, .second = player.hero.name, .count = endedStreak});
    // A score of 0 means that this is the first kill, so the test has to come before the points
    // are added.
    if (winner->info.score == 0) victor.send(MessageType::SCENE_WORD_SHOW, {.textId = TITLE_HELP_TEXT_ID});
    // The first kill of a streak gives 10 points, the second 12 and the eleventh 10 + 2 * 10 = 30.
    winner->info.score += POINTS_PER_KILL + POINTS_PER_EARLIER_KILL * earlierKills;
    setKillStreak(run, victor, killStreak);
    // Announces streaks of 10, 20, 30 and so on. The streak is at least 1 here, so 0 cannot pass
    // the test.
    if (killStreak % MIN_ANNOUNCED_STREAK == 0)
      announce(run, {.code = NoticeCode::yuanGuKillCount, .name = victor.hero.name, .count = killStreak});
  }

  void announce(const Run& run, const PlayerNotice& notice) { copies().sendToMembers(run, MessageType::PLAYER_NOTICE, notice); }

  static int titleFor(int killStreak) {
    // Counts the thresholds reached: streaks of 1 to 4 give title 11511, 5 to 9 give 11512, and 10
    // or more give 11513. A streak of 0 gives 0, which stands for no title.
    auto reached = static_cast<int>(std::ranges::count_if(STREAKS_FOR_TITLES, [killStreak](int kills) { return killStreak >= kills; }));
    return reached > 0 ? FIRST_TITLE_ID + reached - 1 : 0;
  }

  void setKillStreak(Run& run, Player& player, int kills) {
    int previousKills = std::exchange(soldiers(run)[player.id].killStreak, kills);
    player.send(MessageType::COMBO_KILL, {kills});
    // Viewers are told only when the title changes: going from 4 kills to 5 sends a message, going
    // from 5 to 6 does not.
    if (titleFor(kills) != titleFor(previousKills))
      world.sendToViewers(player, MessageType::PLAYER_TEMP_TITLE, {player.id, titleFor(kills)});
  }

  // setKillStreak() tells the viewers of that moment; this puts the current title into the
  // appearance for those who receive it later.
  void fillAppearance(const Player& player, Appearance& entry) override {
    auto* run = runOf(player);
    auto* soldier = run ? findIn(soldiers(*run), player.id) : nullptr;
    if (soldier) entry.tempTitleId = titleFor(soldier->killStreak);
  }

  static std::vector<YuanGuRankPlayerInfo> ranking(Run& run) {
    std::vector<YuanGuRankPlayerInfo> entries;
    for (auto& [id, soldier] : soldiers(run)) entries.push_back(soldier.info);
    // Players with equal scores stay in the order of their ids, because the map is sorted by id
    // and the sort is stable.
    std::ranges::stable_sort(entries, std::greater(), &YuanGuRankPlayerInfo::score);
    for (auto [rank, entry] : numbered(entries)) entry.rank = rank;
    return entries;
  }

  static CampwarInfo standing(Run& run, const Player& player) {
    CampwarInfo message{.camps = {{1}, {2}, {3}}};
    for (auto& entry : ranking(run)) {
      auto& camp = message.camps[entry.camp - 1];
      camp.players += run.zone.players.contains(entry.userId);  // players who have left are still in the ranking
      // The points of players who have left still count for their camp.
      camp.score += entry.score;
      if (entry.userId != player.id) continue;
      message.selfRank = entry.rank;
      message.selfScore = entry.score;
    }
    return message;
  }

  void sendCamps(Player& player) {
    if (auto* run = runOf(player)) player.send(MessageType::CAMPWAR_INFO, standing(*run, player));
  }

  // Below the ranking, the client shows the player's score from the latest CAMPWAR_INFO, which must not be older than the ranking.
  void sendRanking(Player& player) {
    sendCamps(player);
    if (auto* run = runOf(player)) player.send(MessageType::CAMPWAR_RANK, {ranking(*run)});
  }

  static bool isInWinningCamp(Run& run, const Player& player) {
    // If camps are level, max returns the first of them, so the one with the lowest number wins.
    return std::ranges::max(standing(run, player).camps, {}, &CampwarInfo::Camp::score).camp == player.side;
  }

  Goods reward(Run& run, Player& player) override {
    Goods goods = goodsOf(run.mission->getRewardItems());
    append(goods, {experience(run.mission->awardExp), honour(HONOUR_REWARD)});
    // The doubling covers the items, the experience and the honour alike.
    return times(goods, isInWinningCamp(run, player) ? 2 : 1);
  }

  void onEnded(Run& run, Player& player) override {
    auto& tally = run.tallies[player.id];
    auto goods = countsOf(tally.goods);
    // Honour has a field of its own in the message, so it is taken out of the list of goods.
    std::erase_if(goods, [](auto& entry) { return entry.templateId == CategoryType::honourItem; });
    bool won = isInWinningCamp(run, player);
    // Follows the same rule as reward(), 100 or 200 for the winners, so the two have to be changed
    // together.
    int honour = HONOUR_REWARD * (won ? 2 : 1);
    player.send(MessageType::CAMPWAR_AWARD, {won, tally.exp, honour, standing(run, player).selfRank, goods});
    // The bots' entries stay in the map of soldiers, so their points still count when the result
    // is worked out for the next player.
    world.feature<DungeonBots>().dismissAll(run.zone);
  }
};

}  // namespace

void Features::addCampWar(World& world) { world.feature<CampWar>(); }

}  // namespace sandbox
