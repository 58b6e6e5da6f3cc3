// The ranked duel between two players. A player loses by dying, by leaving, or by having the lower share of health when time runs out.

#include "protocol/duel.h"

#include "data/static/copies/copy_id.h"
#include "data/static/copies/zhan_xian_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "sandbox/arena/match.h"
#include "sandbox/gifts.h"
#include "sandbox/leaderboards/pages.h"
#include "sandbox/tries.h"

namespace sandbox {
namespace {

// Pairs players for duels, decides each one and keeps the scores, daily counts and awards that
// follow from it. A search leads to startFight, which opens the run and charges an attempt; a bot
// takes the second place if only one player came. While the run lasts, each second is checked for
// a reason to end it, and decideMatch stores the winner before the match ends. Each player's
// result is booked by scoreFight, either when the match ends or when they leave before that.
// Awards work a day behind: the score at the change of day sets the grade, and fights on the new
// day unlock it.
class Duels : public Match {
 public:
  explicit Duels(World& theWorld) : Match(theWorld, {CopyId::ZHANXIAN}, {.waves = 0, .endsForLeaver = true}) {
    on(MessageType::ZX_INFO, &Duels::showInfo);
    on(MessageType::ZX_RANK, &Duels::showRanking);
    on(MessageType::ZX_MATCH_BEGIN, &Duels::startSearch);
    on(MessageType::ZX_MATCH_QUIT, [this](Player& player) { searches.stop(player); });
    on(MessageType::ZX_AWARD, &Duels::claimAward);
    on(MessageType::ZX_ADDTIME, [this](Player& player) { world.refuse(player, "挑战次数会随时间恢复"); });
  }

 private:
  static constexpr int MAX_ATTEMPTS = 5, OPENING_SECOND_OF_DAY = 10 * World::SECONDS_PER_HOUR;
  static constexpr int MAX_PRESTIGE_PER_DAY = 1000, FIGHTS_WITH_EXP_PER_DAY = 20;
  static constexpr int64_t COUNTDOWN_MS = 1000 * ZxMatchBegin::COUNTDOWN_SECONDS;
  static constexpr MapPoint CORNERS[] = {{640, 600}, {960, 600}};  // where side 1 and side 2 start

  struct Record {
    int score = 0;
    Tries<ZxInfo::ATTEMPT_COOLDOWN_SECONDS> tries;
    int fightsToday = 0, prestigeToday = 0;
    int awardGrade = 0;  // for yesterday's award, 0 = nothing to claim
    // The client and the saved records have the start of the cooldown, not its end.
    int cooldownSinceSeconds() const { return tries.nextAtSeconds - ZxInfo::ATTEMPT_COOLDOWN_SECONDS; }
    // One function serves loading and saving. The start of the cooldown goes through io, which may
    // replace it, and is then turned back into the end; when saving, this leaves nextAtSeconds as
    // it was.
    void fields(auto& io) {
      int sinceSeconds = cooldownSinceSeconds();
      io(score, tries.used, sinceSeconds, fightsToday, prestigeToday, awardGrade);
      tries.nextAtSeconds = sinceSeconds + ZxInfo::ATTEMPT_COOLDOWN_SECONDS;
    }
  };

  // Lets attempts recover before handing out the record, so tries.used is up to date. Go through
  // here for anything that depends on attempts.
  Record& recordOf(const Player& player) {
    auto& record = records_[player.id];
    record.tries.recover(world.nowSeconds());
    return record;
  }
  bool areDuelsFree() const { return hoursOf(ActivityIconList::PVP11).isNow(world); }
  // During the free hours a player has the full number, whatever they have used.
  int attemptsLeft(const Player& player) { return areDuelsFree() ? MAX_ATTEMPTS : MAX_ATTEMPTS - recordOf(player).tries.used; }
  // A bot's score follows from its level: level 40 gives (40 - 35) * 55 = 275.
  int scoreOf(const Hero& hero) { return hero.isBot() ? std::max(0, hero.level - 35) * 55 : records_.read(hero.id).score; }
  std::vector<const Hero*> ranking() {
    return rankHeroes(NewModuleLevelConfig::warLevel, [this](auto& hero) { return scoreOf(hero); });
  }
  // Takes the highest grade whose threshold is reached, so the order of the rows does not matter.
  // A score below all thresholds still gives grade 1.
  static int gradeOf(int score) {
    int bestGrade = 1;
    for (auto& grade : allTemplates::zhanXianTemplate->getTemplates())
      if (grade.score <= score) bestGrade = std::max(bestGrade, grade.duanId);
    return bestGrade;
  }

  // The grade whose award the player can claim: yesterday's, after enough fights today. Returns nullptr if there is nothing to claim.
  static const ZhanXianTemplateInfo* earnedGrade(const Record& record) {
    bool hasFoughtEnough = record.fightsToday >= ZxInfo::FIGHTS_PER_AWARD;
    // A claimed award leaves grade 0 behind, so this relies on the template having no row 0.
    return hasFoughtEnough ? allTemplates::zhanXianTemplate->getTemplate(record.awardGrade) : nullptr;
  }

