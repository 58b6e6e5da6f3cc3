/*
 * Provides the common moves of a dungeon in which every hero has a side: bringing in bots, showing
 * skills, and laying and lifting buffs. Buffs exist on the server only as end times in buffs_, and
 * each lay sets a timer that lifts the buff when its time is up. A held hero is stopped once, when
 * the buff is laid, and after that sendTo refuses to move a held bot. payBack answers a skill by
 * calling castLent with the roles swapped.
 */
#include "sandbox/event_copies/contest.h"

#include "data/static/copies/copy_template.h"
#include "protocol/fight.h"
#include "sandbox/bots/bots.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/fighters.h"
#include "sandbox/map/gathering.h"
#include "sandbox/map/travel.h"

namespace sandbox {

MapPoint Contest::arrival(Run& run, Player& player) {
  player.side = ownSide(player);
  return TimedCopy::arrival(run, player);
}

void Contest::bringRivals(Run& run, int count, MapPoint place) {
  for (int side = 1; auto* hero : world.bots.near(run.mission->needLevel, count)) {
    auto& rival = world.topic<Fighters>().bring(run.field, *hero, {.side = side++, .place = world.around(place, 220, 90), .fights = false});
    // An existing entry keeps its contents, because try_emplace never overwrites.
    run.shares.try_emplace(rival.id);
  }
}

std::vector<Player*> Contest::rivals(Run& run) { return world.topic<Fighters>().standingOn(run.field); }

void Contest::sendTo(Player& rival, MapPoint place) {
  if (!bears(held, rival)) world.topic<Fighters>().walkTo(rival, rival.field->ground->nearest(place));
}

void Contest::standStill(Player& player) {
  world.gathering.start(player, 0);
  // The test needs the old path, so clearing comes last.
  if (!player.session && player.path.size() > 1) world.topic<Fighters>().walkTo(player, player.place);
  player.path.clear();
}

void Contest::showCast(Player& by, Player& target, int skillId, std::optional<MapPoint> thrownTo) {
  constexpr int PUSHED = 4;  // the kind of jump that the client shows
  MapPoint place = target.field->ground->nearest(thrownTo.value_or(target.place));
  // Must come before the move: a walking bot is stopped by sending it to its current place.
  if (thrownTo) standStill(target);
  TargetAttack::Target met{target.id, target.kind, {}, thrownTo ? PUSHED : 0, place, target.state};
  world.tell(target, MessageType::TARGET_ATTACK, TargetAttack{by.kind, by.id, skillId, 1, target.place.x, target.place.y, by.state, {met}});
  if (thrownTo) world.travel.move(target, place);
}

void Contest::lay(Buff buff, Player& player, int seconds) {
  // Widening before the multiplication keeps it from overflowing an int.
  int64_t ms = seconds * int64_t{1000};
  if (buff == held) standStill(player);
  buffs_[{player.id, buff}] = world.now + ms;
  world.tell(player, MessageType::BUFF_UPDATE, BuffUpdate{player.kind, player.id, {{buff, true}}});
  world.after(ms, [this, key = std::pair{player.id, buff}] {
    // A buff laid at 0 for 4 s and again at 3 s ends at 7000: the timer at 4000 leaves it alone.
    if (!buffs_.contains(key) || buffs_[key] > world.now) return;  // the buff was removed or renewed before it ended
    buffs_.erase(key);
    if (auto* bearer = world.player(key.first)) lift(key.second, *bearer);
  });
}

void Contest::lift(Buff buff, Player& player) {
  buffs_.erase({player.id, buff});
  world.tell(player, MessageType::BUFF_UPDATE, BuffUpdate{player.kind, player.id, {{buff, false}}});
}

void Contest::payBack(const Player& rival, const Player& culprit, int skillId) {
  if (rival.session) return;
  // Keeps ids instead of references, because either hero may be gone when the timer fires.
  world.after(RIVAL_ANSWERS_AFTER, [this, rivalId = rival.id, culpritId = culprit.id, skillId] {
    auto *by = world.player(rivalId), *target = world.player(culpritId);
    auto* run = by && target && by->field == target->field ? runOf(*target) : nullptr;
    if (run && run->state == Run::running) castLent(*run, *by, *target, skillId);
  });
}

}  // namespace sandbox
