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
#include "sandbox/event_copies/free_for_all.h"
#include "sandbox/fight/fight.h"
#include "sandbox/map/gathering.h"
#include "sandbox/map/sight.h"

namespace sandbox {
namespace {

// Keeps two numbers per digger: score is the copper found or stolen so far, and rewardedScore the
// part already paid out. The difference is what the player still carries, which is all that a
// thief can take from and all that is paid on leaving. Ranks and standings read score alone.
class TreasureDig : public FreeForAll {
 public:
  explicit TreasureDig(World& theWorld) : FreeForAll(theWorld, CopyId::TANBAO, {ActivityIconList::TANBAO}) {
    on(MessageType::TB_INFO, &TreasureDig::sendStanding);
    on(MessageType::TB_RANK, &TreasureDig::sendRanks);
  }

 private:
  static constexpr int CHEST_COLLECT_ID = 11490, CHEST_COUNT = 12, BOT_COUNT = 5;
  static constexpr int ROOTED_SECONDS = 4, SHIELDED_SECONDS = 15, LUCKY_SECONDS = 20;
  static constexpr int MAX_CHEST_DISTANCE = 90, THROW_DISTANCE = 260;

  void onBegin(Run& run) override {
    addBots(run, BOT_COUNT, run.zone.ground->middle());
    auto* row = allTemplates::collectTemplateList->getTemplate(CHEST_COLLECT_ID);
    // Without the table row there are no chests, and findChest then returns null for the bots.
    if (!row) return;
    for (int id = 1; id <= CHEST_COUNT; ++id) {
      auto& spot = run.zone.spots[id];
      // The last field, respawnsAtMs, is 0 for a chest that can be opened now.
      spot = {id, row, run.zone.ground->nearestFree(world.randomPointNear(run.zone.ground->middle(), 420, 220)), 0};
      world.sendToViewers(run.zone, spot.place, MessageType::MAP_COLLECT_UPDATE, {{world.sight.describe(spot)}});
    }
  }

  // Moves each bot one step per second: it finishes a chest it has opened long enough, opens one
  // within reach, or walks towards one. Rooted and walking bots are passed over, even if a chest
  // is near.
  void onRunSecond(Run& run) override {
    for (auto* rival : botsIn(run)) {
      if (rival->hasBuff(rooted) || rival->path.size() > 1) continue;
      auto* chest = findChest(run, *rival);
      if (rival->gatheredSpotId) {
        if (world.nowMs - rival->gatheringSinceMs >= run.zone.spots.at(rival->gatheredSpotId).row->collectTime)
          world.gathering.finish(*rival);
      } else if (chest && world.randomInt(1, 3) == 1) {
        if (distance(chest->place, rival->place) <= MAX_CHEST_DISTANCE) world.gathering.start(*rival, chest->id);
        else walkTo(*rival, world.randomPointNear(chest->place, 50, 30));
      }
    }
  }

  // The nearest chest for a bot. Bots leave the chests near a human player to that player.
  const Spot* findChest(Run& run, const Player& rival) {
    constexpr int PLAYER_CHEST_RADIUS = 220;
    const Spot* best = nullptr;
    for (auto& [id, spot] : run.zone.spots) {
      auto isNearChest = [&spot](auto* person) { return distance(person->place, spot.place) < PLAYER_CHEST_RADIUS; };
      // Skips emptied chests as well as those within 220 of a member. If that leaves none, the
      // result is null and the bot waits.
      if (spot.respawnsAtMs || std::ranges::any_of(copies().members(run), isNearChest)) continue;
      if (!best || distance(rival.place, spot.place) < distance(rival.place, best->place)) best = &spot;
    }
    return best;
  }

  // Rewards an opened chest, for bots too, though only a player with a session gets experience.
  // Copper goes to the score and is not paid yet.
  void onDeed(Player& player, const Deed& deed) override {
    if (deed.kind != Deed::gathered) return;
    auto* run = runOf(player);
    if (!run || run->state != Run::running) return;
    // Between half and one and a half times the mission's copper. Multiplying first keeps the
    // fraction: 100 copper and a roll of 7 give 70, or 140 with the lucky buff.
    int foundCopper = run->mission->copper * world.randomInt(5, 15) / 10;
    if (player.hasBuff(lucky)) {
      foundCopper *= 2;
      // One chest uses up the buff, even if time is left on it.
      world.fight.removeBuff(player, lucky);
      copies().sendToMembers(*run, MessageType::PLAYER_NOTICE, {.code = NoticeCode::tanbaoNamedNotice, .name = player.hero.name});
    }
    ++run->tallies[player.id].kills;
    if (player.session) copies().giveLoot(*run, player, {experience(run->mission->awardExp * weekendFactor(world))});
    addCopper(*run, player, foundCopper);
  }

