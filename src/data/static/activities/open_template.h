#pragma once
#include <string>
#include <vector>

#include "data/static/activities/activity_period.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// What a new server gives away: an award for who fulfils a condition in time.
struct OpenTemplateInfo {
  static constexpr int STAGES = 19;  // the page of the awards for a companion's stage

  int id = 0;
  int type = 0;                       // how the condition is read
  int showType = 0;                   // the page that shows it
  int begin = 0, finish = 0;          // days of the server, from 0; the last does not count
  int beginData = 0, finishData = 0;  // seconds, the same
  bool reset = false;
  int count = 0;                         // how often it may be claimed
  std::vector<std::string> agentIdList;  // channels that it is for, "3_12"; none = all
  std::string conditionList;
  std::vector<std::vector<int64_t>> itemList;  // {goods id, count, career, strength, stage}
  std::vector<std::string> showList;

  void fields(auto& io) {
    io.int32(id).int16(type).byte(showType).int16(begin).int16(finish).int32(beginData).int32(finishData).boolean(reset).int16(count);
    column::pieces(io, agentIdList, ',');
    column::numberText(io, conditionList, ",");
    column::numberLists(io, itemList);
    column::pieces(io, showList, ',');
  }
  ActivityPeriod period() const { return {begin, finish, beginData, finishData}; }
  bool isOpen() const;                        // now, and for this channel
  int64_t condition(int index = 0) const;     // one of its numbers; 0 if it has fewer
  int64_t shown(size_t index) const;          // a number of showList; 0 if it has fewer
  int64_t timesEarned(int64_t amount) const;  // of a row that pays for each so much: at most `count`
};

class OpenTemplateList : public TemplateList<OpenTemplateInfo, &OpenTemplateInfo::id> {
 public:
  const OpenTemplateInfo* getStageInfo(int type, int stage) const;  // the open award for this stage; none if there is none
};

namespace allTemplates {
extern Table<OpenTemplateList> openTemplateList;
}
