#pragma once
// The player's dungeons: today's attempts, progress, and the state of the dungeon that the player is in. The id of that dungeon is
// globalData.currentCopyId.
#include <map>
#include <memory>
#include <vector>

#include "core/event.h"
#include "core/server_time.h"
#include "data/model/copies/special_copy_infos.h"
#include "data/model/model.h"
#include "engine/base/find.h"

struct CopySweepInfo {
  int missionId = 0, times = 0;
  ServerTime endTime{};
  std::vector<GoodsCount> award;
};

class CopyInfo : public EventDispatcher {
 public:
  int chapter = 0;                          // of the expedition
  int ChapterLianyao = 0;                   // of the demon tower
  CopyInfoBase* currentCopyInfo = nullptr;  // current dungeon; stays set after the player has left, but its data are cleared
  CopyLYInfo copyLYInfo;
  DefenesCopyInfo defenesCopyInfo;
  LingJINGInfo lingjingInfo;
  CopySanDaInfo copySanDaInfo;  // shared by the two races through the spirit realm
  CopyMineSweepInfo copyMineSweepInfo;
  CopySkyDreamLandInfo copySkyDreamLandInfo;

  CopyInfo();
  void add(int copyId, CopyInfoBase& record);  // registers the object in which a feature keeps its dungeon's data
  CopyInfoBase& getCopyInfo(int copyId);       // the registered object; creates a CopyInfoBase if there is none

  void initData(const CopyEnterCount& message);
  void enter(const CopyEnterIn& entry);
  void quit(int copyId);
  void clearCopy();
  void clearAllData();

  int getCopyCount(int copyId) const { return valueAt(countList_, copyId); }  // attempts used today
  void copyAddCount(int copyId, int count);
  int getCopyLeftCount(int copyId) const;  // attempts left today, 0 or less = none; copyId -1 = the current dungeon
  // The id of the mission after the furthest one that the player has won, ever or today; 0 if none was won.
  int getMaxMission(int copyId) const { return valueAt(maxMissionList_, copyId); }
  int getTodayMaxMission(int copyId) const { return valueAt(todayMaxMissionList_, copyId); }
  void setMissions(const CopyMaxmission& missions);
  void reset(const CopyMissionReset& message);

  // Pays for a sweep, which clears dungeons again without a fight. The progress changes when the server answers. The answer does not name
  // the dungeons, so only one purchase can be pending. `reached` holds, by dungeon id, the new value of getTodayMaxMission().
  void sweep(int copyId, std::map<int, int> reached);
  void applySweep(const std::vector<GoodsCount>& goods);

  void addSweepInfo(const CopySdInfo& message);         // also requests the awards that were not taken yet
  const CopySweepInfo* getSweepInfo(int copyId) const;  // unused

 private:
  std::map<int, CopyInfoBase*> records_;
  std::vector<std::unique_ptr<CopyInfoBase>> plain_;
  std::map<int, int> countList_, maxMissionList_, todayMaxMissionList_, pendingSweep_;
  std::map<int, CopySweepInfo> sweepInfo_;
};

namespace models {
extern Model<CopyInfo> copyInfo;
}
