// The ranked duel between two players. A player loses by dying, by leaving, or by having the lower share of health when time runs out.

#include "protocol/duel.h"

#include "data/static/copies/copy_id.h"
#include "data/static/copies/zhan_xian_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "sandbox/arena/match.h"
#include "sandbox/gifts.h"

namespace sandbox {
namespace {

class Duels : public Match {
 public:
  explicit Duels(World& theWorld) : Match(theWorld, {CopyId::ZHANXIAN}, {.waves = 0, .endsForLeaver = true}) {
    on(MessageType::ZX_INFO, &Duels::showInfo);
    on(MessageType::ZX_RANK, &Duels::showRanking);
    on(MessageType::ZX_MATCH_BEGIN, &Duels::match);
    on(MessageType::ZX_MATCH_QUIT, [this](Player& player) { searches.end(player); });
    on(MessageType::ZX_AWARD, &Duels::claim);
    on(MessageType::ZX_ADDTIME, [this](Player& player) { world.refuse(player, "挑战次数会随时间恢复"); });
  }

 private:
  static constexpr int TRIES = 5, OPENS_AT = 10 * World::HOUR, PRESTIGE_A_DAY = 1000, EXP_FIGHTS_A_DAY = 20;
  static constexpr int64_t COUNT = 10'000;                         // ms of the client's countdown before a duel
  static constexpr MapPoint CORNERS[] = {{640, 400}, {960, 400}};  // where side 1 and side 2 start

  struct Record {
    int score = 0, used = 0, waitsSince = 0;
    int fights = 0, prestige = 0;  // today
    int awardGrade = 0;            // grade for yesterday's award, 0 = nothing to claim
    void fields(auto& io) { io(score, used, waitsSince, fights, prestige, awardGrade); }
  };

  Record& recordOf(const Player& player) {
    auto& his = records_[player.id];
    for (; his.used > 0 && world.seconds() >= his.waitsSince + ZxInfo::WAIT; --his.used) his.waitsSince += ZxInfo::WAIT;
    return his;
  }
  int triesLeft(const Player& player) { return FREE_DUELS.hold(world) ? TRIES : TRIES - recordOf(player).used; }
  int scoreOf(const Hero& hero) { return hero.isBot() ? std::max(0, hero.level - 35) * 55 : records_.read(hero.id).score; }
  std::vector<const Hero*> ranking() {
    return standings(NewModuleLevelConfig::warLevel, [this](auto& hero) { return scoreOf(hero); });
  }
  static int gradeOf(int score) {
    int reached = 1;
    for (auto& grade : allTemplates::zhanXianTemplate->getTemplates())
      if (grade.score <= score) reached = std::max(reached, grade.duanId);
    return reached;
  }

  // The grade whose award the player can claim: yesterday's, after enough fights today. Returns nullptr if there is nothing to claim.
  static const ZhanXianTemplateInfo* earnedGrade(const Record& his) {
    return his.fights < ZxInfo::FIGHTS_FOR_THE_AWARD ? nullptr : allTemplates::zhanXianTemplate->getTemplate(his.awardGrade);
  }

  void equipForTrial(Player& player) override {
    recordOf(player).awardGrade = 1;
    recordOf(player).fights = ZxInfo::FIGHTS_FOR_THE_AWARD - 1;
  }
  void newDay(Player& player) override {
    auto& his = recordOf(player);
    if (his.fights == 0 && his.score == 0) return;
    if (auto* grade = earnedGrade(his)) mailUnfetched(world, player.id, "斩仙台段位奖励", goodsOf(grade->reward));
    his.awardGrade = gradeOf(his.score);
    his.fights = his.prestige = 0;
    showInfo(player);
  }

  // When the hours of free duels begin or end, sends the new number of attempts, so that an open page shows it.
  void everySecond() override {
    bool free = FREE_DUELS.hold(world);
    if (std::exchange(wereFree_, free) == free) return;
    for (auto* player : world.people())
      if (player->level >= NewModuleLevelConfig::zhanXianLevel) showInfo(*player);
  }

  void showInfo(Player& player) {
    auto& his = recordOf(player);
    player.send(MessageType::ZX_INFO, ZxInfo{placeOf(ranking(), player.id), triesLeft(player), his.score, gradeOf(his.score),
                                             his.awardGrade > 0, his.fights, his.waitsSince});
  }

