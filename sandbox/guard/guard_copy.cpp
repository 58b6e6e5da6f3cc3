// The guard dungeon, with fifty waves of monsters. Each wave has a time limit: monsters that survive it hurt the fairy and despawn.
// Kills earn the team points, which the players spend on summoning guards.
#include "data/static/copies/copy_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/fight.h"
#include "protocol/guard.h"
#include "protocol/world.h"
#include "sandbox/copies/copies.h"
#include "sandbox/fight/fight.h"

namespace sandbox {
namespace {

// Each wave runs from beginNextWave() until either onMonsterSlain() finds no attacker left or
// onTimeUp() removes the survivors; both then call beginNextWave() again, unless the fairy has
// fallen. One object serves all runs, so whatever belongs to a single run must be kept in its
// Defence or in the Run itself.
class GuardCopy : public CopyKind {
 public:
  explicit GuardCopy(World& theWorld) : CopyKind(theWorld, {CopyId::DEFENED}, {.waves = 0}) {
    on(MessageType::COPY_NPCHPUPDATE, &GuardCopy::sendTeam);
    on(MessageType::COPY_NPCCALL, &GuardCopy::summonGuard);
    on(MessageType::COPY_NPCUPDATE, &GuardCopy::upgradeGuard);
  }

 private:
  static constexpr int WAVE_COUNT = GuardCopyInfo::WAVE_COUNT, MONSTERS_PER_WAVE = 3, WAVES_PER_BOSS = 5, FAIRY_ID = 102023;
  static constexpr int TEAM_SIDE = 1, POINTS_PER_KILL = 10, DAMAGE_PER_SURVIVOR = 10;
  struct Defence {
    // `hp` is the fairy's health as the team sees it, and only onTimeUp() lowers it. `score` is
    // the team's shared purse, separate from the points in each player's tally, which spending
    // does not touch.
    int hp = 100, score = 0;
    std::map<GuardKind::Kind, int> stars{{GuardKind::defender, 1}, {GuardKind::attacker, 1}};  // star level of each kind of guard
    std::vector<std::pair<GuardKind::Kind, Monster*>> summoned;
    // The attackers of the current wave only. The dead ones stay in the list until the next wave
    // clears it, so users must look for living ones through firstAttacker().
    std::vector<Monster*> attackers;
  };
  static Defence& defenceOf(Run& run) { return dataOf<Defence>(run); }

  // The fairy stands 220 to one side of the middle, while the attackers appear around a point 160
  // to the other side.
  static MapPoint fairyPlace(const Run& run) { return {run.zone.ground->middle().x - 220, run.zone.ground->middle().y}; }

  void onEntering(Run&, Player& player) override { player.side = TEAM_SIDE; }

  // Here, `leftCount` is the number of waves that have begun, which the client shows as the current wave. `totalCount` is the number of all
  // waves.
  void onBegin(Run& run) override {
    run.totalCount = WAVE_COUNT;
    copies().spawn(run, {.monsterId = FAIRY_ID, .side = TEAM_SIDE}, fairyPlace(run));
    beginNextWave(run);
  }

  void onArrival(Run& run, Player&) override { sendGuards(run); }

  // After a victory, the client asks the player whether to leave. If a dead player revives, the map is loaded again, which closes this
  // question. The client's new panel then sends COPY_TIMEUPDATE, and the answer brings the question back.
  void onDeed(Player& player, const Deed& deed) override {
    if (deed.kind != MessageType::COPY_TIMEUPDATE) return;
    auto* run = runOf(player);
    if (run && run->state == Run::won) player.send(MessageType::TRY_COPY_COMPLETE);
  }

