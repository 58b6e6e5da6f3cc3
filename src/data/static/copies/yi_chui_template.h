#pragma once
#include <array>
#include <map>
#include <string>
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// A tier of the butterfly hunt: what must be caught for it, and its reward.
struct YiChuiTemplateInfo {
  static constexpr std::array MONSTERS{162005, 162004, 162003, 162002, 162001};  // the five kinds, in display order
  int id = 0;
  std::string name;
  std::vector<TargetCount> monsterList;
  std::vector<Reward> awardList;  // the client shows only the first one
  void fields(auto& io) {
    io.int32(id).text(name);
    column::entries(io, monsterList, &TargetCount::id, &TargetCount::count);
    column::rewards(io, awardList);
  }
  int64_t needs(int monsterId) const;
  bool isReachedBy(const std::map<int, int>& catches) const;  // `catches`: count by monster id
};

class YiChuiTemplateList : public TemplateList<YiChuiTemplateInfo, &YiChuiTemplateInfo::id> {};

namespace allTemplates {
extern Table<YiChuiTemplateList> yichuiTemplate;
}
