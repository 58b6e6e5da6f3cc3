#pragma once
// Which awards of a new server run now, and how far the player and the server are with them.
#include <map>
#include <vector>

#include "core/event.h"
#include "data/model/model.h"
#include "data/static/activities/open_template.h"
#include "protocol/activities.h"
#include "protocol/promotions.h"

class OpenInfo : public EventDispatcher {
 public:
  using Rows = std::vector<const OpenTemplateInfo*>;

  std::vector<int> typeList;                              // show types that have a page now
  std::map<int, std::vector<OpenRankInfo>> rankInfoList;  // by kind, the strongest first
  std::map<int, int> rankList;                            // the own place in each, from 1; -1 = none
  std::map<int, int> stageList;                           // how far the server is with each goal
  int numberPeople = 0;                                   // who have recharged

  OpenInfo();
  void setSelfInfo(const OpenProgress& progress);
  void setRankInfo(const OpenRank& rank);
  void setStageInfo(const OpenStage& stage);
  void setPeopleNumber(int people);
  void updateList();               // selects the rows that run now
  void systemHourUpdateHandler();  // the same half a second later, and raises playerInfo_openTemplate
  void clearAllData();

  // The rows that were selected last, in the order of the table.
  const Rows& getRows() const { return allData_; }
  Rows getInfoByShowType(int showType) const;
  Rows getInfoByType(int type) const;  // without the gifts that the companions' own screens show
  const OpenTemplateInfo* getTempInfoById(int id) const;

  const OpenSelfInfo* getSelfInfoById(int id) const;  // none if the server has told nothing of it
  int timesClaimed(const OpenTemplateInfo& row) const;
  int stageToClaim(int kind) const;  // the first stage of this companion whose award waits; 0 = none

 private:
  void tick();

  Rows allData_;
  std::map<int, OpenSelfInfo> selfInfoList_;
  int framesWaited_ = 0;
};

namespace models {
extern Model<OpenInfo> openInfo;
}
