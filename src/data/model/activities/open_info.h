#pragma once
// The rewards of a new server that are available now, and the progress of the player and of the server towards them.
#include <map>
#include <vector>

#include "core/event.h"
#include "data/model/model.h"
#include "data/static/activities/open_template.h"
#include "protocol/activities.h"
#include "protocol/companion_kind.h"
#include "protocol/promotions.h"

class OpenInfo : public EventDispatcher {
 public:
  using Rows = std::vector<const OpenTemplateInfo*>;

  std::vector<int> typeList;                              // numbers of the pages that exist at the moment, see OpenPageType
  std::map<int, std::vector<OpenRankInfo>> rankInfoList;  // by kind of ranking, strongest player first
  std::map<int, int> rankList;                            // by kind of ranking: the local player's rank, counted from 1; -1 = not ranked
  std::map<int, int> stageList;                           // progress of the whole server, by kind of goal
  int numberPeople = 0;                                   // number of players who have bought gold today

  OpenInfo();
  void setSelfInfo(const OpenProgress& progress);
  void setRankInfo(const OpenRank& rank);
  void setStageInfo(const OpenStage& stage);
  void setPeopleNumber(int people);
  void updateList();               // selects the rows that are available now
  void systemHourUpdateHandler();  // calls updateList() half a second later and then dispatches the event playerInfo_openTemplate
  void clearAllData();

  // The rows that the latest updateList() selected, in table order.
  const Rows& getRows() const { return allData_; }
  Rows getInfoByShowType(int showType) const;
  Rows getInfoByType(int type) const;  // rows with this kind of condition, except the awards that the companion windows show
  const OpenTemplateInfo* getTempInfoById(int id) const;

  const OpenSelfInfo* getSelfInfoById(int id) const;  // nullptr if the server has sent no progress for this id
  int timesClaimed(const OpenTemplateInfo& row) const;
  int findClaimableStage(CompanionKind::Kind kind) const;  // first stage whose reward can be claimed for this kind of companion; 0 = none

 private:
  void refresh();

  Rows allData_;
  std::map<int, OpenSelfInfo> selfInfoList_;
};

namespace models {
extern Model<OpenInfo> openInfo;
}
