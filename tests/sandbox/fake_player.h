/*
 * Adds to the fake client a hero with a known id, map and place, which the test can walk about and
 * let fight. The constructor creates the hero and enters its map; later map changes go through
 * `receiveMap`, which keeps `mapId` and `place` up to date. `walk` starts from that place and
 * moves the clock on as it goes.
 */
#pragma once
#include "protocol/fight.h"
#include "protocol/world.h"
#include "tests/sandbox/fake_client.h"

// A hero that the test moves step by step.
struct FakePlayer : FakeClient {
  Clock& clock;
  int64_t id = 0;
  MapPoint place;
  int mapId = 0;

  FakePlayer(Clock& theClock, const std::string& account, const std::string& name, int career = 1, int serverId = sandbox::FIRST_SERVER)
      : FakeClient(theClock, serverId), clock(theClock) {
    // If the login fails, the id stays 0, and tests that look the player up by it find nobody.
    if (auto login = enter(account, name, career)) id = login->userId;
    enterMap(-1);
  }
  // Passes a gate; -1: enters the map on which the server keeps the hero.
  std::optional<MapUserAdd> enterMap(int gate) {
    dropMessages();
    send(MessageType::MAP_ENTER, {gate});
    return receiveMap();
  }
  std::optional<MapUserAdd> receiveMap() {
    auto map = receive(MessageType::MAP_ENTER);
    if (!map) return {};
    mapId = map->mapId;
    send(MessageType::MAP_ROUND_INFO);
    auto players = receive(MessageType::MAP_USER_ADD);
    // The place is taken over only if the first player listed is this hero.
    if (players && players->players[0].userId == id) place = players->players[0].place;
    return players;
  }
  void walk(std::vector<MapPoint> corners, int pixelsPerSecond = 240) {
    corners.insert(corners.begin(), place);
    send(MessageType::PLAYER_MOVE, {id, corners});
    constexpr int STEP_PIXELS = 40;
    for (int leg = 0; leg + 1 < static_cast<int>(corners.size()); ++leg) {
      auto from = corners[leg], to = corners[leg + 1];
      // At least one step per leg, each shorter than 40 px: 100 px give 100 / 40 + 1 = 3 steps.
      // The last one lands exactly on the corner.
      int steps = static_cast<int>(sandbox::distance(from, to)) / STEP_PIXELS + 1;
      for (int i = 1; i <= steps; ++i) {
        clock.advance(1000 * STEP_PIXELS / pixelsPerSecond, 10);
        place = {from.x + (to.x - from.x) * i / steps, from.y + (to.y - from.y) * i / steps};
        send(MessageType::PLAYER_MOVE_STEP, {place, leg});
      }
    }
    clock.advance(50);
  }
  // Returns the number of blows, or 0 if the monster survives.
  int killMonster(const MapMonsterInfoUpdate::Monster& monster, int type, int skillId) {
    clock.advance(1000);  // until the skill can be used again
    for (int blow = 1; blow < 60; ++blow) {
      send(MessageType::PLAYER_ATTACK, {monster.monsterId, type, skillId, monster.x, monster.y});
      // Reads on past the blows of others until the hero's own blow has brought the target to 0.
      while (auto attack = receive(MessageType::TARGET_ATTACK, 1000))
        if (attack->attackerId == id && attack->targets[0].hits.back().currentHP == 0) return blow;
    }
    return 0;
  }
};
