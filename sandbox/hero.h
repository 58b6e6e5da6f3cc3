#pragma once
// A hero as it is kept between two days.
#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace sandbox {

struct Item {
  int64_t id = 0;
  int templateId = 0, count = 1;
  bool bound = false;
};

struct Quest {
  int mission = 0;
  std::vector<int64_t> missing;  // for each goal of the mission
  int finished = 0;              // s; 0 is still running
};

struct Hero {
  int64_t id = 0;
  std::string account, name;
  int server = 0, career = 0, created = 0;
  int level = 1, hp = 0;
  int64_t exp = 0;              // since level 1
  int mapId = 0, x = 0, y = 0;  // map 0: not placed yet
  int gold = 0, copper = 0;
  int pkMode = 0;
  bool mounted = false, welcomed = false;
  int mount = 1, wings = 0, footprint = 0, pet = 0;  // that it has out; the same in every game so far
  std::map<int, Item> items;                         // by position: 0 to 29 worn, from 30 on the bag
  std::map<int, int> skills;                         // id and level
  std::map<int, Quest> quests;
  bool awakened() const { return career > 10; }
  bool sex() const { return career % 10 == 1 || career % 10 == 2 || career % 10 == 6; }
};

}  // namespace sandbox
