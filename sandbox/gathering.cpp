/*
 * Runs the spots on each field where players gather things. settle() creates them from the table,
 * start() notes the spot and the time on the player, and take() checks both, reports the deed to
 * the quests and makes the spot unavailable until step() brings it back. A `returnsAt` of 0 means
 * that a spot can be gathered. Starting reserves nothing, so the first player to finish gets it.
 */
#include "sandbox/gathering.h"

#include "data/static/world/collect_template.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int GATHERING_REACH = 200;                         // px
constexpr int64_t GATHERED_EARLY = 300, GROWS_BACK = 15000;  // ms

Gathering::Gathering(World& world) : world_(world) {
  world.requests.on<MapCollectStartRequest>(MessageType::MAP_COLLECT_START,
                                            [this](Player& player, auto& request) { start(player, request.collectId); });
  world.requests.on(MessageType::PLAYER_COLLECT, [this](Player& player) { take(player); });
}

void Gathering::settle(Field& field) {
  for (auto& row : allTemplates::collectTemplateList->getTemplates()) {
    if (row.mapId != field.mapId) continue;
    for (auto place : row.places.empty() ? std::vector{row.pos} : row.places) {
      // Ids are counted across all fields and begin at 1, which leaves 0 to mean that a player
      // gathers nothing.
      int id = ++lastId_;
      field.spots[id] = {id, &row, field.ground->nearest(whole(place)), 0};
    }
  }
}

void Gathering::step(Field& field) {
  for (auto& [id, spot] : field.spots) {
    if (!spot.returnsAt || world_.now < spot.returnsAt) continue;
    spot.returnsAt = 0;
    world_.tell(field, spot.place, MessageType::MAP_COLLECT_UPDATE, MapCollectUpdate{{world_.sight.describe(spot)}});
  }
}

void Gathering::start(Player& player, int spotId) {
  // Cleared first, so a failed start also ends the gathering that was under way.
  player.gathering = 0;
  if (spotId == 0 || !player.onMap) return;  // stopped
  auto spot = player.field->spots.find(spotId);
  if (spot == player.field->spots.end() || spot->second.returnsAt || distance(spot->second.place, player.place) > GATHERING_REACH)
    return player.send(MessageType::MAP_COLLECT_FAIL, MapCollectFail{spotId});
  player.gathering = spotId;
  player.gatheringSince = world_.now;
}

void Gathering::take(Player& player) {
  // The exchange lets each start be used for one take at most.
  int id = std::exchange(player.gathering, 0);
  auto found = player.onMap ? player.field->spots.find(id) : std::map<int, Spot>::iterator{};
  if (!player.onMap || found == player.field->spots.end()) return;
  auto& spot = found->second;
  // With a `collectTime` of 3000, a take is accepted from 2700 ms after the start.
  if (world_.now - player.gatheringSince + GATHERED_EARLY < spot.row->collectTime) return world_.complain(player, "gathers too fast");
  if (spot.returnsAt) return player.send(MessageType::MAP_COLLECT_FAIL, MapCollectFail{id});
  spot.returnsAt = world_.now + GROWS_BACK;
  world_.tell(*player.field, spot.place, MessageType::MAP_COLLECT_UPDATE, MapCollectUpdate{{world_.sight.describe(spot)}});
  world_.quests.done(player, spot.row->templateId);
}

}  // namespace sandbox
