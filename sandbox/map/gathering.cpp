#include "sandbox/map/gathering.h"

#include "data/static/world/collect_template.h"
#include "protocol/world.h"
#include "sandbox/fight/fight.h"
#include "sandbox/goods.h"
#include "sandbox/map/sight.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int MAX_GATHERING_DISTANCE = 200;
constexpr int64_t SPOT_RESPAWN_DELAY_MS = 15000, TREASURE_RESPAWN_DELAY_MS = 30 * 60'000;
// Players may finish a little too early: on a busy machine the start request arrives late, and the work would otherwise be lost.
constexpr int64_t GATHERING_TOLERANCE_MS = 1000;

// The old chests off the story's paths. All other things on ordinary maps are of the lowest quality.
static bool isTreasure(const Zone& zone, const Spot& spot) { return Fight::isOrdinaryMap(zone) && spot.row->quality > 1; }

Gathering::Gathering(World& theWorld) : Feature(theWorld) {
  on(MessageType::MAP_COLLECT_START, [this](Player& player, auto& request) { start(player, request.collectId); });
  on(MessageType::PLAYER_COLLECT, &Gathering::finish);
}

void Gathering::onMapCreated(Zone& zone) {
  for (auto& row : allTemplates::collectTemplateList->getTemplates()) {
    if (row.mapId != zone.mapId) continue;
    for (auto place : row.places.empty() ? std::vector{row.pos} : row.places) {
      ++lastSpotId_;
      zone.spots[lastSpotId_] = {lastSpotId_, &row, zone.ground->nearestFree(toMapPoint(place))};
    }
  }
}

void Gathering::stepMap(Zone& zone) {
  for (auto& [id, spot] : zone.spots) {
    if (!spot.respawnsAtMs || world.nowMs < spot.respawnsAtMs) continue;
    spot.respawnsAtMs = 0;
    world.sendToViewers(zone, spot.place, MessageType::MAP_COLLECT_UPDATE, {{world.sight.describe(spot)}});
  }
}

void Gathering::sendState(const Player& player, int templateId) {
  world.sendToViewers(player, MessageType::MAP_COLLECT_STATE, {{{player.id, templateId}}}, &player);
}

void Gathering::start(Player& player, int spotId) {
  int previousSpotId = std::exchange(player.gatheredSpotId, 0);
  if (previousSpotId) sendState(player, 0);
  if (spotId == 0 || !player.isOnMap) return;  // the player has stopped gathering
  auto* spot = findIn(player.zone->spots, spotId);
  bool isThere = spot && !spot->respawnsAtMs;
  if (!isThere || distance(spot->place, player.place) > MAX_GATHERING_DISTANCE) return player.send(MessageType::MAP_COLLECT_FAIL, {spotId});
  player.gatheredSpotId = spotId;
  player.gatheringSinceMs = world.nowMs;
  sendState(player, spot->row->templateId);
}

void Gathering::finish(Player& player) {
  int spotId = std::exchange(player.gatheredSpotId, 0);
  if (!player.isOnMap) return;
  auto* spot = findIn(player.zone->spots, spotId);
  if (!spot) return;
  sendState(player, 0);
  // Also true if the player's connection was interrupted, and the start request arrived late.
  bool isTooEarly = world.nowMs - player.gatheringSinceMs + GATHERING_TOLERANCE_MS < spot->row->collectTime;
  if (isTooEarly || spot->respawnsAtMs) return player.send(MessageType::MAP_COLLECT_FAIL, {spotId});
  if (spot->row->resetTime > 0) {
    spot->respawnsAtMs = world.nowMs + (isTreasure(*player.zone, *spot) ? TREASURE_RESPAWN_DELAY_MS : SPOT_RESPAWN_DELAY_MS);
    world.sendToViewers(*player.zone, spot->place, MessageType::MAP_COLLECT_UPDATE, {{world.sight.describe(*spot)}});
  }
  take(player, *spot);
  if (player.zone->isInstance) return;  // an event in which players compete for it
  for (auto* other : world.onlinePlayers()) {
    bool gathersSameSpot = other->zone == player.zone && other->gatheredSpotId == spotId;
    bool isRival = other->side != player.side;  // in the sky realms, guilds compete for the chests
    if (!gathersSameSpot || isRival) continue;
    start(*other, 0);
    take(*other, *spot);
  }
}

void Gathering::take(Player& player, const Spot& spot) {
  world.reportDeed(player, {Deed::gathered, 1, spot.row->templateId});
  if (!Fight::isOrdinaryMap(*player.zone)) return;
  constexpr int COPPER_FACTOR = 30;
  Goods found{copperFound(spot.row->minLevel)};
  if (isTreasure(*player.zone, spot)) {
    found = times(found, COPPER_FACTOR);
    append(found, {{STRENGTH_STONE_ID, 3}, {CategoryType::SKILL_BOOK, 1}});
  }
  world.give(player, found);
}

}  // namespace sandbox
