/*
 * Keeps clients informed about what their players can see on a map, and builds the records that
 * describe it. enterView puts a player on the map and sends everything in view; after a move,
 * refreshView compares the old place with the new one and sends only the difference; leaveView
 * takes the player off again. The describe methods turn the current state into protocol records.
 * Looks are assembled in figure, where features contribute through the fillFigure hook, Sight
 * itself among them.
 */
#include "sandbox/map/sight.h"

#include <algorithm>
#include <cmath>

#include "data/static/world/collect_template.h"
#include "data/static/world/monster_template.h"
#include "sandbox/bots/bots.h"
#include "sandbox/fight/fight.h"
#include "sandbox/tasks/quests.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int DEFAULT_MONSTER_SIDE = 100;  // fighters cannot attack their own side

Sight::Sight(World& theWorld) : Feature(theWorld) {
  // A client asks about a monster that it does not know, and gets its description.
  on(MessageType::MAP_MONSTER_MOVE, [this](Player& player, auto& request) {
    if (!player.isOnMap) return;
    // A monster that is dead or not in the player's zone gets no answer.
    auto* monster = findIn(player.zone->monsters, request.monsterId);
    if (monster && monster->isAlive()) player.send(MessageType::MAP_MONSTER_INFO_UPDATE, {{describe(*monster, player)}});
  });
}

// May be called again for a player who is already on the map: everything is then sent anew, but
// the map is not filled with bots and onMapEntered is not called a second time.
void Sight::enterView(Player& player) {
  if (!player.zone) return;
  if (player.session && !player.isOnMap) world.bots.fillMap(*player.zone);
  bool wasOnMap = std::exchange(player.isOnMap, true);
  player.zone->players[player.id] = &player;
  player.send(MessageType::MAP_ROUND_INFO, {VIEW_DISTANCE_CELLS});
  MapUserAdd visiblePlayers{{describe(player)}};  // the list has to begin with the player who receives it
  for (auto& [id, other] : player.zone->players)
    if (other != &player && other->isOnMap && isInView(other->place, player.place)) visiblePlayers.players.push_back(describe(*other));
  player.send(MessageType::MAP_USER_ADD, visiblePlayers);
  sendThings(player);
  world.sendToViewers(player, MessageType::MAP_USER_ADD, {{describe(player)}}, &player);
  // Comes last, so that features act when the player is registered in the zone and the
  // descriptions have been sent.
  if (!wasOnMap) world.callHook(&Feature::onMapEntered, player);
}

// A player who is in the zone but not yet on the map is removed silently, because nobody has been
// told to show them. player.zone stays set, and the message to the viewers still needs it.
void Sight::leaveView(Player& player) {
  if (!player.zone) return;
  player.zone->players.erase(player.id);
  if (!player.isOnMap) return;
  player.isOnMap = false;
  world.sendToViewers(player, MessageType::MAP_USER_REMOVE, {{player.id}});
}

// The caller must have set player.place to the new place already. Players who were in view before
// and still are get nothing from here.
void Sight::refreshView(Player& player, MapPoint previousPlace) {
  if (!player.isOnMap) return;
  for (auto& [id, other] : player.zone->players) {
    if (other == &player || !other->isOnMap) continue;
    bool wasInView = isInView(other->place, previousPlace);
    bool isNowInView = isInView(other->place, player.place);
    if (wasInView == isNowInView) continue;
    // One comparison serves both directions: each of the two gets the other added or removed.
    for (auto [viewer, figure] : {std::pair{&player, other}, {other, &player}}) {
      if (isNowInView) viewer->send(MessageType::MAP_USER_ADD, {{describe(*figure)}});
      else viewer->send(MessageType::MAP_USER_REMOVE, {{figure->id}});
    }
  }
  sendThings(player, &previousPlace);
}

