#pragma once
#include <string>
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// A grade of the ranked duels.
struct ZhanXianTemplateInfo {
  int duanId = 0;
  int score = 0;  // score at which the grade begins
  std::string name;
  std::vector<Reward> reward;
  std::string picPath;  // last part of its icon's file name

  void fields(auto& io) {
    io.int32(duanId).int32(score).text(name);
    column::rewards(io, reward);
    io.text(picPath);
  }
};
class ZhanXianTemplateList : public TemplateList<ZhanXianTemplateInfo, &ZhanXianTemplateInfo::duanId> {};

namespace allTemplates {
extern Table<ZhanXianTemplateList> zhanXianTemplate;
}