  void showRanking(Player& player, const ZxRankRequest& request) {
    auto all = ranking();
    ZxRank message{static_cast<int>(all.size()), request.page};
    for (int rank = 1; rank <= message.totalCount && request.pageSize > 0; ++rank) {
      if ((rank - 1) / request.pageSize + 1 != request.page) continue;
      auto& hero = *all[static_cast<size_t>(rank - 1)];
      message.rows.push_back(
          {hero.id, hero.name, rank, hero.career, hero.vipLevel(), hero.level, hero.server, gradeOf(scoreOf(hero)), scoreOf(hero)});
    }
    player.send(MessageType::ZX_RANK, message);
  }

  void claim(Player& player) {
    auto& his = recordOf(player);
    auto* grade = earnedGrade(his);
    if (!grade) return world.refuse(player, "没有可领取的段位奖励");
    his.awardGrade = 0;
    world.give(player, goodsOf(grade->reward));
    world.tip(player, "段位奖励领取成功");
    showInfo(player);
  }

  void match(Player& player) {
    bool open = player.hero.onTrial() || world.seconds() >= world.midnight() + OPENS_AT;
    bool able = searches.isFree(player) && player.level >= NewModuleLevelConfig::zhanXianLevel && triesLeft(player) > 0;
    player.send(MessageType::ZX_MATCH_BEGIN, ZxMatchBegin{!open  ? ZxMatchBegin::closed
                                                          : able ? ZxMatchBegin::searching
                                                                 : ZxMatchBegin::failed});
    if (!open || !able) return world.refuse(player);
    searches.begin(player, CopyId::ZHANXIAN, [this](auto& people) {
      auto* run = openFor(people, CopyId::ZHANXIAN, std::size(CORNERS));
      if (!run || FREE_DUELS.hold(world)) return;
      for (auto* who : copies().members(*run))
        if (auto& his = recordOf(*who); his.used++ == 0) his.waitsSince = world.seconds();
    });
  }

  MapPoint placeFor(Run& run, Player& player) override {
    player.side = static_cast<int>(run.members.size());
    return CORNERS[player.side - 1];
  }
  void begin(Run& run) override {
    if (run.members.size() == std::size(CORNERS)) return;
    auto& player = *copies().members(run).front();
    int side = 3 - player.side;
    fighters().bring(run.field, *world.bots.rivalsOf(player.hero, 1).front(),
                     {.side = side, .place = CORNERS[side - 1], .risesAfter = 0, .waits = COUNT});
  }
  void joined(Run& run, Player&) override {
    for (auto* one : everybody(run)) one->safeUntil = world.now + COUNT;
  }
  void second(Run& run) override {
    constexpr int MAP_READ_IN = 20;  // seconds for loading the map; a client that takes longer has lost
    bool awaited = world.seconds() < run.beganAt + MAP_READ_IN;
    auto all = everybody(run);
    auto fights = [=](auto* one) { return one->alive() && (one->onMap || awaited); };
    if (all.size() < std::size(CORNERS) || !std::ranges::all_of(all, fights)) timeUp(run);
  }
  void timeUp(Run& run) override {
    auto lifeOf = [](const Player* one) { return one->onMap ? static_cast<double>(one->hp) / one->powers.maxHP : 0; };
    auto all = everybody(run);
    std::ranges::sort(all, std::greater(), lifeOf);
    if (all.size() == 1 || lifeOf(all[0]) > lifeOf(all[1])) own<int64_t>(run) = all[0]->id;
    finish(run);
  }
  bool hasWon(Run& run, Player& player) override { return own<int64_t>(run) == player.id; }
  void leaving(Run& run, Player& player) override {
    if (run.state <= Run::running) ended(run, player);
  }
  Goods reward(Run&, Player&) override { return {}; }

  void ended(Run& run, Player& player) override {
    constexpr int GAIN = 50, LOSS = 15, PRESTIGE = 50, EXP_FOR_A_LEVEL = 500;  // PRESTIGE and EXP_FOR_A_LEVEL are doubled for a win
    bool won = hasWon(run, player);
    auto& his = recordOf(player);
    int times = won ? 2 : 1, change = won ? GAIN : -std::min(LOSS, his.score);
    int gained = std::min(PRESTIGE * times, PRESTIGE_A_DAY - his.prestige);
    int exp = ++his.fights <= EXP_FIGHTS_A_DAY ? EXP_FOR_A_LEVEL * player.level * times : 0;
    his.score += change;
    his.prestige += gained;
    world.give(player, {prestige(gained), experience(exp)});
    player.send(MessageType::ZX_QUIT_INFO, ZxQuitInfo{won, gradeOf(his.score), his.score, change, gained, exp});
  }

  PerHero<Record> records_{world, "duels"};
  bool wereFree_ = false;
};

}  // namespace

template class Listed<Duels>;

}  // namespace sandbox