// Without a previous place, everyone who has the monster in view gets its description, as for one
// that has just appeared. With one, only those who did not see it from there do. Expects
// monster.place to be the new place.
void Sight::refreshView(const Monster& monster, std::optional<MapPoint> previousPlace) {
  if (!monster.isAlive()) return;
  for (auto& [id, player] : monster.zone->players) {
    bool isVisible = player->isOnMap && isInView(player->place, monster.place);
    bool wasVisible = previousPlace && isInView(player->place, *previousPlace);
    if (isVisible && !wasVisible) player->send(MessageType::MAP_MONSTER_INFO_UPDATE, {{describe(monster, *player)}});
  }
}

// Sends the player all monsters, drops and gathering spots in view. With a previous place, sends only those that were not in view from
// there. The client itself removes what gets out of view.
void Sight::sendThings(Player& player, const MapPoint* previousPlace) {
  auto isNew = [&](MapPoint place) { return isInView(place, player.place) && !(previousPlace && isInView(place, *previousPlace)); };
  MapMonsterInfoUpdate monsters;
  // Uses the point that a walking monster has reached by now, the same one that describe puts into
  // the record.
  for (auto& [id, monster] : player.zone->monsters)
    if (monster.isAlive() && isNew(monster.walk.placeAt(world.nowMs))) monsters.monsters.push_back(describe(monster, player));
  auto distanceTo = [&](auto& monster) { return std::hypot(monster.x - player.place.x, monster.y - player.place.y); };
  std::ranges::sort(monsters.monsters, {}, distanceTo);  // nearest first, because a client shows them one after the other
  if (!monsters.monsters.empty()) player.send(MessageType::MAP_MONSTER_INFO_UPDATE, monsters);
  TargetDropitemAdd drops;
  for (auto& [id, drop] : player.zone->drops)
    if (isNew(drop.place)) drops.drops.push_back(describe(drop));
  if (!drops.drops.empty()) player.send(MessageType::TARGET_DROPITEM_ADD, drops);
  MapCollectUpdate spots;
  // Spots waiting to respawn are left out; Gathering::stepMap announces them when they are back.
  for (auto& [id, spot] : player.zone->spots)
    if (!spot.respawnsAtMs && isNew(spot.place)) spots.points.push_back(describe(spot));
  if (!spots.points.empty()) player.send(MessageType::MAP_COLLECT_UPDATE, spots);
}

void Sight::sendAppearance(const Player& player) {
  if (!player.zone) return;
  PlayerStyleUpdate style;
  style.userId = player.id;
  style.warState = player.side;
  style.nick = player.hero.name;
  style.look = look(player.hero);
  // Titles, marriage and oath are not set by describe itself but by features in its fillAppearance
  // hook, so the whole description is built to get them.
  auto entry = describe(player);
  style.titles = entry.titles;
  style.married = entry.married;
  style.partner = entry.partner;
  style.sworn = entry.sworn;
  style.oath = entry.oath;
  style.speed = player.speed();
  style.currentHP = player.hp;
  style.maxHP = player.powers.maxHP;
  world.sendToViewers(player, MessageType::PLAYER_STYLE_UPDATE, style);
}

// Keeps at most one style per slot by removing the old one first. A styleId of 0 therefore just
// clears the slot.
void wear(LookRecord& look, CharacterInfo::Style slot, int styleId) {
  std::erase_if(look.styles, [&](auto& style) { return style.slot == slot; });
  if (styleId) look.styles.push_back({slot, styleId});
}

void Sight::fillFigure(const Hero& hero, FigureRecord& figure) {
  // The numbers are the keys under which hero.items holds the worn pieces. If nothing is worn
  // there, the slot keeps what the figure already has.
  for (auto [slot, equipmentSlot] : {std::pair{CharacterInfo::cloth, 1}, {CharacterInfo::weapon, 5}})
    if (auto* worn = findIn(hero.items, equipmentSlot)) wear(figure.look, slot, worn->templateId);
  wear(figure.look, CharacterInfo::foot, hero.footprintId);
  figure.look.mounted = hero.isMounted;
}

// Builds the whole figure, because other features may change the look in their fillFigure hooks,
// too.
LookRecord Sight::look(const Hero& hero) const { return figure(hero).look; }

