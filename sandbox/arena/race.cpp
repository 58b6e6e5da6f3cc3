// The races of the spirit realm, in which four heroes compete for the most damage to three bosses. A victory in the realm's first or second
// mission may open a race for half an hour.

#include <ranges>

#include "data/static/copies/copy_template.h"
#include "protocol/copy_kinds.h"
#include "protocol/daily.h"
#include "sandbox/arena/match.h"
#include "sandbox/copies/spirit_realm.h"

namespace sandbox {
namespace {

class Races : public Match {
 public:
  explicit Races(World& theWorld) : Match(theWorld, {CopyId::SHU_LINGJING, CopyId::HUA_LINGJING}, {}) {
    on(MessageType::SANDA_MATCHING, &Races::match);
    on(MessageType::SANDA_CANEL_MATCH, [this](Player& player) { searches.end(player); });
    on(MessageType::SANDA_COPY_INFO, &Races::showState);
  }

 private:
  static constexpr int OPEN_FOR = 30 * 60, BOSSES = 3, RACERS = 4;

  struct Windows {
    std::map<int, int> ends;  // by CopyId of the race: server time in seconds when the race closes
    void fields(auto& io) { io(ends); }
  };

  void did(Player& player, const Deed& deed) override {
    auto* run = deed.kind == Deed::copyWon && deed.what == CopyId::QIN_QI_LINGJING ? copies().runOf(player) : nullptr;
    if (!run || (!player.hero.onTrial() && world.chance(1, 3) > 1)) return;
    bool first = run->copy.missionIdToIndex(run->mission->missionId) == 1;
    windows_[player.id].ends[first ? CopyId::SHU_LINGJING : CopyId::HUA_LINGJING] = world.seconds() + OPEN_FOR;
    world.tip(player, first ? "书灵境开启了" : "画灵境开启了");
    loggedIn(player);
  }

  void loggedIn(Player& player) override {
    constexpr int FIRST_ICON = 27;
    for (auto [copyId, end] : windows_.read(player.id).ends)
      if (end > world.seconds())
        player.send(MessageType::WAR_TIME, WarTime{FIRST_ICON + (copyId == CopyId::HUA_LINGJING), 1, end - OPEN_FOR, end});
  }

  void match(Player& player, const CopyRequest& request) {
    auto& ends = windows_.read(player.id).ends;
    if (!ends.contains(request.copyId) || ends.at(request.copyId) <= world.seconds()) return world.refuse(player, "灵境已经关闭");
    if (!searches.isFree(player)) return world.refuse(player, "现在无法进入副本");
    player.send(MessageType::SANDA_MATCHING);
    searches.begin(player, request.copyId, [this, copyId = request.copyId](auto& people) {
      std::vector<Player*> able;
      for (auto* one : people | std::views::take(RACERS)) {
        if (world.topic<SpiritRealm>().takeTry(*one)) able.push_back(one);
        else searches.end(*one);
      }
      if (!able.empty()) openFor(able, copyId, RACERS);
    });
  }

  std::vector<Wave> plan(Run& run) override {
    std::vector<Wave> waves;
    for (int boss = 0; boss < BOSSES; ++boss) waves.push_back({Foe{run.mission->bossId + boss}});
    return waves;
  }

  void begin(Run& run) override {
    auto& player = *copies().members(run).front();
    for (auto* rival : world.bots.rivalsOf(player.hero, RACERS - run.members.size()))
      fighters().bring(run.field, *rival, {.place = world.around(player.place, 60, 120)});
    Match::begin(run);
  }

  void giveBack(Run&, int64_t heroId) override { world.topic<SpiritRealm>().giveTryBack(heroId); }

  void showState(Player& player) {
    auto* run = runOf(player);
    if (!run) return;
    SandaCopyInfo message{run->total - run->left, run->endsAt, {}};
    for (auto& [id, one] : run->field.players) message.damages.push_back({id, one->hero.server, one->hero.name, run->shares[id].damage});
    player.send(MessageType::SANDA_COPY_INFO, message);
  }

  // The player who has dealt the most damage gets double rewards.
  Goods reward(Run& run, Player& player) override {
    bool best = std::ranges::all_of(run.shares, [&](auto& each) { return each.second.damage <= run.shares.at(player.id).damage; });
    return times(goodsOf(run.mission->todayFirstAwards), best ? 2 : 1);
  }

  void ended(Run& run, Player& player) override {
    constexpr int STAY = 8;  // seconds from the end of the race until the dungeon closes
    run.endsAt = world.seconds() + STAY;
    if (run.state == Run::won) player.send(MessageType::SANDA_AWARD, SandaAward{countsOf(run.shares[player.id].goods)});
  }

  PerHero<Windows> windows_{world, "races"};
};

}  // namespace

template class Listed<Races>;

}  // namespace sandbox
