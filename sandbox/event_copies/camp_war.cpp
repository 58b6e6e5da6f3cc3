// The war of three camps: kills score points, kill streaks score more, and the camp with the most points wins.
#include <array>

#include "data/static/copies/copy_template.h"
#include "protocol/daily.h"
#include "protocol/event_copies.h"
#include "protocol/fight.h"
#include "protocol/notices.h"
#include "sandbox/bots/bots.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/fighters.h"
#include "sandbox/copies/timed_copy.h"
#include "sandbox/map/sight.h"
#include "sandbox/team/teams.h"

namespace sandbox {
namespace {

class CampWar : public TimedCopy {
 public:
  explicit CampWar(World& theWorld) : TimedCopy(theWorld, CopyId::YUANGU, {{15, at(13), at(13, 20)}, {16, at(19, 30), at(19, 50)}}) {
    on(MessageType::CAMPWAR_INFO, &CampWar::showCamps);
    on(MessageType::CAMPWAR_RANK, [this](Player& player) {
      if (auto* run = runOf(player)) player.send(MessageType::CAMPWAR_RANK, CampwarRank{ranking(*run)});
    });
  }

 private:
  static constexpr int CAMPS = 3, BOTS = 5, FOR_A_KILL = 10, FOR_EACH_BEFORE = 2, HONOUR = 100;
  // KILLS_FOR_TITLES and WORTH_A_WORD are kills in a row, for a title and for an announcement.
  static constexpr int FIRST_TITLE = 11511, KILLS_FOR_TITLES[] = {1, 5, 10}, WORTH_A_WORD = 10;
  static constexpr int ABOUT_TITLES = 11511;  // id of the text that explains the titles

  // The tents are equally far from one another, so that no camp lies between the other two.
  static constexpr MapPoint TENTS[CAMPS] = {{560, 900}, {1360, 900}, {960, 210}};
  struct Soldier {
    YuanGuRankPlayerInfo info;
    int inARow = 0;
  };
  using Soldiers = std::map<int64_t, Soldier>;

  static Soldiers& soldiers(Run& run) { return own<Soldiers>(run); }

  static int weakestCamp(Run& run) {  // also counts players who are still loading the map
    std::array<int64_t, CAMPS> strengths{};
    for (auto& [id, soldier] : soldiers(run))
      if (run.field.players.contains(id) || std::ranges::count(run.members, id))
        strengths.at(static_cast<size_t>(soldier.info.camp - 1)) += soldier.info.fight;
    return static_cast<int>(std::ranges::min_element(strengths) - strengths.begin()) + 1;
  }

  int campFor(Run& run, const Player& player) {  // members of a team are in the same camp
    if (auto* team = world.topic<Teams>().teamOf(player.id))
      for (int64_t mate : team->members)
        if (auto soldier = soldiers(run).find(mate); soldier != soldiers(run).end()) return soldier->second.info.camp;
    return weakestCamp(run);
  }

  int enlist(Run& run, const Player& player, int camp) {
    Soldier soldier{{camp, 0, player.id, player.hero.name, player.level, world.sight.figure(player.hero).combat}};
    return soldiers(run).try_emplace(player.id, soldier).first->second.info.camp;
  }

  MapPoint arrival(Run& run, Player& player) override {
    player.side = enlist(run, player, campFor(run, player));
    return TENTS[player.side - 1];
  }

  void begin(Run& run) override {
    for (auto* hero : world.bots.rivalsOf(copies().members(run).front()->hero, BOTS)) {
      int camp = weakestCamp(run);
      enlist(run,
             world.topic<Fighters>().bring(run.field, *hero, {.side = camp, .place = world.around(TENTS[camp - 1], 60, 60), .waits = 4000}),
             camp);
    }
  }