  // The amount may be negative, as for the victim of a theft. Only this player is sent the new
  // standing.
  void addCopper(Run& run, Player& player, int amount) {
    run.tallies[player.id].score += amount;
    sendStanding(player);
  }

  void onEntering(Run& run, Player& player) override {
    FreeForAll::onEntering(run, player);
    auto& tally = run.tallies[player.id];
    // Undoes the 0 that onLeaving has set. Copper paid earlier counts for the rank again but
    // cannot be paid or stolen twice.
    tally.score = tally.rewardedScore;
  }

  // Pays the copper when the player leaves, because it can be stolen until then. The score becomes 0, so that absent players take no place
  // in the ranking from those who dig on; it is restored when they come back.
  void onLeaving(Run& run, Player& player) override {
    auto& tally = run.tallies[player.id];
    // With a score of 500 of which 200 are paid, 300 are due now and rewardedScore becomes 500.
    // Back with 500 and 100 more, the player is paid just 100 next time.
    int due = tally.score - tally.rewardedScore;
    tally.rewardedScore = tally.score;
    tally.score = 0;
    copies().giveLoot(run, player, {copper(due)});
  }

  bool castCopySkill(Run& run, Player& caster, Player& target, int skillId) override {
    using Skill = SkillTemplateList;
    if (run.state != Run::running) return true;
    // The shield does not block skills that its bearer casts on themselves.
    if (&caster != &target && target.hasBuff(shielded)) {
      world.showTip(caster, "对方有金钟护宝，法术无效");
      return true;
    }
    // At least 1, so that the division below is valid when both stand on the same point.
    double targetDistance = std::max(1.0, distance(caster.place, target.place));
    std::optional<MapPoint> thrownTo;
    // A factor above 1 goes past the target: at a distance of 130 it is 1 + 260 / 130 = 3, which
    // is 260 beyond the target.
    if (skillId == Skill::TANBAO3) thrownTo = pointBetween(caster.place, target.place, 1 + THROW_DISTANCE / targetDistance);
    showCast(caster, target, skillId, thrownTo);
    if (skillId == Skill::TANBAO1) stealCopper(run, caster, target);
    if (skillId == Skill::TANBAO2) addBuff(rooted, target, ROOTED_SECONDS);
    if (skillId == Skill::TANBAO4) addBuff(shielded, caster, SHIELDED_SECONDS);
    if (skillId == Skill::TANBAO5) addBuff(lucky, caster, LUCKY_SECONDS);
    return true;
  }

  // Steals a tenth of the copper that the victim carries.
  void stealCopper(Run& run, Player& thief, Player& victim) {
    // Rounded down, so a victim who carries fewer than 10 loses nothing and does not cast back.
    int loot = (run.tallies[victim.id].score - run.tallies[victim.id].rewardedScore) / 10;
    if (loot == 0) return world.showTip(thief, "对方还没有挖到铜币");
    addCopper(run, victim, -loot);
    addCopper(run, thief, loot);
    // Only a human thief is answered. Otherwise two bots could steal back and forth without end.
    if (thief.session) castBack(victim, thief, SkillTemplateList::TANBAO1);
  }

  void sendStanding(Player& player) {
    auto* run = runOf(player);
    if (!run) return;
    auto& tally = run->tallies[player.id];
    // At weekends, sends half of the experience, because the client itself doubles it.
    TbInfo message{{}, rankOf(*run, player.id), tally.score, tally.exp / weekendFactor(world)};
    auto diggerIds = heroesByScore(*run);
    for (auto [rank, id] : numbered(diggerIds))
      if (rank <= TbInfo::LEADER_COUNT) message.leaders.push_back({rank, world.hero(id)->name, run->tallies[id].score});
    player.send(MessageType::TB_INFO, message);
  }

  void sendRanks(Player& player) {
    auto* run = runOf(player);
    if (!run) return;
    TbRank message;
    auto diggerIds = heroesByScore(*run);
    for (auto [rank, id] : numbered(diggerIds))
      message.diggers.push_back({rank, world.hero(id)->name, run->tallies[id].kills, run->tallies[id].score});
    player.send(MessageType::TB_RANK, message);
  }

  Goods reward(Run& run, Player& player) override {
    // The first three get double the mission's items.
    return times(goodsOf(run.mission->getRewardItems()), rankOf(run, player.id) <= 3 ? 2 : 1);
  }

  void onEnded(Run& run, Player& player) override {
    auto& tally = run.tallies[player.id];
    // Rank and copper come from the score, so this relies on onLeaving not having set it to 0 yet.
    player.send(MessageType::TB_AWARD, {rankOf(run, player.id), tally.score, tally.exp, countsOf(tally.goods)});
  }
};

}  // namespace

void Features::addTreasureDig(World& world) { world.feature<TreasureDig>(); }

}  // namespace sandbox
