#pragma once
// A hero's saved core data. What only one topic needs is saved by that topic: see kept.h.
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "sandbox/goods.h"

namespace sandbox {

constexpr int FIRST_SERVER = 1, TRIAL_SERVER = 2;
constexpr int64_t FIRST_OF_THE_FOLK = 900'000'000;  // no stored hero's id comes so far
constexpr int64_t DOUBLE = 1'000'000'000;           // a multiple of it, and whom he doubles, are the id of a double in a fight

struct Item {
  int64_t id = 0;
  int templateId = 0, count = 1;
  bool bound = false;
  int strengthLevel = 0, strengthTimes = 0, stage = 0;
  int date = 0, validDate = 0;  // s; 0 is valid for ever
  void fields(auto& io) { io(id, templateId, count, bound, strengthLevel, strengthTimes, stage, date, validDate); }
};

struct Quest {
  int mission = 0;
  std::vector<int64_t> missing;  // for each goal of the mission
  int finished = 0;              // s; 0 is still running
  void fields(auto& io) { io(mission, missing, finished); }
};

struct Hero {
  int64_t id = 0;
  std::string account, name;
  int server = 0, career = 0, created = 0;
  int level = 1, hp = 0;
  int64_t exp = 0;              // since level 1
  int mapId = 0, x = 0, y = 0;  // map 0: not placed yet
  int day = 0, seenAt = 0;      // when it last played: World::today(), and s
  int gold = 0, boundGold = 0, copper = 0;
  std::map<int, int> points;   // all other money, by its id
  int charged = 0, spent = 0;  // gold, ever
  int pkMode = 0;
  bool mounted = false, welcomed = false;
  int footprint = 0;  // that it leaves
  int bagSize = 60;
  std::map<int, Item> items;  // by position: 0 to 29 worn, from 30 on the bag
  std::map<int, int> skills;  // id and level
  std::map<int, Quest> quests;
  std::vector<Parcel> owed;                 // what neither bag nor mail has taken yet
  int backMapId = 0, backX = 0, backY = 0;  // where it came from, while it is in a copy

  bool awakened() const { return career > 10; }
  bool sex() const { return career % 10 == 1 || career % 10 == 2 || career % 10 == 6; }
  bool onTrial() const { return server == TRIAL_SERVER; }  // finds every timed event open
  bool ofTheFolk() const { return id >= FIRST_OF_THE_FOLK; }
  int vipLevel() const;

  void fields(auto& io) {
    io(id, account, name, server, career, created, level, hp, exp, mapId, x, y, day, seenAt);
    io(gold, boundGold, copper, points, charged, spent, pkMode, mounted, welcomed, footprint);
    io(bagSize, items, skills, quests, owed, backMapId, backX, backY);
  }
};

}  // namespace sandbox
