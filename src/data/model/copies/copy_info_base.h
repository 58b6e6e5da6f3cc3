#pragma once
// What happens in a copy: time, monsters, drops, awards, records. Screens of the copy listen to it. Copies with more to tell
// derive a class of their own.
#include <map>
#include <optional>
#include <vector>

#include "core/event.h"
#include "core/goods_count.h"
#include "protocol/player.h"

struct CopyDefencedaward;
struct CopyDropInfo;
struct CopyKingRecord;
struct CopyMjInfo;
struct CopyTemplateInfo;

struct CopyKingMissionInfo {               // the fastest in a mission
  int kingPassTime = 0, selfPassTime = 0;  // seconds; 0 = not known
  std::vector<LinkRecord> players;
};

class CopyInfoBase : public EventDispatcher {
 public:
  int copyId = 0, mission = 0;
  bool isFirstTime = false;         // he has never won it
  bool over = false;                // won, or lost for good: whoever leaves now loses nothing
  int leftTime = 0, totalTime = 0;  // seconds
  int leftMonster = 0, totalMonster = 0;
  int monsterCurrentBall = 0, monsterTotalBall = 0;                      // waves, from 1
  int currentExp = 0, totalExp = 0, currentCopper = 0, totalCopper = 0;  // of the wave, and in all
  int score = 0;
  std::vector<GoodsCount> itemList;   // what was dropped
  int64_t itemCount = 0;              // so many of it, without copper
  std::vector<GoodsCount> goodsList;  // the award at the end, as the next two
  int awardExp = 0, awardCopper = 0;
  int state = -1, restNum = 0;                   // of the award for all missions, and how often it may begin anew
  std::map<int, CopyKingMissionInfo> copyKings;  // by mission
  int myRank = 0;                                // among the fastest; 0 = none

  virtual ~CopyInfoBase() = default;
  const CopyTemplateInfo* getCopy() const;

  bool cleared() const { return totalMonster > 0 && leftMonster <= 0; }  // 0 of 0: no count has come yet

  // Values that are left out stay.
  void updateMonsterCount(int left, std::optional<int> total = {});
  void updateTimeInfo(int left, std::optional<int> total = {});
  void updateScore(int value);
  void updateBall(const CopyMjInfo& waves);
  void setItemList(const CopyDropInfo& drops);
  void setAwardInfo(const CopyDefencedaward& award);
  virtual void setCopyKingInfo(const CopyKingRecord& record);
  void clearCopyKingInfo() { copyKings.clear(); }
  virtual void entered() {}  // a new run begins
  virtual void setMission(int awardState, int rest);
  virtual void copyComplete() { over = true; }  // the way out is open
  virtual void clear();                         // the player has left
};
