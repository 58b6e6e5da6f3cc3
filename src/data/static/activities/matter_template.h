#pragma once
// The calendar: events that open at fixed times of the day.
#include <string>
#include <vector>

#include "core/triggers.h"
#include "data/static/table/columns.h"
#include "data/static/table/table.h"
#include "data/static/table/template_list.h"

struct MatterTemplateInfo {
  static constexpr int UNLISTED_TYPE = 26;  // a type that the calendar does not show
  int type = 0;                             // also the id of its icon, if it has one
  int level = 0;
  int startTime = 0, endTime = 0;  // seconds since midnight
  std::string tip;
  std::vector<int64_t> day;         // weekdays, Monday = 1; every day if the first number is 0
  std::vector<int64_t> award;       // template ids
  std::vector<TriggerInfo> depoly;  // opens the activity
  std::string name;
  void fields(auto& io) {
    io.byte(type).int32(level).int32(startTime).int32(endTime).text(tip);
    column::numbers(io, day, ',');
    column::numbers(io, award, ',');
    for (int64_t id : award) column::checkItem(io, Reward{static_cast<int>(id)});
    io.template list<int32_t>(depoly).text(name);
  }
  bool isInTime(int64_t seconds) const { return startTime < seconds && seconds < endTime; }
  bool isOn(int weekday) const;
};

class MatterTemplateList : public TemplateList<MatterTemplateInfo, &MatterTemplateInfo::type> {
 public:
  std::vector<const MatterTemplateInfo*> matterList() const;    // sorted by start time
  const MatterTemplateInfo* getTemplateByType(int type) const;  // earliest event of this type
};

namespace allTemplates {
extern Table<MatterTemplateList> matterTemplateList;
}
