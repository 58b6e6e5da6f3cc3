#pragma once
// The calendar: events that open by the clock.
#include <string>
#include <vector>

#include "core/triggers.h"
#include "data/static/table/columns.h"
#include "data/static/table/table.h"
#include "data/static/table/template_list.h"

struct MatterTemplateInfo {
  static constexpr int UNLISTED = 26;  // a type that the calendar does not show
  int type = 0;                        // the id of its icon, where it has one
  int level = 0;
  int startTime = 0, endTime = 0;  // seconds of the day
  std::string tip;
  std::vector<int64_t> day;    // weekdays, Monday is 1; a first 0 is every day
  std::vector<int64_t> award;  // goods ids
  std::vector<TriggerInfo> depoly;
  std::string name;
  void fields(auto& io) {
    io.byte(type).int32(level).int32(startTime).int32(endTime).text(tip);
    column::numbers(io, day, ',');
    column::numbers(io, award, ',');
    io.template list<int32_t>(depoly).text(name);
  }
  std::string getTimeString() const;  // "12:00 - 14:00"
  bool isInTime(int64_t seconds) const { return startTime < seconds && seconds < endTime; }
  bool isOn(int weekday) const;
};

class MatterTemplateList : public TemplateList<MatterTemplateInfo, &MatterTemplateInfo::type> {
 public:
  std::vector<const MatterTemplateInfo*> matterList() const;    // by their start
  const MatterTemplateInfo* getTemplateByType(int type) const;  // the earliest
};

namespace allTemplates {
extern Table<MatterTemplateList> matterTemplateList;
}