  void beginNextWave(Run& run) {
    // Victory is decided when a wave after the last one is asked for. The last wave therefore also
    // counts as won if its time runs out while the fairy still has hp.
    if (run.leftCount == WAVE_COUNT) return copies().endRun(run, Run::won);
    run.waveNumber = run.leftCount;  // number of waves before this one
    ++run.leftCount;
    auto& attackers = defenceOf(run).attackers;
    attackers.clear();
    MapPoint middle = run.zone.ground->middle();
    // The monsters gain one level every two waves, but never exceed the weakest member. With a
    // needLevel of 30, wave 9 has level 34, or 32 if the lowest member is at 32. There must be at
    // least one member.
    int lowestLevel = std::ranges::min(copies().members(run), {}, &Player::level)->level;
    int level = std::min(run.mission->needLevel + run.leftCount / 2, lowestLevel);
    bool hasBoss = run.leftCount % WAVES_PER_BOSS == 0;
    for (int i = 0; i < MONSTERS_PER_WAVE; ++i) {
      // In waves 5, 10, 15 and so on, the boss takes the place of the first monster, so the number
      // of monsters stays the same.
      int monsterId = i == 0 && hasBoss ? run.mission->bossId : GHOST_ID;
      MapPoint place = world.randomPointNear({middle.x + 160, middle.y}, 70, 110);
      auto* monster = copies().spawn(run, {.monsterId = monsterId, .level = level}, place);
      if (!monster) continue;
      // Spreads the monsters over the members in turn: with two members, the targets are the
      // first, the second and the first again.
      monster->targetId = run.members[static_cast<size_t>(i) % run.members.size()];
      attackers.push_back(monster);
    }
    copies().sendToMembers(run, MessageType::COPY_MONSTER_COUNT, {run.leftCount, run.totalCount});
    copies().setClock(run, run.copy.copyTime);
  }

  static Monster* firstAttacker(Run& run) { return firstWith(defenceOf(run).attackers, true, &Monster::isAlive); }

  // Points are given for each kill, but loot only once the whole wave is dead, so a wave that ends
  // by time gives none. The loot must come before beginNextWave(), which may end the run.
  void onMonsterSlain(Run& run, Monster&, Player& killer) override {
    run.tallies[killer.id].score += POINTS_PER_KILL;
    defenceOf(run).score += POINTS_PER_KILL;
    if (firstAttacker(run)) return;
    for (auto* player : copies().members(run))
      copies().giveLoot(run, *player, {experience(run.mission->awardExp), copper(run.mission->copper)});
    beginNextWave(run);
  }

  void onTimeUp(Run& run) override {
    // Each survivor costs the fairy 10 hp, so three of them bring her from 100 to 70. Setting the
    // monster's hp to 0 lets the loop move on to the next one. No kill is reported here, so
    // survivors earn the team no points.
    while (auto* monster = firstAttacker(run)) {
      defenceOf(run).hp = std::max(0, defenceOf(run).hp - DAMAGE_PER_SURVIVOR);
      monster->hp = 0;
      monster->respawnsAtMs = NEVER;
      world.sendToViewers(*monster, MessageType::TARGET_UPDATE_BLOOD, {monster->kind, monster->id, false, 0});
    }
    if (defenceOf(run).hp > 0) return beginNextWave(run);
    for (auto* player : copies().members(run)) world.showTip(*player, "仙子伤重，守护失败");
    copies().endRun(run, Run::lost);
  }

  // Every summoned guard strikes once per call. The target is looked up anew for each guard,
  // because the one before may have killed it and a kill can start the next wave, which replaces
  // the attackers. A guard is no player, so the first member is named as the killer.
  void onRunSecond(Run& run) override {
    auto* skill = Fight::basicAttackOf(CareerType::careerNone);
    for (auto [kind, guard] : defenceOf(run).summoned) {
      auto* monster = firstAttacker(run);
      if (!monster || !skill) return;
      world.fight.strike({*guard, *skill, 4 * defenceOf(run).stars[kind]}, {monster}, monster->place);
      if (!monster->isAlive()) world.callHook(&Feature::onMonsterKilled, *monster, *copies().members(run).front());
    }
  }

  // Takes the points at once when there are enough. Callers therefore make their other checks
  // first, so that a refused request costs nothing.
  bool payWithScore(Run& run, Player& player, int score) {
    if (defenceOf(run).score < score) {
      world.refuse(player, "积分不足");
      return false;
    }
    defenceOf(run).score -= score;
    return true;
  }

