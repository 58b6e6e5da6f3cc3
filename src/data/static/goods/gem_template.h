#pragma once
// Gems: a kind for each place of the worn equipment, three slots in each.
#include <string>
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

struct BaoshiPlaceTemplateInfo {
  int place = 0;
  int baoshiId = 0;  // the kind
  void fields(auto& io) { io.byte(place).byte(baoshiId); }
};
class BaoshiPlaceTemplateList : public TemplateList<BaoshiPlaceTemplateInfo, &BaoshiPlaceTemplateInfo::place> {};

struct BaoshiExpTemplateInfo {
  static constexpr auto REPEATED = RepeatedKey::firstCounts;
  int level = 0;
  int exp = 0;                             // with which the level is reached
  int needGoodsCount = 0, needCopper = 0;  // for ten points of it
  void fields(auto& io) { io.byte(level).int32(exp).byte(needGoodsCount).int32(needCopper); }
};
class BaoshiExpTemplateList : public TemplateList<BaoshiExpTemplateInfo, &BaoshiExpTemplateInfo::level> {};

struct BaoshiTemplateInfo {
  static constexpr auto REPEATED = RepeatedKey::firstCounts;
  int baoshiId = 0, level = 0;
  int needGoodsId = 0;                  // what raises the gem to this level
  std::vector<PropertyInfo> propertys;  // the first is what the gem gives
  void fields(auto& io) {
    io.byte(baoshiId).byte(level).int32(needGoodsId);
    column::properties(io, propertys);
  }
};
class BaoshiTemplateList : public TemplateGrid<BaoshiTemplateInfo, &BaoshiTemplateInfo::baoshiId, &BaoshiTemplateInfo::level> {
 public:
  const BaoshiTemplateInfo* getGem(int place, int level) const;  // of the kind that the place takes
  int getPropertyId(int place) const;                            // what gems of this place give; 0 = no gems here
  std::string getPropertyName(int place) const;
};

// A bonus for gems in all places: level L asks for 3 * L levels in each.
struct BaoshiAdditionTemplateInfo {
  static constexpr auto REPEATED = RepeatedKey::firstCounts;
  int level = 0;
  std::vector<PropertyInfo> propertys;
  void fields(auto& io) {
    io.byte(level);
    column::properties(io, propertys);
  }
};
class BaoshiAdditionTemplateList : public TemplateList<BaoshiAdditionTemplateInfo, &BaoshiAdditionTemplateInfo::level> {};

namespace allTemplates {
extern Table<BaoshiPlaceTemplateList> baoshiPlaceTemplateList;
extern Table<BaoshiExpTemplateList> baoshiExpTemplateList;
extern Table<BaoshiTemplateList> baoshiTemplateList;
extern Table<BaoshiAdditionTemplateList> baoshiAdditionTemplateList;
}  // namespace allTemplates
