#pragma once
// Copies: how often each was entered today, how far the player came, and the one that it is in. Which one that is stands in
// globalData.currentCopyId.
#include <map>
#include <memory>
#include <vector>

#include "core/event.h"
#include "data/model/copies/copy_kinds.h"
#include "data/model/model.h"

struct CopySweepInfo {
  int missionId = 0, times = 0;
  int64_t endTime = 0;
  std::vector<GoodsCount> award;
};

class CopyInfo : public EventDispatcher {
 public:
  int chapter = 0, ChapterLianyao = 0;      // of the expedition, and of the demon tower
  CopyInfoBase* currentCopyInfo = nullptr;  // stays after leaving, emptied
  CopyLYInfo copyLYInfo;
  DefenesCopyInfo defenesCopyInfo;
  LingJINGInfo lingjingInfo;
  CopySanDaInfo copySanDaInfo;  // of both races
  CopyMineSweepInfo copyMineSweepInfo;
  CopySkyDreamLandInfo copySkyDreamLandInfo;

  CopyInfo();
  void add(int copyId, CopyInfoBase& record);  // a feature that has a record of its own for its copy
  CopyInfoBase& getCopyInfo(int copyId);       // a plain one for a copy that nobody added

  void initData(const CopyEnterCount& message);
  void enter(const CopyEnterIn& entry);
  void quit(int copyId);
  void clearCopy();
  void clearAllData();

  int getCopyCount(int copyId) const { return value(countList_, copyId); }  // entries today
  void copyAddCount(int copyId, int count);
  int getCopyLeftCount(int copyId) const;  // 0 or less: none; -1 stands for the present copy
  int getMaxMission(int copyId) const { return value(maxMissionList_, copyId); }
  int getTodayMaxMission(int copyId) const { return value(todayMaxMissionList_, copyId); }
  void setMissions(const CopyMaxmission& missions);
  void reset(const CopyMissionReset& message);

  // Buys a one-key sweep. It counts when the server answers, which does not say for which copies: one at a time.
  void sweep(int copyId, std::map<int, int> reached);  // by copy, the mission that is next today
  void swept(const std::vector<GoodsCount>& goods);

  void addSweepInfo(const CopySdInfo& message);  // fetches awards that wait
  const CopySweepInfo* getSweepInfo(int copyId) const;

 private:
  static int value(const std::map<int, int>& list, int copyId) {
    auto at = list.find(copyId);
    return at == list.end() ? 0 : at->second;
  }
  std::map<int, CopyInfoBase*> records_;
  std::vector<std::unique_ptr<CopyInfoBase>> plain_;
  std::map<int, int> countList_, maxMissionList_, todayMaxMissionList_, sweeping_;
  std::map<int, CopySweepInfo> sweepInfo_;
};

namespace models {
extern Model<CopyInfo> copyInfo;
}
