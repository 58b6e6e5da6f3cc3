#pragma once
// A hero's saved core data, to which new fields can only be added at the end of a record. What only one server feature needs is saved by
// that feature: see saved_data.h.
#include <algorithm>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "core/career.h"
#include "core/server_time.h"
#include "data/static/hero/career_type.h"
#include "engine/base/find.h"
#include "protocol/pk_mode.h"
#include "sandbox/goods.h"

namespace sandbox {

// On the trial server, a new hero has all that it takes to try every feature.
constexpr int FIRST_SERVER = 1, TRIAL_SERVER = 2;

constexpr int64_t FIRST_BOT_ID = 900'000'000;  // the ids of stored heroes stay below it
// A double is a bot that fights as another hero. Its id is that hero's id plus a multiple of this.
constexpr int64_t DOUBLE_ID_STEP = 1'000'000'000;

struct Item {
  int64_t id = 0;
  int templateId = 0, count = 1;
  bool isBound = false;
  int strengthLevel = 0, strengthTimes = 0, stage = 0;
  ServerTime date{}, validDate{};  // the item expires at validDate
  void fields(auto& io) { io(id, templateId, count, isBound, strengthLevel, strengthTimes, stage, date, validDate); }
};

struct Quest {
  int missionIndex = 0;
  std::vector<int64_t> remaining;  // what is left to do for each goal of the mission
  int finishedAtSeconds = 0;       // 0 = not finished yet
  void fields(auto& io) { io(missionIndex, remaining, finishedAtSeconds); }
};

struct Hero {
  int64_t id = 0;
  std::string account, name;
  int server = 0;
  Career career{};
  ServerTime createdAt{};
  int level = 1, hp = 0;
  int64_t exp = 0;              // in total, since level 1
  int mapId = 0, x = 0, y = 0;  // mapId 0 = not placed on a map yet
  int lastDay = 0;              // on which the hero last played, see World::today()
  ServerTime seenAt{};
  int gold = 0, boundGold = 0, copper = 0;
  std::map<int, int> points;          // all other currencies, by id
  int boughtGold = 0, spentGold = 0;  // in total
  PKmodeType::Mode pkMode = PKmodeType::PEACE;
  bool isMounted = false, isWelcomed = false;
  int footprintId = 0;
  int bagSize = 60;
  std::map<int, Item> items;  // by slot: 0 to 29 are worn, from 30 on in the bag
  std::map<int, int> skills;  // skill id to level
  std::map<int, Quest> quests;
  std::vector<Parcel> pendingParcels;       // parcels that have not fitted into the bag or the mail yet
  int backMapId = 0, backX = 0, backY = 0;  // where the hero returns to after a dungeon; backMapId 0 = in no dungeon

  BaseCareer baseCareer() const { return CareerType::getCareer(career); }
  bool isAwakened() const { return CareerType::isAwakened(career); }
  bool isMale() const { return CareerType::getSexByCareer(career); }
  bool isOnTrial() const { return server == TRIAL_SERVER; }  // for these heroes, every timed event is always open
  bool isBot() const { return id >= FIRST_BOT_ID; }
  int vipLevel() const;
  bool hasDone(int questId) const { return valueAt(quests, questId).finishedAtSeconds > 0; }
  bool hasMetGoals(int questId) const {  // of the current mission, also if the quest is not handed in yet
    auto* quest = findIn(quests, questId);
    return quest && (quest->finishedAtSeconds > 0 || std::ranges::none_of(quest->remaining, [](int64_t left) { return left > 0; }));
  }

  void fields(auto& io) {
    io(id, account, name, server, career, createdAt, level, hp, exp, mapId, x, y, lastDay, seenAt);
    io(gold, boundGold, copper, points, boughtGold, spentGold, pkMode, isMounted, isWelcomed, footprintId);
    io(bagSize, items, skills, quests, pendingParcels, backMapId, backX, backY);
  }
};

}  // namespace sandbox
