/*
 * Puts bots into a field and plays them there. bring() adds a bot and its entry in `all_`; step()
 * then moves each bot along its walk and, once `actsAt` has come, lets it act or revive. That one
 * time stamp serves as first delay, pause between decisions and time of revival. Each entry needs
 * its player in the world, so the two must be removed together.
 */
#include "sandbox/copies/fighters.h"

#include "data/static/hero/skill_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/fight.h"
#include "sandbox/bots/bots.h"
#include "sandbox/fight/fight.h"
#include "sandbox/map/sight.h"
#include "sandbox/map/travel.h"
#include "sandbox/world.h"

namespace sandbox {

Player& Fighters::bring(Field& field, const Hero& hero, Order order) {
  Hero who = hero;  // a copy, because callAway() may remove `hero`
  Powers powers = world.powers(who);
  world.bots.callAway(who.id);
  // Human heroes, and bots still in the world after callAway(), get a new id. The remainder strips
  // the number of an earlier double, so the third double of an id below DOUBLE is that id plus 3 *
  // DOUBLE.
  if (!who.isBot() || world.player(who.id)) who.id = who.id % DOUBLE + ++lastDouble_ * DOUBLE;
  who.mapId = field.mapId;
  who.mounted = false;

  auto& player = world.add(std::move(who));
  player.powers = powers;
  player.hp = powers.maxHP;
  player.side = order.side;
  player.field = &field;
  // The corrected place is also kept in the order, because rise() revives the bot there.
  player.place = order.place = field.ground->nearest(order.place);
  all_[player.id] = {order, {{player.place}, player.speed(), 0}, world.now + order.waits};
  world.sight.arrive(player);
  return player;
}

std::vector<Player*> Fighters::standingOn(const Field& field) {
  std::vector<Player*> found;
  for (auto& [id, player] : field.players)
    if (all_.contains(id)) found.push_back(player);
  return found;
}

void Fighters::dismiss(Player& player) {
  // Erasing an entry during an attack would break the loop in step(), from which act() strikes.
  all_.erase(player.id);
  world.leave(player);
}

void Fighters::dismissAll(const Field& field) {
  for (auto* player : standingOn(field)) dismiss(*player);
}

void Fighters::step() {
  for (auto& [id, one] : all_) {
    auto& player = *world.player(id);
    if (player.path.size() > 1) {
      player.path = one.walk.rest(world.now);
      world.travel.put(player, one.walk.at(world.now));
    }
    auto isPerson = [](auto& each) { return each.second->session != nullptr; };
    if (std::ranges::none_of(player.field->players, isPerson)) continue;  // bots stand still while all human players are disconnected
    if (one.order.fights && world.now >= one.actsAt) player.alive() ? act(player, one) : rise(player, one);
  }
}

void Fighters::died(Player& player, Fighter&) {
  // Players without an entry here are ignored. INT64_MAX keeps step() from ever reviving the bot.
  if (auto found = all_.find(player.id); found != all_.end())
    found->second.actsAt = found->second.order.risesAfter ? world.now + found->second.order.risesAfter : INT64_MAX;
}

Fighter* Fighters::nearestEnemy(Player& player) {
  Fighter* best = nullptr;
  auto consider = [&](Fighter& other) {
    // Ties go to the enemy found first, so a monster beats a player at the same distance.
    if (other.alive() && (!best || distance(player.place, other.place) < distance(player.place, best->place))) best = &other;
  };
  for (auto& [id, monster] : player.field->monsters)
    if (monster.row->canBeAttack() && (monster.side == 0 || monster.side != player.side)) consider(monster);
  for (auto& [id, other] : player.field->players)
    if (other->side != player.side && !other->hasResult && !all_.at(player.id).order.onlyMonsters) consider(*other);
  return best;
}

void Fighters::act(Player& player, One& one) {
  constexpr int64_t BLOW_EVERY_MS = 1200, LOOK_EVERY_MS = 500;
  constexpr double SHORTEST_REACH = 100;
  auto* enemy = nearestEnemy(player);
  auto* skill = Fight::plainSkill(player.hero.career % 10);
  // Set before the early returns, so that a bot that only walks or finds no enemy looks again
  // after half a second. A blow replaces it with the longer pause.
  one.actsAt = world.now + LOOK_EVERY_MS;
  if (one.goal) return walkTo(player, *one.goal);
  if (!enemy || !skill) return;
  double far = distance(player.place, enemy->place), reach = std::max<double>(skill->distance, SHORTEST_REACH);
  // The bot stops at 70% of its reach, so a small step of the enemy does not take it out of reach
  // again. With a reach of 100 and a distance of 400, it walks 330 / 400 of the way.
  if (far > reach) return walkTo(player, between(player.place, enemy->place, (far - reach * 0.7) / far));
  if (player.path.size() > 1) return;
  one.actsAt = world.now + BLOW_EVERY_MS;
  world.fight.strike(player, {enemy}, *skill, 1, enemy->place);
}

void Fighters::rise(Player& player, One& one) {
  player.hp = player.powers.maxHP;
  player.state = RoleState::common;
  world.tell(player, MessageType::PLAYER_RELIVE, PlayerRelive{player.id, one.order.place.x, one.order.place.y, player.hp});
  world.travel.put(player, one.order.place);
}

// Bots do not search for paths: if the straight way is blocked, the bot first steps aside.
void Fighters::walkTo(Player& player, MapPoint place) {
  auto& one = all_.at(player.id);
  auto& ground = *player.field->ground;
  if (!ground.free(player.place, place)) place = world.around(player.place, 120, 120);
  // If the side step is blocked too, the bot stays as it is until the next call.
  if (!ground.free(place) || !ground.free(player.place, place)) return;
  one.walk = {{player.place, place}, player.speed(), world.now};
  player.path = one.walk.path;
  world.tell(player, MessageType::PLAYER_MOVE, PlayerMove{player.id, 0, player.path});
}

template class Listed<Fighters>;

}  // namespace sandbox