FigureRecord Sight::figure(const Hero& hero) const {
  FigureRecord figure;
  figure.nick = hero.name;
  figure.sex = hero.isMale();
  figure.level = hero.level;
  figure.career = hero.career;
  figure.pkMode = Fight::modeOf(hero);
  figure.serverId = hero.server;
  figure.combinedServerId = hero.server;
  figure.combat = world.powers(hero).combat();
  figure.vipLevel = hero.vipLevel();
  // Runs after the basic values are set, so that features can read or replace them.
  world.callHook(&Feature::fillFigure, hero, figure);
  return figure;
}

LinkRecord Sight::link(const Hero& hero) const {
  return {.serverId = hero.server,
          .combinedServerId = hero.server,
          .userId = hero.id,
          .nick = hero.name,
          .career = hero.career,
          .level = hero.level};
}

MapUserAdd::Player Sight::describe(const Player& player) const {
  Appearance entry;
  entry.userId = player.id;
  entry.warState = player.side;
  entry.maxHP = player.powers.maxHP;
  entry.currentHP = player.hp;
  entry.figure = figure(player.hero);
  entry.speed = player.speed();
  entry.place = player.place;
  entry.state = player.state;
  entry.passedIndex = player.passedCorner;
  entry.path = player.path;
  // A path that ends where the player is has been walked to its end and counts as standing.
  bool isStanding = player.path.size() < 2 || player.path.back() == player.place;
  if (isStanding && player.facing != MapPoint{}) {
    // A direction is expressed as a tiny path that ends at the player's place: standing at (500,
    // 300) and facing (0, 1) gives (500, 299) to (500, 300). A facing of (0, 0) leaves the path as
    // it is.
    MapPoint behind{player.place.x - player.facing.x, player.place.y - player.facing.y};
    entry.path = {behind, player.place};
  }
  world.callHook(&Feature::fillAppearance, player, entry);
  return entry;
}

MapMonsterInfoUpdate::Monster Sight::describe(const Monster& monster) const {
  MapMonsterInfoUpdate::Monster entry;
  // Place and remaining path are both taken at world.nowMs, so that they fit together.
  auto place = monster.walk.placeAt(world.nowMs);
  entry.monsterId = static_cast<int>(monster.id);
  entry.templateId = monster.row->monsterId;
  entry.warState = monster.side ? monster.side : DEFAULT_MONSTER_SIDE;
  entry.x = place.x;
  entry.y = place.y;
  entry.maxHP = monster.powers.maxHP;
  entry.currentHP = monster.hp;
  entry.speed = monster.walk.speed;
  entry.state = monster.state;
  entry.path.points = monster.walk.remainingPath(world.nowMs);
  // True for a monster that has nothing left to walk.
  entry.path.isInstant = entry.path.points.empty();
  return entry;
}

// Heroes who have ended the white dragon's watch see it asleep.
MapMonsterInfoUpdate::Monster Sight::describe(const Monster& monster, const Player& viewer) const {
  constexpr int DRAGON_ID = 8004, SLEEPING_DRAGON_ID = 8005;
  auto entry = describe(monster);
  // Changes only this viewer's record. The monster itself keeps its template, so other players on
  // the same map can see it awake.
  if (entry.templateId == DRAGON_ID && viewer.hero.hasMetGoals(Quests::DRAGON_QUEST)) entry.templateId = SLEEPING_DRAGON_ID;
  return entry;
}

TargetDropitemAdd::Drop Sight::describe(const Drop& drop) const {
  return {.dropId = drop.id,
          .kind = 1,
          .templateId = drop.templateId,
          .ownerId = drop.ownerId,
          .x = drop.place.x,
          .y = drop.place.y,
          .state = drop.ownerId ? 1 : 0};
}

// Also describes a spot that has just been emptied: Gathering::finish sets respawnsAtMs before
// sending this, so `exists` is false. stepMap resets it to 0 first, so the same record then brings
// the spot back.
MapCollectUpdate::Point Sight::describe(const Spot& spot) const {
  return {.collectId = spot.id, .exists = !spot.respawnsAtMs, .templateId = spot.row->templateId, .place = spot.place};
}

}  // namespace sandbox
