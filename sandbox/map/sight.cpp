#include "sandbox/map/sight.h"

#include <algorithm>
#include <cmath>

#include "data/static/world/collect_template.h"
#include "data/static/world/monster_template.h"
#include "sandbox/bots/bots.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int MONSTERS = 100;  // the side of monsters that have no other side; fighters cannot attack their own side

Sight::Sight(World& theWorld) : Topic(theWorld) {
  // A client asks about a monster that it does not know, and gets its description.
  on<MapMonsterMoveRequest>(MessageType::MAP_MONSTER_MOVE, [this](Player& player, auto& request) {
    if (!player.onMap) return;
    auto found = player.field->monsters.find(request.monsterId);
    if (found != player.field->monsters.end() && found->second.alive())
      player.send(MessageType::MAP_MONSTER_INFO_UPDATE, MapMonsterInfoUpdate{{describe(found->second)}});
  });
}

void Sight::arrive(Player& player) {
  if (!player.field) return;
  if (player.session && !player.onMap) world.bots.fill(*player.field);
  bool wasThere = std::exchange(player.onMap, true);
  player.field->players[player.id] = &player;
  player.send(MessageType::MAP_ROUND_INFO, MapRoundInfo{CELLS_REPORTED});
  MapUserAdd around{{describe(player)}};  // the list has to begin with the player who receives it
  for (auto& [id, other] : player.field->players)
    if (other != &player && other->onMap && inReach(other->place, player.place)) around.players.push_back(describe(*other));
  player.send(MessageType::MAP_USER_ADD, around);
  showThings(player, nullptr);
  world.tell(player, MessageType::MAP_USER_ADD, MapUserAdd{{describe(player)}}, &player);
  if (!wasThere) world.raise(&Topic::enteredMap, player);
}

void Sight::depart(Player& player) {
  if (!player.field) return;
  player.field->players.erase(player.id);
  if (!std::exchange(player.onMap, false)) return;
  world.tell(player, MessageType::MAP_USER_REMOVE, MapUserRemove{{player.id}});
}

void Sight::moved(Player& player, MapPoint from) {
  if (!player.onMap) return;
  for (auto& [id, other] : player.field->players) {
    if (other == &player || !other->onMap) continue;
    bool before = inReach(other->place, from), after = inReach(other->place, player.place);
    if (before == after) continue;
    for (auto [seeing, seen] : {std::pair{&player, other}, {other, &player}}) {
      if (after) seeing->send(MessageType::MAP_USER_ADD, MapUserAdd{{describe(*seen)}});
      else seeing->send(MessageType::MAP_USER_REMOVE, MapUserRemove{{seen->id}});
    }
  }
  showThings(player, &from);
}

void Sight::moved(const Monster& monster, MapPoint from) {
  if (!monster.alive()) return;
  for (auto& [id, player] : monster.field->players)
    if (player->onMap && inReach(player->place, monster.place) && !inReach(player->place, from))
      player->send(MessageType::MAP_MONSTER_INFO_UPDATE, MapMonsterInfoUpdate{{describe(monster)}});
}

// Sends the player all monsters, drops and gathering spots within reach. If `before`, the player's previous position, is given, sends only
// those that were out of reach from there. The client itself removes what gets out of reach.
void Sight::showThings(Player& player, const MapPoint* before) {
  auto fresh = [&](MapPoint place) { return inReach(place, player.place) && !(before && inReach(place, *before)); };
  MapMonsterInfoUpdate monsters;
  for (auto& [id, monster] : player.field->monsters)
    if (monster.alive() && fresh(monster.walk.at(world.now))) monsters.monsters.push_back(describe(monster));
  auto away = [&](auto& monster) { return std::hypot(monster.x - player.place.x, monster.y - player.place.y); };
  std::ranges::sort(monsters.monsters, {}, away);  // nearest first, because a client shows them one after the other
  if (!monsters.monsters.empty()) player.send(MessageType::MAP_MONSTER_INFO_UPDATE, monsters);
  TargetDropitemAdd drops;
  for (auto& [id, drop] : player.field->drops)
    if (fresh(drop.place)) drops.drops.push_back(describe(drop));
  if (!drops.drops.empty()) player.send(MessageType::TARGET_DROPITEM_ADD, drops);
  MapCollectUpdate spots;
  for (auto& [id, spot] : player.field->spots)
    if (!spot.returnsAt && fresh(spot.place)) spots.points.push_back(describe(spot));
  if (!spots.points.empty()) player.send(MessageType::MAP_COLLECT_UPDATE, spots);
}

