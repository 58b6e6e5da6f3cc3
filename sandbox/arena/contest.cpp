// The cross-server contest: a free-for-all of six fighters with three lives each. The score counts for one week. The client derives the
// stage of the contest from the weekday.

#include "protocol/contest.h"

#include <ranges>

#include "data/static/arena/arena_template.h"
#include "data/static/copies/copy_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "sandbox/arena/match.h"
#include "sandbox/leaderboards/pages.h"

namespace sandbox {
namespace {

// Takes a fighter from the search through a run to a weekly score. The search opens a run, and the
// run's board stays empty during the countdown; once startFight has filled it, deaths and kills
// change its lines until fewer than two fighters have lives left or time is up. The reward then
// adds the fighter's board score to their saved record for the week. When a day begins, records of
// past weeks are ranked and their awards mailed.
class Contest : public Match {
 public:
  explicit Contest(World& theWorld) : Match(theWorld, {CopyId::STARCRAFT}, {.waves = 0, .sendsAward = true}) {
    on(MessageType::STARCRAFT_RANK_INFO, &Contest::showRanking);
    on(MessageType::STARCRAFT_MATCHING, &Contest::startSearch);
    on(MessageType::STARCRAFT_QUIT_MATCH, [this](Player& player) { searches.stop(player); });
    on(MessageType::STARCRAFT_READYZONE_TIME, &Contest::showPhase);
    on(MessageType::STARCRAFT_INFO, &Contest::showPhase);
  }

 private:
  static constexpr int COUNTDOWN_SECONDS = 10, REST_SECONDS = 20;  // before a fight begins, and between two fights
  // The count drops with each death and a fighter is out below zero: 2, 1, 0, -1, so the third
  // death is the last.
  static constexpr int REVIVAL_COUNT = 2, SCORE_PER_KILL = 10;
  // In pairs, so that each fighter begins beside one opponent: bots attack whoever is nearest.
  static constexpr MapPoint CORNERS[] = {{560, 560}, {680, 460}, {920, 460}, {1040, 560}, {880, 760}, {720, 760}};
  using Board = std::map<int64_t, StarcraftItemInfo>;  // by player id; empty until the fight begins

  // An old week's score is not cleared when the week changes. scoreOf ignores it, and the next
  // reward overwrites the whole record.
  struct Record {
    int week = 0, score = 0, restsUntilSeconds = 0;
    bool isRewarded = false;  // for that week
    void fields(auto& io) { io(week, score, restsUntilSeconds, isRewarded); }
  };

  // An entry added during the countdown would make the fight look begun, and startFight would not
  // run. Look lines up with contains or findIn until then.
  static Board& boardOf(Run& run) { return dataOf<Board>(run); }
  // A bot's score follows from its level and is the same in any week: level 52 gives (52 - 49) *
  // 10 = 30.
  int scoreOf(const Hero& hero, int week) {
    if (hero.isBot()) return std::max(0, hero.level - 49) * SCORE_PER_KILL;
    auto& record = records_.read(hero.id);
    return record.week == week ? record.score : 0;
  }
  // The week is a parameter because awards need the ranking of a week that is already over.
  std::vector<const Hero*> ranking(int week) {
    return rankHeroes(NewModuleLevelConfig::starcraftLevel, [=, this](auto& hero) { return scoreOf(hero, week); });
  }

  void onDayBegins() override {
    for (int64_t id : records_.owners()) {
      auto& record = records_.read(id);
      // Skips heroes without points, the week still being played, and weeks already settled.
      if (record.score == 0 || record.week == currentWeek() || record.isRewarded) continue;
      records_[id].isRewarded = true;
      int rank = rankOf(ranking(record.week), id);
      // Both ends of a row's range count. Every matching row sends its own mail, and a rank
      // outside all ranges gets none.
      for (auto& row : allTemplates::starcraftTemplateList->getTemplates())
        if (row.stage == StarcraftTemplateInfo::LAST_STAGE && rank >= row.condition1 && rank <= row.condition2)
          world.mail(id, {"跨服争霸奖励", "你参加的跨服争霸已经结束，你名列第" + std::to_string(rank) + "名。", goodsOf(row.awardList)});
    }
  }

