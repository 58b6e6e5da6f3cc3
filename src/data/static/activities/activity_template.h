#pragma once
// The tables of achievements, and of the daily activities that earn activity points.
#include <set>
#include <string>
#include <vector>

#include "core/career.h"
#include "core/triggers.h"
#include "data/static/table/columns.h"
#include "data/static/table/table.h"
#include "data/static/table/template_list.h"

struct ActivityTemplateInfo {
  enum : int { loopTask = 10, guildTask = 11 };
  int templateId = 0;
  std::string name;
  int type = 0;   // category that lists it
  int count = 0;  // times a day
  int level = 0;
  int activity = 0;                 // activity points that it earns
  std::vector<TriggerInfo> depoly;  // opens the activity
  void fields(auto& io) {
    io.byte(templateId).text(name).byte(type).int32(count).ubyte(level).byte(activity).template list<int32_t>(depoly);
  }
};

class ActivityTemplateList : public TemplateList<ActivityTemplateInfo, &ActivityTemplateInfo::templateId> {
 public:
  std::vector<const ActivityTemplateInfo*> getInfoByType(int type) const;  // the steps of this achievement
};

// One step of an achievement.
struct ActivityAchievementTemplateInfo {
  static constexpr int TOTAL_POINTS_TYPE = 21;  // type whose steps are reached with achievement points; all other types give such points
  int id = 0, type = 0;
  int condition = 0;
  std::string typeName, achievementName, contentDes;
  std::vector<Reward> awardList;
  std::vector<TriggerInfo> depoly;  // opens the activity
  struct CareerTitle {
    BaseCareer career{};
    int titleId = 0;
  };
  std::vector<CareerTitle> title;
  void fields(auto& io) {
    io.int16(id).int16(type).int32(condition).text(typeName).text(achievementName).text(contentDes);
    column::rewards(io, awardList);
    io.template list<int32_t>(depoly);
    column::entries(io, title, &CareerTitle::career, &CareerTitle::titleId);
  }
  int titleIdFor(Career career) const;  // 0 = no title for this career
};

class ActivityAchievementTemplateList
    : public TemplateGrid<ActivityAchievementTemplateInfo, &ActivityAchievementTemplateInfo::type, &ActivityAchievementTemplateInfo::id> {
 public:
  std::set<int> getTypes() const;
  std::vector<const ActivityAchievementTemplateInfo*> getInfoByType(int type) const;  // the steps of this achievement
};

namespace allTemplates {
extern Table<ActivityTemplateList> activityTemplateList;
extern Table<ActivityAchievementTemplateList> activityAchievementTemplateList;
}  // namespace allTemplates