void Sight::changed(const Player& player) {
  if (!player.field) return;
  PlayerStyleUpdate style;
  style.userId = player.id;
  style.warState = player.side;
  style.nick = player.hero.name;
  style.look = look(player.hero);
  auto seen = describe(player);
  style.titles = seen.titles;
  style.married = seen.married, style.partner = seen.partner;
  style.sworn = seen.sworn, style.oath = seen.oath;
  style.speed = player.speed();
  style.currentHP = player.hp;
  style.maxHP = player.powers.maxHP;
  world.tell(player, MessageType::PLAYER_STYLE_UPDATE, style);
}

void wear(LookRecord& look, int slot, int styleId) {
  std::erase_if(look.styles, [&](auto& style) { return style.slot == slot; });
  if (styleId) look.styles.push_back({slot, styleId});
}

void Sight::dress(const Hero& hero, FigureRecord& figure) {
  enum Slot { clothes = 1, weapon = 2, footprint = 14 };
  for (auto [slot, place] : {std::pair{clothes, 1}, {weapon, 5}})
    if (auto worn = hero.items.find(place); worn != hero.items.end()) wear(figure.look, slot, worn->second.templateId);
  wear(figure.look, footprint, hero.footprint);
  figure.look.mounted = hero.mounted;
}

LookRecord Sight::look(const Hero& hero) const { return figure(hero).look; }

FigureRecord Sight::figure(const Hero& hero) const {
  FigureRecord figure;
  figure.nick = hero.name;
  figure.sex = hero.sex();
  figure.level = hero.level;
  figure.career = hero.career;
  figure.pkMode = hero.pkMode;
  figure.combinedServerId = figure.serverId = hero.server;
  figure.combat = world.powers(hero).combat();
  figure.vipLevel = hero.vipLevel();
  world.raise(&Topic::dress, hero, figure);
  return figure;
}

LinkRecord Sight::link(const Hero& hero) const { return {hero.server, hero.server, hero.id, hero.name, hero.career, hero.level}; }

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
  entry.passedIndex = player.passed;
  entry.path = player.path;
  bool stands = player.path.size() < 2 || player.path.back() == player.place;
  if (stands && player.looks != MapPoint{}) entry.path = {{player.place.x - player.looks.x, player.place.y - player.looks.y}, player.place};
  world.raise(&Topic::appear, player, entry);
  return entry;
}

MapMonsterInfoUpdate::Monster Sight::describe(const Monster& monster) const {
  MapMonsterInfoUpdate::Monster entry;
  auto place = monster.walk.at(world.now);
  entry.monsterId = static_cast<int>(monster.id);
  entry.templateId = monster.row->monsterId;
  entry.warState = monster.side ? monster.side : MONSTERS;
  entry.x = place.x;
  entry.y = place.y;
  entry.maxHP = monster.powers.maxHP;
  entry.currentHP = monster.hp;
  entry.speed = monster.walk.speed;
  entry.state = monster.state;
  entry.path.points = monster.walk.rest(world.now);
  entry.path.atOnce = entry.path.points.empty();
  return entry;
}

TargetDropitemAdd::Drop Sight::describe(const Drop& drop) const {
  return {drop.id, 1, drop.templateId, drop.owner, drop.place.x, drop.place.y, drop.owner ? 1 : 0};
}

MapCollectUpdate::Point Sight::describe(const Spot& spot) const { return {spot.id, !spot.returnsAt, 0, spot.row->templateId, spot.place}; }

}  // namespace sandbox