  void showRanking(Player& player, const StarcraftRankRequest& request) {
    constexpr int MAX_LISTED_RANK = StarcraftRankPage::LAST_RANK, ROWS = StarcraftRankPage::ROWS;
    auto heroes = ranking(currentWeek());
    int score = scoreOf(player.hero, currentWeek());
    // 0 stands for no score this week, and one more than the last listed rank for any place below
    // the list. This needs the full ranking, so it comes before the list is cut.
    int ownRank = score ? std::min(rankOf(heroes, player.id), MAX_LISTED_RANK + 1) : 0;
    heroes.resize(std::min<size_t>(MAX_LISTED_RANK, heroes.size()));
    StarcraftRankPage message{world.weekday(), ownRank, score, pageOf(static_cast<int>(heroes.size()), ROWS)};
    for (auto [rank, hero] : numbered(heroes))
      if (pageOf(rank, ROWS) == request.page) message.rows.push_back(describeRank(*hero, rank));
    player.send(MessageType::STARCRAFT_RANK_INFO, message);
  }

  StarcraftRankInfo describeRank(const Hero& hero, int rank) {
    return {.rank = rank,
            .userId = hero.id,
            .serverId = hero.server,
            .level = hero.level,
            .career = hero.career,
            .score = scoreOf(hero, currentWeek()),
            .fight = world.powers(hero).combat(),
            .nick = hero.name};
  }

  // The first obstacle found decides the answer. A hero on trial may search outside the opening
  // hours.
  StarcraftMatching answerTo(const Player& player) {
    constexpr int SEARCH_COOLDOWN_SECONDS = 3;
    if (player.level < NewModuleLevelConfig::starcraftLevel) return {StarcraftMatching::notQualified, SEARCH_COOLDOWN_SECONDS};
    if (!player.hero.isOnTrial() && !hoursOf(ActivityIconList::STARCRAFT).isNow(world))
      return {StarcraftMatching::closed, SEARCH_COOLDOWN_SECONDS};
    if (!searches.isFree(player)) return {StarcraftMatching::inCopy, SEARCH_COOLDOWN_SECONDS};
    // With 20 seconds of rest, a player who asks again 5 seconds after the reward is told to wait
    // 15.
    int secondsLeft = records_.read(player.id).restsUntilSeconds - world.nowSeconds();
    if (secondsLeft > 0) return {StarcraftMatching::tooSoon, secondsLeft};
    return {StarcraftMatching::searching, 0};
  }

  // The player gets the answer in either case, but the search starts only if nothing stands in the
  // way.
  void startSearch(Player& player) {
    auto answer = answerTo(player);
    player.send(MessageType::STARCRAFT_MATCHING, answer);
    if (answer.state != StarcraftMatching::searching) return world.refuseSilently(player);
    searches.start(player, CopyId::STARCRAFT, [this](auto& players) { openRunFor(players, CopyId::STARCRAFT, std::size(CORNERS)); });
  }

  // Answers both requests, and the board decides how: the countdown while it is empty, the
  // fighters' lines afterwards.
  void showPhase(Player& player) {
    auto* run = runOf(player);
    if (!run) return;
    // A waiting run shows the full countdown. The value is kept from going below 0 when sent,
    // since the fight can start late if nobody is on the map yet.
    int countdown = run->state == Run::waiting ? COUNTDOWN_SECONDS : world.secondsUntil(run->beganAt + COUNTDOWN_SECONDS);
    if (boardOf(*run).empty()) return player.send(MessageType::STARCRAFT_READYZONE_TIME, {std::max(0, countdown)});
    StarcraftInfoRecord message{std::max(0, world.secondsUntil(run->endsAt))};
    for (auto& [id, line] : boardOf(*run)) message.players.push_back(line);
    player.send(MessageType::STARCRAFT_INFO, message);
  }

  // Finds the lowest side not in use: with 1, 2 and 4 taken, the result is 3. There are only as
  // many corners as fighters, so a side above 6 would have no place.
  int freeSide(Run& run) {  // counted from 1; each fighter has a side and a corner of their own
    int side = 1;
    while (contains(playersIn(run), side, &Player::side)) ++side;
    return side;
  }

  void onEntering(Run& run, Player& player) override { player.side = freeSide(run); }
  MapPoint arrivalPlace(Run&, const Player& player) override { return CORNERS[player.side - 1]; }

  void onArrival(Run& run, Player& player) override {
    // A fighter whose part in this run has ended cannot come back into it.
    if (run.state == Run::running && run.tallies[player.id].endedAt != ServerTime::never) return copies().leave(player);
    // The protection counts from the arrival, not from the start of the run.
    if (boardOf(run).empty()) player.invulnerableUntilMs = world.nowMs + COUNTDOWN_SECONDS * 1000;
    else addToBoard(run, player);
  }