  void equipForTrial(Player& player) override {
    recordOf(player).awardGrade = 1;
    // One fight short of the award, so a single duel unlocks it.
    recordOf(player).fightsToday = ZxInfo::FIGHTS_PER_AWARD - 1;
  }
  void onNewDay(Player& player) override {
    auto& record = recordOf(player);
    // A hero who has neither fought nor scored gets no grade, and so no award for doing nothing.
    if (record.fightsToday == 0 && record.score == 0) return;
    // Must come before the resets, because it needs the old grade and the old number of fights.
    if (auto* grade = earnedGrade(record)) mailUnclaimed(world, player.id, "斩仙台段位奖励", goodsOf(grade->reward));
    record.awardGrade = gradeOf(record.score);
    record.fightsToday = 0;
    record.prestigeToday = 0;
    showInfo(player);
  }

  // When the hours of free duels begin or end, sends the new number of attempts, so that an open page shows it.
  void onSecond() override {
    // Acts only in the second in which the state changes, not throughout the free hours.
    if (areDuelsFree() == wereDuelsFree_) return;
    wereDuelsFree_ = areDuelsFree();
    for (auto* player : world.onlinePlayers())
      if (player->level >= NewModuleLevelConfig::zhanXianLevel) showInfo(*player);
  }

  // hasAward is already true while fights are still missing, so the number of fights goes along
  // with it.
  void showInfo(Player& player) {
    auto& record = recordOf(player);
    player.send(MessageType::ZX_INFO, {.selfRank = rankOf(ranking(), player.id),
                                       .time = attemptsLeft(player),
                                       .score = record.score,
                                       .duan = gradeOf(record.score),
                                       .hasAward = record.awardGrade > 0,
                                       .fights = record.fightsToday,
                                       .cdTime = ServerTime{record.cooldownSinceSeconds()}});
  }

  void showRanking(Player& player, const ZxRankRequest& request) {
    auto heroes = ranking();
    ZxRank message{static_cast<int>(heroes.size()), request.page};
    // The page size comes from the client. Zero or less gives a page without rows and never
    // reaches pageOf.
    for (auto [rank, hero] : numbered(heroes))
      if (request.pageSize > 0 && pageOf(rank, request.pageSize) == request.page) message.rows.push_back(describeRank(*hero, rank));
    player.send(MessageType::ZX_RANK, message);
  }

  ZhanXianRankItemInfo describeRank(const Hero& hero, int rank) {
    return {.userId = hero.id,
            .name = hero.name,
            .rank = rank,
            .career = hero.career,
            .vip = hero.vipLevel(),
            .level = hero.level,
            .serverId = hero.server,
            .duan = gradeOf(scoreOf(hero)),
            .score = scoreOf(hero)};
  }

  void claimAward(Player& player) {
    auto& record = recordOf(player);
    auto* grade = earnedGrade(record);
    if (!grade) return world.refuse(player, "没有可领取的段位奖励");
    // Cleared before the goods are given, so a second request finds nothing to claim.
    record.awardGrade = 0;
    world.give(player, goodsOf(grade->reward));
    world.showTip(player, "段位奖励领取成功");
    showInfo(player);
  }

  void startSearch(Player& player) {
    bool isOpen = player.hero.isOnTrial() || world.secondOfDay() >= OPENING_SECOND_OF_DAY;
    // Only checks that an attempt is left. It is charged when the run opens, so a search that is
    // stopped costs nothing.
    bool mayFight = searches.isFree(player) && player.level >= NewModuleLevelConfig::zhanXianLevel && attemptsLeft(player) > 0;
    auto result = mayFight ? ZxMatchBegin::searching : ZxMatchBegin::failed;
    // Being closed takes precedence over the player's own obstacles. The client gets an answer
    // even when the search does not start.
    player.send(MessageType::ZX_MATCH_BEGIN, {isOpen ? result : ZxMatchBegin::closed});
    if (!isOpen || !mayFight) return world.refuseSilently(player);
    searches.start(player, CopyId::ZHANXIAN, [this](auto& players) { startFight(players); });
  }

  void startFight(const std::vector<Player*>& players) {
    auto* run = openRunFor(players, CopyId::ZHANXIAN, std::size(CORNERS));
    // No attempt is charged if the run could not be opened or if duels are free at this hour.
    if (!run || areDuelsFree()) return;
    for (auto* player : copies().members(*run)) recordOf(*player).tries.use(world.nowSeconds());
  }

