// The races of the spirit realm, in which four heroes compete for the most damage to three bosses. A victory in the realm's first or second
// mission may open a race for half an hour.

#include "protocol/race.h"

#include <ranges>

#include "data/static/copies/copy_template.h"
#include "protocol/daily.h"
#include "sandbox/arena/match.h"
#include "sandbox/copies/spirit_realm.h"

namespace sandbox {
namespace {

// A victory in the spirit realm stores the end of a time window for the hero. While it lasts,
// startSearch() accepts the player, and startRace() takes a try of the spirit realm from each
// racer before the run opens. onBegin() fills the free places with bots, and the damage tallies of
// the run decide in reward() who gets the double amount.
class Races : public Match {
 public:
  explicit Races(World& theWorld) : Match(theWorld, {CopyId::SHU_LINGJING, CopyId::HUA_LINGJING}, {}) {
    on(MessageType::SANDA_MATCHING, &Races::startSearch);
    on(MessageType::SANDA_CANEL_MATCH, [this](Player& player) { searches.stop(player); });
    on(MessageType::SANDA_COPY_INFO, &Races::showState);
  }

 private:
  static constexpr int OPEN_SECONDS = 30 * 60, BOSS_COUNT = SandaCopyInfo::BOSS_COUNT, RACER_COUNT = 4;

  struct Windows {
    std::map<int, int> endsAtSeconds;  // by CopyId of the race
    void fields(auto& io) { io(endsAtSeconds); }
  };

  void onDeed(Player& player, const Deed& deed) override {
    if (deed.kind != Deed::copyWon || deed.objectId != CopyId::QIN_QI_LINGJING) return;
    auto* run = copies().runOf(player);
    if (!run) return;
    // A hero on trial opens a race with each such victory, others with one in three on average.
    bool opensRace = player.hero.isOnTrial() || world.randomInt(1, 3) == 1;
    if (!opensRace) return;
    bool isFirstMission = run->copy.missionIdToIndex(run->mission->missionId) == 1;
    // A new victory in the same mission replaces the old end, so the window lasts half an hour
    // from the latest one and does not add up.
    windows_[player.id].endsAtSeconds[isFirstMission ? CopyId::SHU_LINGJING : CopyId::HUA_LINGJING] = world.nowSeconds() + OPEN_SECONDS;
    world.showTip(player, isFirstMission ? "书灵境开启了" : "画灵境开启了");
    sendOpenRaces(player);
  }

  void onLogin(Player& player) override { sendOpenRaces(player); }

  // Closed windows stay in the map but are not sent. Only the end is stored, and the start is
  // derived from it: an end at second 5400 gives a start at 3600.
  void sendOpenRaces(Player& player) {
    for (auto [copyId, end] : windows_.read(player.id).endsAtSeconds) {
      int icon = copyId == CopyId::HUA_LINGJING ? ActivityIconList::LINGSHI_2 : ActivityIconList::LINGSHI_1;
      if (end > world.nowSeconds()) player.send(MessageType::WAR_TIME, {icon, WarTime::running, end - OPEN_SECONDS, end});
    }
  }

  void startSearch(Player& player, const CopyRequest& request) {
    int endsAtSeconds = valueAt(windows_.read(player.id).endsAtSeconds, request.copyId);
    if (endsAtSeconds <= world.nowSeconds()) return world.refuse(player, "灵境已经关闭");
    if (!searches.isFree(player)) return world.refuse(player, "现在无法进入副本");
    player.send(MessageType::SANDA_MATCHING);
    // The copyId is captured by value because the callback can run after the request is gone.
    searches.start(player, request.copyId, [this, copyId = request.copyId](auto& players) { startRace(players, copyId); });
  }

  void startRace(const std::vector<Player*>& players, int copyId) {
    std::vector<Player*> racers;
    // Tries are taken only now, so searching alone costs nothing. Whoever has none left drops out
    // of the search, and the others race without that player. If nobody remains, no run is opened.
    for (auto* player : players | std::views::take(RACER_COUNT)) {
      if (world.feature<SpiritRealm>().useTry(*player)) racers.push_back(player);
      else searches.stop(*player);
    }
    if (!racers.empty()) openRunFor(racers, copyId, RACER_COUNT);
  }

  std::vector<Wave> planWaves(Run& run) override {
    std::vector<Wave> waves;
    // Each boss is a wave of its own, with consecutive ids: a bossId of 100 gives 100, 101 and
    // 102.
    for (int boss = 0; boss < BOSS_COUNT; ++boss) waves.push_back({Foe{run.mission->bossId + boss}});
    return waves;
  }

  void onBegin(Run& run) override {
    // There is a first member because startRace() opens no run without racers. That member's hero
    // is the measure for choosing the rivals.
    auto& player = *copies().members(run).front();
    // One human racer gets up to 3 bots, and four get none.
    for (auto* rival : world.bots.rivalsOf(player.hero, RACER_COUNT - run.members.size()))
      dungeonBots().addBot(run.zone, *rival, {.place = world.randomPointNear(player.place, 60, 120)});
    Match::onBegin(run);
  }

  void refundEntry(Run&, int64_t heroId) override { world.feature<SpiritRealm>().refundTry(heroId); }

  void showState(Player& player) {
    auto* run = runOf(player);
    if (!run) return;
    SandaCopyInfo message{run->totalCount - run->leftCount, run->endsAt, {}};
    // The lookup in the tallies creates an entry with no damage for a racer who has not hit a boss
    // yet, so that racer is listed too.
    for (auto& [id, racer] : run->zone.players)
      message.damages.push_back({id, racer->hero.server, racer->hero.name, run->tallies[id].damage});
    player.send(MessageType::SANDA_COPY_INFO, message);
  }

  // The player who has dealt the most damage gets double rewards.
  Goods reward(Run& run, Player& player) override {
    int64_t damage = run.tallies.at(player.id).damage;
    // Compares with every tally, including the player's own. Racers who tie for the lead all win:
    // with 500, 500 and 300 damage, the first two get double rewards.
    bool isWinner = std::ranges::all_of(run.tallies, [&](auto& entry) { return entry.second.damage <= damage; });
    return times(goodsFor(player.hero, run.mission->todayFirstAwards), isWinner ? 2 : 1);
  }

  void onEnded(Run& run, Player& player) override {
    constexpr int RESULT_STAY_SECONDS = 8;
    run.endsAt = world.now() + RESULT_STAY_SECONDS;
    if (run.state == Run::won) player.send(MessageType::SANDA_AWARD, {countsOf(run.tallies[player.id].goods)});
  }

  PerHero<Windows> windows_{world, "races"};
};

}  // namespace

void Features::addRaces(World& world) { world.feature<Races>(); }

}  // namespace sandbox
