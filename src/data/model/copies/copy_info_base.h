#pragma once
// The state of one dungeon: time, monsters, drops, awards and records. The screens of the dungeon listen to the events of this class.
// Dungeons with more data use derived classes.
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

struct CopyKingMissionInfo {               // fastest players of a mission
  int kingPassTime = 0, selfPassTime = 0;  // in seconds; 0 = unknown
  std::vector<LinkRecord> players;
};

class CopyInfoBase : public EventDispatcher {
 public:
  int copyId = 0;
  int mission = 0;                  // id
  bool isFirstTime = false;         // the player has never won this dungeon
  bool over = false;                // won or finally lost, so leaving now has no disadvantage
  int leftTime = 0, totalTime = 0;  // in seconds
  int leftMonster = 0, totalMonster = 0;
  int monsterCurrentBall = 0;                                            // current wave, counted from 1
  int monsterTotalBall = 0;                                              // number of waves
  int currentExp = 0, totalExp = 0, currentCopper = 0, totalCopper = 0;  // for the current wave and in total
  int score = 0;
  std::vector<GoodsCount> itemList;   // items dropped so far
  int64_t itemCount = 0;              // number of items in itemList, without copper
  std::vector<GoodsCount> goodsList;  // items, experience and copper of the final award
  int awardExp = 0, awardCopper = 0;
  int awardWave = 0;                             // the wave that the player had reached at the end
  int state = -1;                                // chest for beaten missions: 0 = not taken, 1 = taken, -1 = unknown
  int restNum = 0;                               // resets left
  std::map<int, CopyKingMissionInfo> copyKings;  // by mission id
  int myRank = 0;                                // the player's rank in this dungeon; 0 = none

  virtual ~CopyInfoBase() = default;
  const CopyTemplateInfo* getCopy() const;

  bool cleared() const { return totalMonster > 0 && leftMonster <= 0; }  // 0 of 0 means that no count has arrived yet

  // A total that is left out keeps its value.
  void updateMonsterCount(int remaining, std::optional<int> total = {});
  void updateTimeInfo(int remaining, std::optional<int> total = {});
  void updateScore(int value);
  void updateBall(const CopyMjInfo& waves);
  void setItemList(const CopyDropInfo& drops);
  void setAwardInfo(const CopyDefencedaward& award);
  virtual void setCopyKingInfo(const CopyKingRecord& record);
  void clearCopyKingInfo() { copyKings.clear(); }
  virtual void entered() {}
  virtual void setMission(int awardState, int attemptsLeft);
  virtual void copyComplete() { over = true; }  // called when the dungeon has ended and the player can leave
  virtual void clear();                         // called when the player has left the dungeon
};
