#include "sandbox/map/gathering.h"

#include "data/static/world/collect_template.h"
#include "protocol/world.h"
#include "sandbox/fight/fight.h"
#include "sandbox/goods.h"
#include "sandbox/map/sight.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int GATHERING_REACH = 200;   // px from which a player can gather a thing
constexpr int64_t GROWS_BACK = 15000;  // ms until a gathered thing is back
// A player may finish this many ms too early: on a busy machine the start request arrives late, and the work would otherwise be lost.
constexpr int64_t GATHERED_EARLY = 1000;

Gathering::Gathering(World& theWorld) : Topic(theWorld) {
  on<MapCollectStartRequest>(MessageType::MAP_COLLECT_START, [this](Player& player, auto& request) { start(player, request.collectId); });
  on(MessageType::PLAYER_COLLECT, [this](Player& player) { take(player); });
}

void Gathering::settle(Field& field) {
  for (auto& row : allTemplates::collectTemplateList->getTemplates()) {
    if (row.mapId != field.mapId) continue;
    for (auto place : row.places.empty() ? std::vector{row.pos} : row.places) {
      int id = ++lastId_;
      field.spots[id] = {id, &row, field.ground->nearest(whole(place)), 0};
    }
  }
}

void Gathering::stepField(Field& field) {
  for (auto& [id, spot] : field.spots) {
    if (!spot.returnsAt || world.now < spot.returnsAt) continue;
    spot.returnsAt = 0;
    world.tell(field, spot.place, MessageType::MAP_COLLECT_UPDATE, MapCollectUpdate{{world.sight.describe(spot)}});
  }
}

void Gathering::showState(const Player& player, int templateId) {
  world.tell(player, MessageType::MAP_COLLECT_STATE, MapCollectState{{{player.id, templateId}}}, &player);
}

void Gathering::start(Player& player, int spotId) {
  if (std::exchange(player.gathering, 0)) showState(player, 0);
  if (spotId == 0 || !player.onMap) return;  // the player has stopped gathering
  auto spot = player.field->spots.find(spotId);
  if (spot == player.field->spots.end() || spot->second.returnsAt || distance(spot->second.place, player.place) > GATHERING_REACH)
    return player.send(MessageType::MAP_COLLECT_FAIL, MapCollectFail{spotId});
  player.gathering = spotId;
  player.gatheringSince = world.now;
  showState(player, spot->second.row->templateId);
}

void Gathering::take(Player& player) {
  int id = std::exchange(player.gathering, 0);
  auto found = player.onMap ? player.field->spots.find(id) : std::map<int, Spot>::iterator{};
  if (!player.onMap || found == player.field->spots.end()) return;
  auto& spot = found->second;
  showState(player, 0);
  // Also true if the player's connection was interrupted, and the start request arrived late.
  bool tooFast = world.now - player.gatheringSince + GATHERED_EARLY < spot.row->collectTime;
  if (tooFast || spot.returnsAt) return player.send(MessageType::MAP_COLLECT_FAIL, MapCollectFail{id});
  spot.returnsAt = world.now + GROWS_BACK;
  world.tell(*player.field, spot.place, MessageType::MAP_COLLECT_UPDATE, MapCollectUpdate{{world.sight.describe(spot)}});
  world.did(player, {Deed::gathered, 1, spot.row->templateId});
  if (Fight::inTheWild(*player.field)) world.give(player, {copperFound(spot.row->minLevel)});
}

}  // namespace sandbox
