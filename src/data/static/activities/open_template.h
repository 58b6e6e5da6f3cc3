#pragma once
#include <string>
#include <vector>

#include "core/server_time.h"
#include "data/static/activities/activity_period.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// An award on a new server, for players who fulfil a condition within a given period.
struct OpenTemplateInfo {
  static constexpr int STAGE_AWARD_SHOW_TYPE = 19;  // for a stage of a companion

  int id = 0;
  int type = 0;                          // selects the companion, goal or ranking that the award is about
  int showType = 0;                      // page that shows the award
  int begin = 0, finish = 0;             // days since the server opened, counted from 0; `finish` is not included
  ServerTime beginData{}, finishData{};  // `finishData` is not included
  bool reset = false;
  int count = 0;                         // how often the award can be claimed
  std::vector<std::string> agentIdList;  // distribution channels that have the award, such as "3_12"; empty = all
  std::string conditionList;
  std::vector<CareerReward> itemList;  // for a title, `career` is a Profession
  std::vector<std::string> showList;

  void fields(auto& io) {
    io.int32(id).int16(type).byte(showType).int16(begin).int16(finish).int32(beginData).int32(finishData).boolean(reset).int16(count);
    column::pieces(io, agentIdList, ',');
    column::numberText(io, conditionList, ",");
    column::rewards(io, itemList);
    column::pieces(io, showList, ',');
  }
  ActivityPeriod period() const { return {begin, finish, beginData, finishData}; }
  bool isOpen(const ServerCalendar& calendar) const;  // whether the award runs now, and in this distribution channel
  int64_t condition(int index = 0) const;             // the number at `index` in conditionList; 0 if the list is shorter
  int64_t shown(int index) const;                     // the number at `index` in showList; 0 if the list is shorter
  int64_t claimsEarned(int64_t amount) const;  // how often `amount` earns the award: once per multiple of the condition, at most `count`
};

class OpenTemplateList : public TemplateList<OpenTemplateInfo, &OpenTemplateInfo::id> {
 public:
  // Returns the open award for this stage, or nullptr if there is none.
  const OpenTemplateInfo* getStageInfo(int type, int stage, const ServerCalendar& calendar) const;
};

namespace allTemplates {
extern Table<OpenTemplateList> openTemplateList;
}
