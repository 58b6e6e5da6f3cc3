/*
 * Defines the wire format of the activity, achievement and event messages, plus three senders that
 * claim rewards or finish a task. A record names its members in fields() in the order they travel,
 * and the type given to list sets the width of the entry count. Changing an order or a width
 * therefore breaks the exchange with the server. The claims have no answer of their own;
 * BriskAwardInfo and AchievementInfo carry the claimed rewards and arrive without a request.
 */
#pragma once
// Messages about daily activities, achievements, and timed events.
#include <cstdint>
#include <vector>

#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"
#include "protocol/values.h"

struct BriskInfo {
  struct Activity {
    int id = 0, timesLeft = 0;
    void fields(auto& io) { io.int32(id).int32(timesLeft); }
  };
  std::vector<Activity> activities;
  void fields(auto& io) { io.template list<uint8_t>(activities); }
};

struct BriskAwardInfo {
  std::vector<int> openedChests;  // each is identified by the points that it requires
  int points = 0;
  void fields(auto& io) {
    // A plain int has no fields() of its own, so the lambda supplies the width. A chest that
    // requires 60 points is the number 60 here and again in BriskAwardRequest.
    io.template list<uint8_t>(openedChests, [](auto& each, int& chest) { each.int16(chest); });
    io.int16(points);
  }
};

struct AchievementRecord {
  // With a condition of 5, a progress of 7 fulfils atLeast, and a progress of 3 fulfils atMost.
  enum Mode : int { atLeast = 1, atMost = 2 };  // how the progress is compared with the condition
  int type = 0;                                 // of the achievement
  Mode mode = atLeast;
  int progress = 0;
  std::vector<int> claimedIds;
  void fields(auto& io) {
    io.byte(type).byte(mode).int32(progress);
    io.template list<uint8_t>(claimedIds, [](auto& each, int& id) { each.byte(id); });
  }
};

struct AchievementInfo {
  int points = 0;
  std::vector<AchievementRecord> records;
  void fields(auto& io) { io.int16(points).template list<uint8_t>(records); }
};

struct DoubleWelfare {  // which rewards are doubled now
  enum Reward : int { butterflyExp = 21, treasureDigExp = 22, prestige = 23, honour = 24, fortune = 28, vipBoss = 29, expPurchase = 31 };
  // An entry can also switch a reward off: {prestige, true} and {honour, false} in one list double
  // the first and end the doubling of the second.
  struct Change {
    Reward reward{};
    bool isDoubled = false;
    void fields(auto& io) { io.byte(reward).boolean(isDoubled); }
  };
  std::vector<Change> changes;
  void fields(auto& io) { io.template list<uint8_t>(changes); }
};

struct WarTime {
  enum TimeType : int { announced = 0, running = 1 };
  int iconId = 0;
  TimeType timeType = announced;
  // As a time of day, 19:30 is 70200, which is already too large for 16 bits.
  int begin = 0, end = 0;  // seconds since midnight; since 1970 for the two contests of the spirit realm
  void fields(auto& io) { io.byte(iconId).byte(timeType).int32(begin).int32(end); }
};

struct BroadcastQuitMap {  // the event is over
  int iconId = 0;
  void fields(auto& io) { io.byte(iconId); }
};

struct BriskAwardRequest {
  int points = 0;  // the points that the chest requires
  void fields(auto& io) { io.int16(points); }
};

struct AchievementFetchRequest {
  int id = 0, type = 0;
  void fields(auto& io) { io.byte(id).byte(type); }
};

struct QuickFinishRequest {
  static constexpr int RINGS_PER_DAY = 20, GOLD_PER_RING = 2, MIN_VIP_LEVEL = 3;
  int taskId = 0;
  void fields(auto& io) { io.int32(taskId); }
};

struct SceneWordShow {
  enum Kind : int { description = 0, buff = 1 };
  Kind kind = description;
  int textId = 0, variant = 0;
  void fields(auto& io) { io.byte(kind).int32(textId).byte(variant); }
};

MESSAGE(ACHIEVEMENT_FETCH, 20001, AchievementFetchRequest, NotSent)
MESSAGE(ACHIEVEMENT_INFO, 20002, NotSent, AchievementInfo)
MESSAGE(BRISK_AWARD_ACCEPT, 20030, BriskAwardRequest, NotSent)
MESSAGE(BRISK_AWARD_INFO, 20031, NotSent, BriskAwardInfo)
MESSAGE(BRISK_INFO, 20032, NotSent, BriskInfo)
MESSAGE(TASK_QUICK_FINISH, 20316, QuickFinishRequest, NotSent)
MESSAGE(BROADCAST_QUIT_MAP, 20408, NotSent, BroadcastQuitMap)
MESSAGE(DOUBLEWELFARE, 20423, NotSent, DoubleWelfare)
MESSAGE(SCENE_WORD_SHOW, 20442, NotSent, SceneWordShow)
MESSAGE(WAR_TIME, 20446, NotSent, WarTime)

namespace CommonMessageAdder {
inline void sendAccept(int points) { serverSocket().send(MessageType::BRISK_AWARD_ACCEPT, {points}); }
// Takes whatever has an id and a type. Both are ints, so swapping them would still compile but
// claim another achievement.
inline void sendAchievementFetch(const auto& step) { serverSocket().send(MessageType::ACHIEVEMENT_FETCH, {step.id, step.type}); }
// sendPaid holds back a repeated request while an answer is awaited; the two senders above send on
// each call.
inline void sendZhenYaoQuickFinsih(int taskId) { sendPaid(MessageType::TASK_QUICK_FINISH, {taskId}); }
}  // namespace CommonMessageAdder
