#pragma once
// Gems. Each equipment slot takes its own kind of gem, and holds three gems.
#include <string>
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

struct BaoshiPlaceTemplateInfo {
  int place = 0;
  int baoshiId = 0;  // kind of gem that the equipment slot takes
  void fields(auto& io) { io.byte(place).byte(baoshiId); }
};
class BaoshiPlaceTemplateList : public TemplateList<BaoshiPlaceTemplateInfo, &BaoshiPlaceTemplateInfo::place> {};

struct BaoshiExpTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int level = 0;
  int exp = 0;                             // experience at which the level is reached
  int needGoodsCount = 0, needCopper = 0;  // price of ten points of experience
  void fields(auto& io) { io.byte(level).int32(exp).byte(needGoodsCount).int32(needCopper); }
};
class BaoshiExpTemplateList : public TemplateList<BaoshiExpTemplateInfo, &BaoshiExpTemplateInfo::level> {};

struct BaoshiTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int baoshiId = 0, level = 0;
  int needGoodsId = 0;                  // item that raises the gem to this level
  std::vector<PropertyInfo> propertys;  // the first one is the property that the gem adds
  void fields(auto& io) {
    io.byte(baoshiId).byte(level).int32(needGoodsId);
    column::properties(io, propertys);
  }
};
class BaoshiTemplateList : public TemplateGrid<BaoshiTemplateInfo, &BaoshiTemplateInfo::baoshiId, &BaoshiTemplateInfo::level> {
 public:
  const BaoshiTemplateInfo* getGem(int equipmentSlot, int level) const;  // gem of the kind that the equipment slot takes
  int getPropertyId(int equipmentSlot) const;  // property that gems in this equipment slot add; 0 = the slot takes no gems
  std::string getPropertyName(int equipmentSlot) const;
};

// A bonus for gems in all equipment slots. Level L requires that the gems of each slot have at least 3 * L levels in total.
struct BaoshiAdditionTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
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
