#pragma once
// The state of those dungeons that need more data than CopyInfoBase holds.
#include <array>

#include "core/server_time.h"
#include "data/model/copies/copy_info_base.h"
#include "protocol/guard.h"
#include "protocol/guard_kind.h"
#include "protocol/mine_sweeper.h"
#include "protocol/race.h"

struct SkydreamlandCopyinfo;

// The purgatory tower, with a chest on every tenth floor. Chest 1 is on floor 10.
class CopyLYInfo : public CopyInfoBase {
 public:
  static constexpr int CHEST_COUNT = 15;
  std::vector<CopyKingRecord::Mission> ranking;  // best players first, with the floor that each has reached

  void setCopyKingInfo(const CopyKingRecord& record) override;
  void setMission(int awardState, int attemptsLeft) override;  // `awardState` has one bit for each chest, set if the chest was taken
  bool getState(int chest) const { return chest >= 1 && chest <= CHEST_COUNT && state >= 0 && state >> (chest - 1) & 1; }
  int getAwardLevel() const;                                   // first of the four chests that are shown
  static int getAwardId(int chest) { return 103000 + chest; }  // template id of the chest
};

// The guard dungeon: players protect a fairy and can call guards to help.
class DefenesCopyInfo : public CopyInfoBase {
 public:
  int hp = 100;                                 // health of the fairy in percent
  std::vector<GuardCopyInfo::Member> teamList;  // highest score first
  int selfScore = 0, totalScore = 0;
  std::array<int, 2> stars{1, 1};           // star levels of the two kinds of guards
  std::vector<GuardKind::Kind> calledList;  // kind of each guard that was called
  int getCalledCount(GuardKind::Kind kind) const;

  void updateTeamInfo(const GuardCopyInfo& message);
  void updateCallList(const GuardStars& message);
  void updateCalledList(const CalledGuards& message);
  void entered() override;
  void copyComplete() override;
};

// The spirit realm, a dungeon whose attempts are restored over time. A victory may open one of its two contests for a while.
class LingJINGInfo : public CopyInfoBase {
 public:
  static constexpr int MAXCOUNT = 20;  // attempts are restored up to this number
  static constexpr int ATTEMPTS_PER_PURCHASE = 10, GOLD_PER_PURCHASE = 30;
  int count = MAXCOUNT;
  ServerTime time{};                    // when the next attempt is restored
  ServerTime lJShuTime{}, lJHuaTime{};  // when the two contests end
};

// A contest in the spirit realm: three bosses, and a ranking of the players by damage.
class CopySanDaInfo : public CopyInfoBase {
 public:
  int sign = 0;          // number of defeated bosses
  ServerTime endTime{};  // when the contest ends
  std::vector<SandaCopyInfo::Damage> heartList;

  void initSanDaHeartList(const SandaCopyInfo& message);
  void entered() override { initSanDaHeartList({}); }
};

class CopyMineSweepInfo : public CopyInfoBase {
 public:
  int skillTimes = 0;  // how often the player can still use the skill that removes all mines nearby
  void update(const MineSweepInfo& message);
  void clear() override;
};

// The player's stay in a realm of the sky dream land.
class CopySkyDreamLandInfo : public CopyInfoBase {
 public:
  ServerTime remianTime{};  // when the stay ends
  int mapId = 0;
  int flag = 0;  // number of the realm

  void setInfoUpdate(const SkydreamlandCopyinfo& message);
  void clear() override {
    remianTime = {};
    mapId = flag = 0;
  }
};
