#pragma once
// A hero's saved core data. What only one server feature needs is saved by that feature: see kept.h.
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "sandbox/goods.h"

namespace sandbox {

// On the trial server, a new hero has all that it takes to try every feature.
constexpr int FIRST_SERVER = 1, TRIAL_SERVER = 2;

constexpr int64_t FIRST_BOT = 900'000'000;  // lowest id of a bot; the ids of stored heroes stay below it
// A double is a bot that fights as another hero. Its id is that hero's id plus a multiple of this.
constexpr int64_t DOUBLE = 1'000'000'000;

struct Item {
  int64_t id = 0;
  int templateId = 0, count = 1;
  bool bound = false;
  int strengthLevel = 0, strengthTimes = 0, stage = 0;
  int date = 0, validDate = 0;  // server time in seconds; the item expires at validDate, 0 = never
  void fields(auto& io) { io(id, templateId, count, bound, strengthLevel, strengthTimes, stage, date, validDate); }
};

struct Quest {
  int mission = 0;
  std::vector<int64_t> missing;  // what is left to do for each goal of the mission
  int finished = 0;              // server time in seconds; 0 = not finished yet
  void fields(auto& io) { io(mission, missing, finished); }
};

struct Hero {
  int64_t id = 0;
  std::string account, name;
  int server = 0, career = 0, created = 0;
  int level = 1, hp = 0;
  int64_t exp = 0;              // in total, since level 1
  int mapId = 0, x = 0, y = 0;  // mapId 0 = not placed on a map yet
  int day = 0, seenAt = 0;      // when the hero last played: in days since 1970, and as server time in seconds
  int gold = 0, boundGold = 0, copper = 0;
  std::map<int, int> points;   // all other currencies, by id
  int charged = 0, spent = 0;  // gold bought and gold spent, in total
  int pkMode = 0;
  bool mounted = false, welcomed = false;
  int footprint = 0;  // id of the footprints that the hero leaves
  int bagSize = 60;
  std::map<int, Item> items;  // by position: 0 to 29 are worn, from 30 on in the bag
  std::map<int, int> skills;  // skill id to level
  std::map<int, Quest> quests;
  std::vector<Parcel> owed;                 // parcels that have not fitted into the bag or the mail yet
  int backMapId = 0, backX = 0, backY = 0;  // where the hero returns to after a dungeon; backMapId 0 = in no dungeon

  bool awakened() const { return career > 10; }
  bool sex() const { return career % 10 == 1 || career % 10 == 2 || career % 10 == 6; }
  bool onTrial() const { return server == TRIAL_SERVER; }  // for these heroes, every timed event is always open
  bool isBot() const { return id >= FIRST_BOT; }
  int vipLevel() const;

  void fields(auto& io) {
    io(id, account, name, server, career, created, level, hp, exp, mapId, x, y, day, seenAt);
    io(gold, boundGold, copper, points, charged, spent, pkMode, mounted, welcomed, footprint);
    io(bagSize, items, skills, quests, owed, backMapId, backX, backY);
  }
};

}  // namespace sandbox
