// The cross-server contest: a free-for-all of six fighters with three lives each. The score counts for one week. The client derives the
// stage of the contest from the weekday.

#include "protocol/contest.h"

#include <ranges>

#include "data/static/arena/arena_template.h"
#include "data/static/copies/copy_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "sandbox/arena/match.h"

namespace sandbox {
namespace {

class Contest : public Match {
 public:
  explicit Contest(World& theWorld) : Match(theWorld, {CopyId::STARCRAFT}, {.waves = 0, .tellsAward = true}) {
    on(MessageType::STARCRAFT_RANK_INFO, &Contest::showRanking);
    on(MessageType::STARCRAFT_MATCHING, &Contest::match);
    on(MessageType::STARCRAFT_QUIT_MATCH, [this](Player& player) { searches.end(player); });
    on(MessageType::STARCRAFT_READYZONE_TIME, &Contest::showPhase);
    on(MessageType::STARCRAFT_INFO, &Contest::showPhase);
  }

 private:
  static constexpr int READY = 10, REST = 20;  // seconds before a fight begins, and between two fights
  static constexpr int REVIVALS = 2, SCORE_FOR_A_KILL = 10;
  // In pairs, so that each fighter begins beside one opponent: bots attack whoever is nearest.
  static constexpr MapPoint CORNERS[] = {{560, 360}, {680, 260}, {920, 260}, {1040, 360}, {880, 560}, {720, 560}};
  using Board = std::map<int64_t, StarcraftItemInfo>;  // by player id; empty until the fight begins

  struct Record {
    int week = 0, score = 0, restsUntil = 0;
    bool isPaid = false;  // the reward for that week was mailed
    void fields(auto& io) { io(week, score, restsUntil, isPaid); }
  };

  static Board& boardOf(Run& run) { return own<Board>(run); }
  int scoreOf(const Hero& hero, int week) {
    if (hero.isBot()) return std::max(0, hero.level - 49) * SCORE_FOR_A_KILL;
    auto& his = records_.read(hero.id);
    return his.week == week ? his.score : 0;
  }
  std::vector<const Hero*> ranking(int week) {
    return standings(NewModuleLevelConfig::starcraftLevel, [=, this](auto& hero) { return scoreOf(hero, week); });
  }

  void dayBegins() override {
    for (int64_t id : records_.owners()) {
      auto& his = records_.read(id);
      if (his.score == 0 || his.week == week() || his.isPaid) continue;
      records_[id].isPaid = true;
      int place = placeOf(ranking(his.week), id);
      for (auto& row : allTemplates::starcraftTemplateList->getTemplates())
        if (row.stage == StarcraftTemplateInfo::LAST_STAGE && place >= row.condition1 && place <= row.condition2)
          world.mail(id, {"跨服争霸奖励", "你参加的跨服争霸已经结束，你名列第" + std::to_string(place) + "名。", goodsOf(row.awardList)});
    }
  }

  void showRanking(Player& player, const StarcraftRankRequest& request) {
    constexpr int LISTED = 60, ROWS = StarcraftRankPage::ROWS;
    auto all = ranking(week());
    int count = std::min(LISTED, static_cast<int>(all.size())), score = scoreOf(player.hero, week());
    StarcraftRankPage message{world.weekday(), score ? std::min(placeOf(all, player.id), LISTED + 1) : 0, score, (count + ROWS - 1) / ROWS};
    for (int rank = std::max(1, (request.page - 1) * ROWS + 1); rank <= std::min(count, request.page * ROWS); ++rank) {
      auto& hero = *all[static_cast<size_t>(rank - 1)];
      message.rows.push_back(
          {rank, hero.id, hero.server, hero.level, hero.career, scoreOf(hero, week()), world.powers(hero).combat(), hero.name});
    }
    player.send(MessageType::STARCRAFT_RANK_INFO, message);
  }

  StarcraftMatching answerTo(const Player& player) {
    constexpr int ASK_AGAIN = 3;  // seconds until the player may search again
    if (player.level < NewModuleLevelConfig::starcraftLevel) return {StarcraftMatching::notQualified, ASK_AGAIN};
    if (!player.hero.onTrial() && !CONTEST_HOURS.hold(world)) return {StarcraftMatching::closed, ASK_AGAIN};
    if (!searches.isFree(player)) return {StarcraftMatching::inCopy, ASK_AGAIN};
    if (int rest = records_.read(player.id).restsUntil - world.seconds(); rest > 0) return {StarcraftMatching::tooSoon, rest};
    return {StarcraftMatching::searching, 0};
  }