  // The kind comes straight from the client's request. It is looked up with contains() first,
  // since stars[kind] would add an unknown kind to the map. A null run also gives nullptr, so
  // callers that get a row may use the run.
  const DefCopyMonsterTemplateInfo* guardRow(Run* run, GuardKind::Kind kind, int extraStars = 0) {
    bool isKnown = run && defenceOf(*run).stars.contains(kind);
    return isKnown ? allTemplates::defCopyMonsterTemplateList->getMonster(kind, defenceOf(*run).stars[kind] + extraStars) : nullptr;
  }

  void summonGuard(Player& player, const CopyChoiceRequest& request) {
    GuardKind::Kind kind{request.choice};
    auto* run = runOf(player);
    auto* row = guardRow(run, kind);
    if (!row || std::ssize(defenceOf(*run).summoned) >= CalledGuards::MAX_CALLS) return world.refuse(player, "现在无法召唤");
    if (!payWithScore(*run, player, row->score)) return;
    MapPoint place = world.randomPointNear(run->zone.ground->middle(), 60, 130);
    if (auto* guard = copies().spawn(*run, {.monsterId = row->monsterId, .side = TEAM_SIDE}, place))
      defenceOf(*run).summoned.emplace_back(kind, guard);
    sendGuards(*run);
  }

  void upgradeGuard(Player& player, const CopyChoiceRequest& request) {
    GuardKind::Kind kind{request.choice};
    auto* run = runOf(player);
    auto* row = guardRow(run, kind);
    // The current row holds the price of the upgrade. The row one star higher is needed only to
    // show that such a level exists.
    if (!row || !guardRow(run, kind, 1)) return world.refuse(player, "现在无法升星");
    if (!payWithScore(*run, player, row->updateScore)) return;
    // Guards already summoned profit too, because onRunSecond() reads the stars at every strike.
    ++defenceOf(*run).stars[kind];
    sendGuards(*run);
  }

  void sendGuards(Run& run) {
    GuardStars stars;
    CalledGuards summoned;
    for (auto [kind, star] : defenceOf(run).stars) stars.stars.push_back({kind, star});
    // One entry per guard, not per kind: two defenders and one attacker give three entries.
    for (auto [kind, guard] : defenceOf(run).summoned) summoned.kinds.push_back(kind);
    copies().sendToMembers(run, MessageType::COPY_NPCCALLLIST, stars);
    copies().sendToMembers(run, MessageType::COPY_NPCCALLEDLIST, summoned);
    for (auto* player : copies().members(run)) sendTeam(*player);
  }

  void sendTeam(Player& player) {
    auto* run = runOf(player);
    if (!run) return;
    GuardCopyInfo message{defenceOf(*run).hp, {}, defenceOf(*run).score};
    auto addMember = [&](const Hero& hero) {
      message.members.push_back({hero.career, hero.level, run->tallies[hero.id].score, hero.name});
    };
    for (auto& [id, member] : run->zone.players) addMember(member->hero);
    for (auto& [id, absence] : run->disconnected) addMember(*world.hero(id));  // keeps the row of a member who can still come back
    player.send(MessageType::COPY_NPCHPUPDATE, message);
  }

  Goods reward(Run& run, Player&) override { return goodsOf(run.mission->getRewardItems()); }

  void onLeaving(Run& run, Player& player) override {
    auto& tally = run.tallies[player.id];
    // After a victory waveNumber is still one short, because it counts the waves before the last
    // one begun. In a run left during wave 5 it is 4.
    player.send(MessageType::COPY_DEFENCEDAWARD, {.copyId = run.copy.copyId,
                                                  .wave = run.state == Run::won ? WAVE_COUNT : run.waveNumber,
                                                  .copper = tally.copper,
                                                  .exp = tally.exp,
                                                  .goods = countsOf(tally.goods)});
  }
};

}  // namespace

void Features::addGuardCopy(World& world) { world.feature<GuardCopy>(); }

}  // namespace sandbox
