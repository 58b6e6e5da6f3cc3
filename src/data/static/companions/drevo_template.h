#pragma once
#include <string>
#include <vector>

#include "data/static/copies/copy_id.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// A post: an office that a player wins by defeating its guardian, a monster, and holds until another player wins it. There are two lists of
// posts, called "gods" and "demons".
struct DrevoTemplateInfo {
  int id = 0;  // 1 to 6 on the list "demons", 7 to 12 on the list "gods"
  int copyId = 0;
  int monsterId = 0;
  int missionId = 0;  // mission in which players fight for the post
  std::string name;
  std::vector<PropertyInfo> propers;
  std::string descript;
  std::string picPath;

  void fields(auto& io) {
    io.int32(id).int32(copyId).int32(monsterId).int32(missionId).text(name);
    column::properties(io, propers);
    io.text(descript).text(picPath);
  }
  bool isGod() const { return copyId == CopyId::SHENBANG; }
};

class DrevoTemplateList : public TemplateList<DrevoTemplateInfo, &DrevoTemplateInfo::id> {
 public:
  const DrevoTemplateInfo* getTemplateByMissionId(int missionId) const {
    for (auto& post : getTemplates())
      if (post.missionId == missionId) return &post;
    return nullptr;
  }
};

namespace allTemplates {
extern Table<DrevoTemplateList> drevoTemplate;
}