  void fell(Run& run, Player& player, Fighter& by) override {
    int ended = soldiers(run)[player.id].inARow;
    setKillsInARow(run, player, 0);
    auto winner = soldiers(run).find(by.id);
    if (winner == soldiers(run).end()) return;
    auto& [info, inARow] = winner->second;
    auto& victor = *world.player(by.id);
    if (ended >= WORTH_A_WORD)
      announce(run, {.code = NoticeCode::yuanGuStopKill, .name = victor.hero.name, .second = player.hero.name, .count = ended});
    if (info.score == 0) victor.send(MessageType::SCENE_WORD_SHOW, SceneWordShow{.id = ABOUT_TITLES});
    info.score += FOR_A_KILL + FOR_EACH_BEFORE * inARow;
    setKillsInARow(run, victor, inARow + 1);
    if (inARow % WORTH_A_WORD == 0) announce(run, {.code = NoticeCode::yuanGuKillCount, .name = victor.hero.name, .count = inARow});
  }

  void announce(const Run& run, const PlayerNotice& notice) { copies().tell(run, MessageType::PLAYER_NOTICE, notice); }

  static int titleFor(int inARow) {
    auto reached = static_cast<int>(std::ranges::count_if(KILLS_FOR_TITLES, [inARow](int kills) { return inARow >= kills; }));
    return reached > 0 ? FIRST_TITLE + reached - 1 : 0;
  }

  void setKillsInARow(Run& run, Player& player, int kills) {
    int before = std::exchange(soldiers(run)[player.id].inARow, kills);
    player.send(MessageType::COMBO_KILL, ComboKill{kills});
    if (titleFor(kills) != titleFor(before))
      world.tell(player, MessageType::PLAYER_TEMP_TITLE, PlayerTempTitle{player.id, titleFor(kills)});
  }

  void appear(const Player& player, Appearance& entry) override {
    if (auto* run = runOf(player); run && soldiers(*run).contains(player.id))
      entry.tempTitleId = titleFor(soldiers(*run)[player.id].inARow);
  }

  static std::vector<YuanGuRankPlayerInfo> ranking(Run& run) {
    std::vector<YuanGuRankPlayerInfo> all;
    for (auto& [id, soldier] : soldiers(run)) all.push_back(soldier.info);
    std::ranges::stable_sort(all, std::greater(), &YuanGuRankPlayerInfo::score);
    for (int rank = 1; auto& one : all) one.rank = rank++;
    return all;
  }

  static CampwarInfo standing(Run& run, const Player& player) {
    CampwarInfo message{0, 0, {{1}, {2}, {3}}};
    for (auto& one : ranking(run)) {
      auto& camp = message.camps[static_cast<size_t>(one.camp - 1)];
      camp.players += run.field.players.contains(one.userId);  // players who have left are still in the ranking
      camp.score += one.score;
      if (one.userId == player.id) message.selfRank = one.rank, message.selfScore = one.score;
    }
    return message;
  }

  void showCamps(Player& player) {
    if (auto* run = runOf(player)) player.send(MessageType::CAMPWAR_INFO, standing(*run, player));
  }

  static bool isOfTheBestCamp(Run& run, const Player& player) {
    return std::ranges::max(standing(run, player).camps, {}, &CampwarInfo::Camp::score).camp == player.side;
  }

  Goods reward(Run& run, Player& player) override {
    Goods goods = goodsOf(run.mission->getRewardItems());
    goods.insert(goods.end(), {experience(run.mission->awardExp), honour(HONOUR)});
    return times(goods, isOfTheBestCamp(run, player) ? 2 : 1);
  }

  void ended(Run& run, Player& player) override {
    auto& own = run.shares[player.id];
    auto goods = countsOf(own.goods);
    std::erase_if(goods, [](auto& entry) { return entry.goodsId == CategoryType::honourItem; });
    bool won = isOfTheBestCamp(run, player);
    player.send(MessageType::CAMPWAR_AWARD, CampwarAward{won, own.exp, HONOUR * (won ? 2 : 1), standing(run, player).selfRank, goods});
    world.topic<Fighters>().dismissAll(run.field);
  }
};

}  // namespace

template class Listed<CampWar>;

}  // namespace sandbox