  // Puts a fighter on the board, or marks one who is on it as present again. Also called for players who were disconnected before the fight
  // and return during it.
  void addToBoard(Run& run, const Player& fighter) {
    StarcraftItemInfo line{.userId = fighter.id, .revival = REVIVAL_COUNT, .serverId = fighter.hero.server, .nick = fighter.hero.name};
    // try_emplace keeps an existing line, so a fighter who returns has the lives and score they
    // left with. The state is set separately because it must change for old lines too.
    auto entry = boardOf(run).try_emplace(fighter.id, line).first;
    entry->second.state = StarcraftItemInfo::present;
  }

  void onLeaving(Run& run, Player& player) override {
    // The line stays on the board, so the others still see the fighter. Before the fight there is
    // no line to mark.
    if (auto* line = findIn(boardOf(run), player.id)) line->state = StarcraftItemInfo::away;
    showBoard(run);
  }

  void startFight(Run& run) {
    // Disconnected fighters keep their places: with three members and one disconnected, two bots
    // join.
    size_t freeCorners = std::size(CORNERS) - run.members.size() - run.disconnected.size();
    for (auto* rival : world.bots.rivalsOf(copies().members(run).front()->hero, freeCorners)) {
      // Looked up again for each bot, because the one before has just taken a side.
      int side = freeSide(run);
      dungeonBots().addBot(run.zone, *rival, {.side = side, .place = CORNERS[side - 1], .revivalDelayMs = 4000});
    }
    // Comes after the bots are added, so that they get lines as well.
    for (auto* fighter : playersIn(run)) addToBoard(run, *fighter);
    // The time limit starts here, so waiting and countdown do not shorten the fight.
    run.endsAt = world.now() + run.copy.copyTime;
    showBoard(run);
  }

  void showBoard(Run& run) {
    for (auto* player : copies().members(run)) showPhase(*player);
  }

  void onFighterDied(Run& run, Player& fallen, Fighter& killer) override {
    auto& board = boardOf(run);
    // The checks keep [] from adding a line for somebody who is not on the board.
    if (board.contains(fallen.id)) --board[fallen.id].revival;
    if (board.contains(killer.id)) board[killer.id].score += SCORE_PER_KILL;
    showBoard(run);
  }

  void onRunSecond(Run& run) override {
    auto& board = boardOf(run);
    auto players = playersIn(run);
    if (board.empty()) {
      bool isCountdownOver = world.now() >= run.beganAt + COUNTDOWN_SECONDS;
      // Somebody must have loaded the map, or the fight would start without anyone there.
      if (isCountdownOver && contains(players, true, &Player::isOnMap)) startFight(run);
      return;
    }
    auto isOut = [&](auto* player) { return board[player->id].revival < 0; };
    // Checked before anyone is sent home, so the last one to fall ends the match together with the
    // survivor.
    if (std::ranges::count_if(players, std::not_fn(isOut)) < 2) return endMatch(run);
    for (auto* player : players | std::views::filter(isOut)) {
      if (player->session) sendHome(run, *player);
      else dungeonBots().dismiss(*player);
    }
  }

  // Runs every second for a fighter who is out, and lets them stay for STAY_SECONDS after their
  // own end before they leave.
  void sendHome(Run& run, Player& player) {
    copies().endForPlayer(run, player);
    if (world.now() >= run.tallies[player.id].endedAt + STAY_SECONDS) copies().leave(player);
  }

  void onTimeUp(Run& run) override { endMatch(run); }
  bool hasWon(Run&, Player&) override { return true; }  // everybody who does not leave is rewarded

  Goods reward(Run& run, Player& player) override {
    int score = boardOf(run)[player.id].score;
    // scoreOf gives 0 for an older week, so the first match of a week starts afresh, while 40
    // points from this week and 30 from the match make 70. Leaving out isRewarded resets it to
    // false.
    records_[player.id] = {currentWeek(), scoreOf(player.hero, currentWeek()) + score, world.nowSeconds() + REST_SECONDS};
    Goods goods = goodsOf(run.mission->getRewardItems());
    // Three kills are 30 points and add 3000 experience and 1500 copper to the fixed award.
    append(goods, {experience(run.mission->awardExp + 100 * score), copper(run.mission->copper + 50 * score)});
    return goods;
  }

  PerHero<Record> records_{world, "contest"};
};

}  // namespace

void Features::addContest(World& world) { world.feature<Contest>(); }

}  // namespace sandbox
