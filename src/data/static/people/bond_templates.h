#pragma once
// Tables of wedding rings, the tokens of sworn friends, the accessories of a couple, and the fruits of the garden that sworn friends share.
#include <array>
#include <string>
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// A grade of ring or token.
struct BondGradeInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  static constexpr int GRADES = 3;

  int id = 0;
  int price = 0;  // gold
  std::string name;
  std::vector<PropertyInfo> propertys;
  std::string iconPath;

  void fields(auto& io) {
    io.byte(id).int32(price).text(name);
    column::properties(io, propertys);
    io.text(iconPath);
  }
};
struct MarryTemplateInfo : BondGradeInfo {
  int fee = 0;  // the price during wedding events
  void derive() {
    constexpr std::array<int, GRADES> PRICE_TENTHS = {7, 6, 5};
    int grade = id >= 1 && id <= GRADES ? id : GRADES;
    fee = static_cast<int>(int64_t{price} * PRICE_TENTHS[grade - 1] / 10);
  }
  int cost(bool discount) const { return discount ? fee : price; }
};
struct OathTemplateInfo : BondGradeInfo {
  static constexpr int COPPER_TO_LEAVE = 5'000'000;
};
class MarryTemplateList : public TemplateList<MarryTemplateInfo, &MarryTemplateInfo::id> {};
class OathTemplateList : public TemplateList<OathTemplateInfo, &OathTemplateInfo::id> {};

struct PeiShiTemplateInfo {
  int id = 0;
  GoodsEntry need;                      // price of each level
  std::vector<PropertyInfo> propertys;  // added by each level
  std::string name;
  int needLirevanLevel = 0;  // the accessory is available above this level of the marriage
  std::string showPath;
  int needQinmiCount = 0;

  void fields(auto& io) {
    io.byte(id);
    column::entry(io, need, &GoodsEntry::goodsTemplateId, &GoodsEntry::count);
    column::properties(io, propertys);
    io.text(name).int16(needLirevanLevel).text(showPath).int16(needQinmiCount);
  }
};
class PeiShiTemplateList : public TemplateList<PeiShiTemplateInfo, &PeiShiTemplateInfo::id> {
 public:
  static constexpr int peiShiMaxLevel = 100;
};

struct TaoYuanTemplateInfo {
  int id = 0;
  int condition = 0;   // growth at which the fruit is ripe
  int describeId = 0;  // item whose tooltip describes the contents
  std::vector<Reward> awardList;

  void fields(auto& io) {
    io.byte(id).int32(condition).int32(describeId);
    column::rewards(io, awardList);
  }
};
class TaoYuanTemplateList : public TemplateList<TaoYuanTemplateInfo, &TaoYuanTemplateInfo::id> {
 public:
  static constexpr int FRUITS = 5, DEW_PER_WATERING = 10;
  static constexpr int ENTRIES_PER_DAY = 4;
  static int entryPrice(int entriesLeft) {
    return entriesLeft > 0 && entriesLeft < ENTRIES_PER_DAY ? (ENTRIES_PER_DAY - entriesLeft) * 100 : 0;
  }

  const TaoYuanTemplateInfo* fruit(int level) const;  // fruit by its position, counted from 1; nullptr if there is no such fruit
  int ripeFruits(int64_t growth) const;
  int maxGrowth() const { return fruit(FRUITS) ? fruit(FRUITS)->condition : 0; }
};

// The presents that the forge's shop sells.
namespace PresentGoods {
inline constexpr int FLOWERS[] = {160140, 160141, 160142}, FIREWORKS[] = {160599, 160600, 160601};
inline constexpr int DISCOUNTED_BEST_FLOWER_PRICE = 999;  // gold, during the flower ranking
}  // namespace PresentGoods

namespace allTemplates {
extern Table<MarryTemplateList> marryTemplateList;
extern Table<OathTemplateList> oathTemplateList;
extern Table<PeiShiTemplateList> peiShiTemplateList;
extern Table<TaoYuanTemplateList> taoYuanTemplateList;
}  // namespace allTemplates
