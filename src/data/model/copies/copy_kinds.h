#pragma once
// Copies that have more to tell than others.
#include <array>

#include "data/model/copies/copy_info_base.h"
#include "protocol/copy_kinds.h"

struct SkydreamlandCopyinfo;

// The purgatory tower: an award for each of its floors.
class CopyLYInfo : public CopyInfoBase {
 public:
  static constexpr int MAX = 15;
  std::vector<CopyKingRecord::Mission> ranking;  // the best first

  void setCopyKingInfo(const CopyKingRecord& record) override;
  void setMission(int awardState, int rest) override;  // a bit for each award taken
  bool getState(int floor) const { return floor >= 1 && floor <= MAX && state >= 0 && state >> (floor - 1) & 1; }
  int getAwardLevel() const;                                   // the first of the four that are shown
  static int getAwardId(int floor) { return 103000 + floor; }  // goods id
};

// The defence copy: a figure to guard, with guards that the players call.
class DefenesCopyInfo : public CopyInfoBase {
 public:
  int hp = 100;                                   // of the figure, percent
  std::vector<CopyNpchpupdate::Member> teamList;  // the best first
  int selfScore = 0, totalScore = 0;
  std::array<int, 2> stars{1, 1};      // of the two kinds of guards
  std::vector<int> calledList;         // kinds of the guards that were called
  int getCalledCount(int kind) const;  // 1 or 2

  void updateTeamInfo(const CopyNpchpupdate& message);
  void updateCallList(const CopyNpccalllist& message);
  void updateCalledList(const CopyNpccalledlist& message);
  void entered() override;
  void copyComplete() override;
};

// A copy whose tries fill up again with time. The two races beside it open by the clock.
class LingJINGInfo : public CopyInfoBase {
 public:
  static constexpr int MAXCOUNT = 20;
  static constexpr int BOUGHT = 10, PRICE = 30;  // tries for gold
  int count = MAXCOUNT;
  int64_t time = 0;                      // seconds, when the next one is due
  int64_t lJShuTime = 0, lJHuaTime = 0;  // when the races end
};

// A race of the spirit realm: three bosses, and who has dealt them the most damage.
class CopySanDaInfo : public CopyInfoBase {
 public:
  int sign = 0;         // bosses that are beaten
  int64_t endTime = 0;  // seconds
  std::vector<SandaCopyInfo::Damage> heartList;

  void initSanDaHeartList(const SandaCopyInfo& message);
  void entered() override { initSanDaHeartList({}); }
};

class CopyMineSweepInfo : public CopyInfoBase {
 public:
  int skillTimes = 0;  // sweeps that are left
  void update(const MineSweepInfo& message);
  void clear() override;
};

// The stay in a realm of the sky dream land.
class CopySkyDreamLandInfo : public CopyInfoBase {
 public:
  int64_t remianTime = 0;  // seconds, when it ends
  int mapId = 0;
  int flag = 0;  // the realm's number

  void setInfoUpdate(const SkydreamlandCopyinfo& message);
  void clear() override { remianTime = mapId = flag = 0; }
};