  void match(Player& player) {
    auto answer = answerTo(player);
    player.send(MessageType::STARCRAFT_MATCHING, answer);
    if (answer.state != StarcraftMatching::searching) return world.refuse(player);
    searches.begin(player, CopyId::STARCRAFT, [this](auto& people) { openFor(people, CopyId::STARCRAFT, std::size(CORNERS)); });
  }

  void showPhase(Player& player) {
    auto* run = runOf(player);
    if (!run) return;
    int ready = run->state == Run::waiting ? READY : run->beganAt + READY - world.seconds();
    if (boardOf(*run).empty()) return player.send(MessageType::STARCRAFT_READYZONE_TIME, StarcraftReadyzoneTime{std::max(0, ready)});
    StarcraftInfoRecord message{std::max(0, run->endsAt - world.seconds())};
    for (auto& [id, line] : boardOf(*run)) message.players.push_back(line);
    player.send(MessageType::STARCRAFT_INFO, message);
  }

  int freeSide(Run& run) {  // counted from 1; each fighter has a side and a corner of their own
    int side = 1;
    while (std::ranges::count(everybody(run), side, &Player::side)) ++side;
    return side;
  }

  MapPoint placeFor(Run& run, Player& player) override {
    player.side = freeSide(run);
    return CORNERS[player.side - 1];
  }

  void joined(Run& run, Player& player) override {
    if (run.state == Run::running && run.shares[player.id].endedAt) return copies().leave(player);
    if (boardOf(run).empty()) player.safeUntil = world.now + READY * 1000;
    else enlist(run, player);
  }

  // Puts a fighter on the board, or marks one who is on it as present again. Also called for players who were disconnected before the fight
  // and return during it.
  void enlist(Run& run, Player& one) {
    StarcraftItemInfo line{one.id, REVIVALS, StarcraftItemInfo::PRESENT, 0, one.hero.server, one.hero.name};
    boardOf(run).try_emplace(one.id, line).first->second.state = StarcraftItemInfo::PRESENT;
  }

  void leaving(Run& run, Player& player) override {
    if (auto line = boardOf(run).find(player.id); line != boardOf(run).end()) line->second.state = StarcraftItemInfo::AWAY;
    showBoard(run);
  }

  void start(Run& run) {
    size_t places = std::size(CORNERS) - run.members.size() - run.cutOff.size();
    for (auto* rival : world.bots.rivalsOf(copies().members(run).front()->hero, places)) {
      int side = freeSide(run);
      fighters().bring(run.field, *rival, {.side = side, .place = CORNERS[side - 1], .risesAfter = 4000});
    }
    for (auto* one : everybody(run)) enlist(run, *one);
    run.endsAt = world.seconds() + run.copy.copyTime;
    showBoard(run);
  }

  void showBoard(Run& run) {
    for (auto* player : copies().members(run)) showPhase(*player);
  }

  void fell(Run& run, Player& fallen, Fighter& by) override {
    auto& board = boardOf(run);
    if (board.contains(fallen.id)) --board[fallen.id].revival;
    if (board.contains(by.id)) board[by.id].score += SCORE_FOR_A_KILL;
    showBoard(run);
  }

  void second(Run& run) override {
    auto& board = boardOf(run);
    auto all = everybody(run);
    if (board.empty()) return world.seconds() >= run.beganAt + READY && std::ranges::count(all, true, &Player::onMap) ? start(run) : void();
    auto isOut = [&](auto* one) { return board[one->id].revival < 0; };
    if (std::ranges::count_if(all, std::not_fn(isOut)) < 2) return timeUp(run);
    for (auto* one : all | std::views::filter(isOut)) one->session ? sendHome(run, *one) : fighters().dismiss(*one);
  }

  void sendHome(Run& run, Player& player) {
    copies().endFor(run, player);
    if (world.seconds() >= run.shares[player.id].endedAt + STAY) copies().leave(player);
  }

  void timeUp(Run& run) override { finish(run); }
  bool hasWon(Run&, Player&) override { return true; }  // everybody who does not leave is rewarded

  Goods reward(Run& run, Player& player) override {
    int score = boardOf(run)[player.id].score;
    records_[player.id] = {week(), scoreOf(player.hero, week()) + score, world.seconds() + REST};
    Goods goods = goodsOf(run.mission->getRewardItems());
    goods.insert(goods.end(), {experience(run.mission->awardExp + 100 * score), copper(run.mission->copper + 50 * score)});
    return goods;
  }

  PerHero<Record> records_{world, "contest"};
};

}  // namespace

template class Listed<Contest>;

}  // namespace sandbox