  static int64_t& winnerIdOf(Run& run) { return dataOf<int64_t>(run); }  // 0 = none
  // The entering player is already counted among the members, so the first gets side 1 and the
  // second side 2.
  void onEntering(Run& run, Player& player) override { player.side = static_cast<int>(run.members.size()); }
  MapPoint arrivalPlace(Run&, const Player& player) override { return CORNERS[player.side - 1]; }
  void onBegin(Run& run) override {
    // Both places are taken by players, so no bot is needed.
    if (run.members.size() == std::size(CORNERS)) return;
    auto& player = *copies().members(run).front();
    // The other side: 3 - 1 = 2 and 3 - 2 = 1.
    int side = 3 - player.side;
    dungeonBots().addBot(run.zone, *world.bots.rivalsOf(player.hero, 1).front(),
                         {.side = side, .place = CORNERS[side - 1], .revivalDelayMs = 0, .startDelayMs = COUNTDOWN_MS});
  }
  // Every arrival renews the protection of both duelists, so the one who loads faster can neither
  // strike early nor be struck before the countdown is over.
  void onArrival(Run& run, Player&) override {
    constexpr int TOUGHNESS = 5;  // otherwise a duel of equals would last three seconds
    for (auto* fighter : playersIn(run)) {
      fighter->invulnerableUntilMs = world.nowMs + COUNTDOWN_MS;
      fighter->toughness = TOUGHNESS;
    }
  }
  void onRunSecond(Run& run) override {
    constexpr int LOADING_TIMEOUT_SECONDS = 20;  // a client that takes longer to load the map has lost
    bool mayStillLoad = world.now() < run.beganAt + LOADING_TIMEOUT_SECONDS;
    auto duelists = playersIn(run);
    // A duelist who is not on the map counts as fighting until the loading time has passed. A dead
    // one does not, not even during that time.
    auto isFighting = [=](auto* duelist) { return duelist->isAlive() && (duelist->isOnMap || mayStillLoad); };
    if (duelists.size() < std::size(CORNERS) || !std::ranges::all_of(duelists, isFighting)) decideMatch(run);
  }
  void onTimeUp(Run& run) override { decideMatch(run); }
  void decideMatch(Run& run) {
    // Compares shares, not points: 300 of 400 (0.75) beats 500 of 1000 (0.5). Whoever is not on
    // the map counts as 0.
    auto healthOf = [](const Player* duelist) { return duelist->isOnMap ? static_cast<double>(duelist->hp) / duelist->powers.maxHP : 0; };
    auto duelists = playersIn(run);
    std::ranges::sort(duelists, std::greater(), healthOf);
    // Somebody left alone wins whatever their health. Equal shares leave no winner, and both are
    // then scored as defeated.
    bool hasWinner = duelists.size() == 1 || healthOf(duelists[0]) > healthOf(duelists[1]);
    // Must be stored before the match ends, because scoreFight asks hasWon.
    if (hasWinner) winnerIdOf(run) = duelists[0]->id;
    endMatch(run);
  }
  bool hasWon(Run& run, Player& player) override { return winnerIdOf(run) == player.id; }
  void onLeaving(Run& run, Player& player) override {
    // Takes back what onArrival set for the duel.
    player.toughness = 1;
    // Leaving before the end is scored here, usually as a defeat because no winner is stored yet.
    // After the end, onEnded has done it, and scoring again would count the fight twice.
    if (run.state <= Run::running) scoreFight(run, player);
  }
  void onEnded(Run& run, Player& player) override { scoreFight(run, player); }
  // Empty because scoreFight gives out everything itself.
  Goods reward(Run&, Player&) override { return {}; }

  void scoreFight(Run& run, Player& player) {
    constexpr int SCORE_PER_WIN = 50, SCORE_PER_DEFEAT = -15;
    constexpr int PRESTIGE = 50, EXP_PER_LEVEL = 500;  // doubled for a win
    bool isWinner = hasWon(run, player);
    auto& record = recordOf(player);
    int factor = isWinner ? 2 : 1;
    // A defeat cannot push the score below 0: with 10 points left, the change is -10 instead of
    // -15.
    int scoreChange = isWinner ? SCORE_PER_WIN : std::max(SCORE_PER_DEFEAT, -record.score);
    // Near the daily limit, only the rest is paid: with 950 gained today, a win brings 50 instead
    // of 100.
    int gainedPrestige = std::min(PRESTIGE * factor, MAX_PRESTIGE_PER_DAY - record.prestigeToday);
    // Counted before the check below, so the 20th fight of the day still brings experience and the
    // 21st none.
    ++record.fightsToday;
    int exp = record.fightsToday <= FIGHTS_WITH_EXP_PER_DAY ? EXP_PER_LEVEL * player.level * factor : 0;
    // Booked before the message is built, so the player sees the new score and grade.
    record.score += scoreChange;
    record.prestigeToday += gainedPrestige;
    world.give(player, {prestige(gainedPrestige), experience(exp)});
    player.send(MessageType::ZX_QUIT_INFO, {.result = isWinner,
                                            .duan = gradeOf(record.score),
                                            .score = record.score,
                                            .addScore = scoreChange,
                                            .resultPrestige = gainedPrestige,
                                            .resultExp = exp});
  }

  PerHero<Record> records_{world, "duels"};
  bool wereDuelsFree_ = false;  // in the previous second
};

}  // namespace

void Features::addDuels(World& world) { world.feature<Duels>(); }

}  // namespace sandbox
