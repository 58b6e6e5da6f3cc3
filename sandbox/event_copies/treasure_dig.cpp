// The treasure dig, an event in which players and a few bots compete for copper from chests, which respawn. Five skills help them to get
// ahead of each other.
#include "data/static/copies/copy_template.h"
#include "data/static/hero/skill_template.h"
#include "data/static/world/collect_template.h"
#include "protocol/event_copies.h"
#include "protocol/notices.h"
#include "protocol/world.h"
#include "sandbox/copies/copies.h"
#include "sandbox/daily/double_rewards.h"
#include "sandbox/event_copies/contest.h"
#include "sandbox/map/gathering.h"
#include "sandbox/map/sight.h"

namespace sandbox {
namespace {

class TreasureDig : public Contest {
 public:
  explicit TreasureDig(World& theWorld) : Contest(theWorld, CopyId::TANBAO, {{17, at(15), at(15, 20)}}) {
    on(MessageType::TB_INFO, &TreasureDig::showStanding);
    on(MessageType::TB_RANK, &TreasureDig::showRanks);
  }

 private:
  static constexpr int CHEST = 11490, CHESTS = 12, RIVALS = 5;
  static constexpr int HELD_FOR = 4, SHIELDED_FOR = 15, LUCKY_FOR = 20;  // s
  static constexpr int AT_HAND = 90, THROWN = 260;  // px from which a rival opens a chest; px that a skill throws its target back

  void begin(Run& run) override {
    bringRivals(run, RIVALS, run.field.ground->middle());
    auto* row = allTemplates::collectTemplateList->getTemplate(CHEST);
    for (int id = 1; row && id <= CHESTS; ++id) {
      auto& spot = run.field.spots[id] = {id, row, run.field.ground->nearest(world.around(run.field.ground->middle(), 420, 220)), 0};
      world.tell(run.field, spot.place, MessageType::MAP_COLLECT_UPDATE, MapCollectUpdate{{world.sight.describe(spot)}});
    }
  }

  void second(Run& run) override {
    for (auto* rival : rivals(run)) {
      if (bears(held, *rival) || rival->path.size() > 1) continue;
      auto* chest = chestFor(run, *rival);
      if (rival->gathering) {
        if (world.now - rival->gatheringSince >= run.field.spots.at(rival->gathering).row->collectTime) world.gathering.take(*rival);
      } else if (chest && world.chance(1, 3) == 1) {
        if (distance(chest->place, rival->place) <= AT_HAND) world.gathering.start(*rival, chest->id);
        else sendTo(*rival, world.around(chest->place, 50, 30));
      }
    }
  }

  // The nearest chest for a bot. Bots leave the chests near a human player to that player.
  const Spot* chestFor(Run& run, const Player& rival) {
    constexpr int POLITE = 220;  // px around a player in which rivals leave the chests alone
    const Spot* best = nullptr;
    for (auto& [id, spot] : run.field.spots) {
      auto near = [&spot](auto* person) { return distance(person->place, spot.place) < POLITE; };
      if (spot.returnsAt || std::ranges::any_of(copies().members(run), near)) continue;
      if (!best || distance(rival.place, spot.place) < distance(rival.place, best->place)) best = &spot;
    }
    return best;
  }

  void did(Player& player, const Deed& deed) override {
    auto* run = deed.kind == Deed::gathered ? runOf(player) : nullptr;
    if (!run || run->state != Run::running) return;
    int found = run->mission->copper * world.chance(5, 15) / 10;
    if (bears(lucky, player)) {
      found *= 2;
      lift(lucky, player);
      copies().tell(*run, MessageType::PLAYER_NOTICE, PlayerNotice{.code = NoticeCode::tanbaoNamedNotice, .name = player.hero.name});
    }
    ++run->shares[player.id].kills;
    if (player.session) copies().gain(*run, player, {experience(run->mission->awardExp * weekendFactor(world))});
    pocket(*run, player, found);
  }

  void pocket(Run& run, Player& player, int amount) {
    run.shares[player.id].score += amount;
    showStanding(player);
  }

  MapPoint arrival(Run& run, Player& player) override {
    auto& own = run.shares[player.id];
    own.score = own.paid;
    return Contest::arrival(run, player);
  }

  // Pays the copper when the player leaves, because it can be stolen until then. The score becomes 0, so that absent players take no place
  // in the ranking from those who dig on; it is restored when they come back.
  void leaving(Run& run, Player& player) override {
    auto& own = run.shares[player.id];
    int due = own.score - own.paid;
    own.paid = std::exchange(own.score, 0);
    copies().gain(run, player, {copper(due)});
  }

  bool castLent(Run& run, Player& by, Player& target, int skillId) override {
    using Skill = SkillTemplateList;
    if (run.state != Run::running) return true;
    if (&by != &target && bears(shielded, target)) return world.tip(by, "对方有金钟护宝，法术无效"), true;
    double far = std::max(1.0, distance(by.place, target.place));
    showCast(by, target, skillId,
             skillId == Skill::TANBAO3 ? std::optional(between(by.place, target.place, 1 + THROWN / far)) : std::nullopt);
    if (skillId == Skill::TANBAO1) rob(run, by, target);
    if (skillId == Skill::TANBAO2) lay(held, target, HELD_FOR);
    if (skillId == Skill::TANBAO4) lay(shielded, by, SHIELDED_FOR);
    if (skillId == Skill::TANBAO5) lay(lucky, by, LUCKY_FOR);
    return true;
  }

  // Steals a tenth of the copper that the victim carries.
  void rob(Run& run, Player& thief, Player& victim) {
    int loot = (run.shares[victim.id].score - run.shares[victim.id].paid) / 10;
    if (loot == 0) return world.tip(thief, "对方还没有挖到铜币");
    pocket(run, victim, -loot);
    pocket(run, thief, loot);
    if (thief.session) payBack(victim, thief, SkillTemplateList::TANBAO1);
  }

  void showStanding(Player& player) {
    auto* run = runOf(player);
    if (!run) return;
    auto& own = run->shares[player.id];
    // At weekends, sends half of the experience, because the client itself doubles it.
    TbInfo message{{}, placeOf(*run, player.id), own.score, own.exp / weekendFactor(world)};
    for (int rank = 1; int64_t id : byScore(*run))
      if (rank <= 5) message.leaders.push_back({rank++, world.hero(id)->name, run->shares[id].score});
    player.send(MessageType::TB_INFO, message);
  }

  void showRanks(Player& player) {
    auto* run = runOf(player);
    if (!run) return;
    TbRank message;
    for (int rank = 1; int64_t id : byScore(*run))
      message.diggers.push_back({rank++, world.hero(id)->name, run->shares[id].kills, run->shares[id].score});
    player.send(MessageType::TB_RANK, message);
  }

  Goods reward(Run& run, Player& player) override {
    return times(goodsOf(run.mission->getRewardItems()), placeOf(run, player.id) <= 3 ? 2 : 1);
  }

  void ended(Run& run, Player& player) override {
    auto& own = run.shares[player.id];
    player.send(MessageType::TB_AWARD, TbAward{placeOf(run, player.id), own.score, own.exp, countsOf(own.goods)});
  }
};

}  // namespace

template class Listed<TreasureDig>;

}  // namespace sandbox
