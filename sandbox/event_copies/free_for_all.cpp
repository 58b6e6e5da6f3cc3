/*
 * Provides the common moves of dungeons in which every hero has a side; Quiz and TreasureDig build
 * on it. Bots get a side, a place and a tally, and stand idle until the subclass sends them
 * somewhere with walkTo. Buffs are handed to world.fight, which is told how long they last, and
 * hasBuff shows whether a bot may walk. A subclass decides in castCopySkill what a skill does, and
 * castBack calls that same method later with the roles swapped.
 */
#include "sandbox/event_copies/free_for_all.h"

#include "data/static/copies/copy_template.h"
#include "protocol/fight.h"
#include "sandbox/bots/bots.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/dungeon_bots.h"
#include "sandbox/fight/fight.h"
#include "sandbox/map/gathering.h"
#include "sandbox/map/travel.h"

namespace sandbox {

void FreeForAll::onEntering(Run& run, Player& player) {
  TimedCopy::onEntering(run, player);
  // Set after the base class has run, so that this side is the one that stays.
  player.side = ownSide(player);
}

void FreeForAll::addBots(Run& run, int count, MapPoint place) {
  auto heroes = world.bots.nearLevel(run.mission->needLevel, count);
  for (auto [side, hero] : numbered(heroes)) {
    DungeonBots::Orders orders{.side = side, .place = world.randomPointNear(place, 220, 90), .isFighting = false};
    auto& rival = world.feature<DungeonBots>().addBot(run.zone, *hero, orders);
    run.tallies.try_emplace(rival.id);
  }
}

std::vector<Player*> FreeForAll::botsIn(Run& run) { return world.feature<DungeonBots>().botsOn(run.zone); }

void FreeForAll::walkTo(Player& rival, MapPoint place) {
  if (!rival.hasBuff(rooted)) world.feature<DungeonBots>().walkTo(rival, rival.zone->ground->nearestFree(place));
}

void FreeForAll::stopPlayer(Player& player) {
  world.gathering.start(player, 0);
  // Reads the path before it is cleared: only a bot that is still walking needs the order to stop
  // where it is.
  if (!player.session && player.path.size() > 1) world.feature<DungeonBots>().walkTo(player, player.place);
  player.path.clear();
}

void FreeForAll::showCast(Player& caster, Player& target, int skillId, std::optional<MapPoint> thrownTo) {
  MapPoint place = target.zone->ground->nearestFree(thrownTo.value_or(target.place));
  if (thrownTo) stopPlayer(target);
  TargetAttack::Target met{.id = target.id,
                           .kind = target.kind,
                           .hitBack = thrownTo ? JumpType::push : JumpType::none,
                           .hitBackTo = place,
                           .state = target.state};
  TargetAttack attack{.kind = caster.kind,
                      .attackerId = caster.id,
                      .skillId = skillId,
                      .skillLevel = 1,
                      .x = target.place.x,
                      .y = target.place.y,
                      .state = caster.state,
                      .targets = {met}};
  // Sent before the throw, since x and y must show where the target was hit and hitBackTo where it
  // lands.
  world.sendToViewers(target, MessageType::TARGET_ATTACK, attack);
  if (thrownTo) world.travel.relocate(target, place);
}

void FreeForAll::addBuff(Buff buff, Player& player, int seconds) {
  if (buff == rooted) stopPlayer(player);
  world.fight.addBuff(player, buff, seconds * int64_t{1000});
}

void FreeForAll::castBack(const Player& rival, const Player& culprit, int skillId) {
  if (rival.session) return;
  world.runAfter(BOT_REVENGE_DELAY_MS, [this, rivalId = rival.id, culpritId = culprit.id, skillId] {
    auto* caster = world.player(rivalId);
    auto* target = world.player(culpritId);
    // Five seconds later either hero may have left or changed maps, so everything is looked up and
    // checked again.
    if (!caster || !target || caster->zone != target->zone) return;
    auto* run = runOf(*target);
    if (run && run->state == Run::running) castCopySkill(*run, *caster, *target, skillId);
  });
}

}  // namespace sandbox
