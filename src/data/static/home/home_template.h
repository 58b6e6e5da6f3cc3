#pragma once
// What each level of the hall gives to a player's home, and the plots and seeds of the home's farm.
#include <array>
#include <optional>
#include <string>
#include <vector>

#include "core/goods_count.h"
#include "data/static/goods/shop_type.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"
#include "protocol/companion_kind.h"

enum class Building { luckTree = 1, pool, farm, factory, smithy, tower };

struct FactoryExchange {
  int category = 0, entry = 0, needLevel = 0;
  bool hasRedDot = false;  // when the player can make this exchange
  std::array<GoodsCount, 2> materials;
  GoodsCount product;
};

struct HomeTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int hallLevel = 0, luckTreeLevel = 0, poolLevel = 0, farmLevel = 0, factorylevel = 0, smithyLevel = 0, towerLevel = 0;
  int waterTotalCount = 0, starTotalCount = 0;
  int upgradeCount = 0;  // number of items that upgrading to this level costs
  int treeWaterCount = 0, treeHelpCount = 0;
  int treeWaterCD = 0;  // seconds between two waterings by the owner
  std::vector<Reward> helpAward, treeAward;
  int starCD = 0;  // seconds in which the pool gathers a star
  std::array<int, 3> needStar{}, poolPrice{};
  std::array<std::vector<Reward>, 3> poolAward;
  int poolAwardCount = 0;
  std::string factoryList, factoryAwardList;
  std::vector<int64_t> specialList;  // kinds of companions whose equipment the smithy accepts from this hall level on
  std::vector<FactoryExchange> exchanges;

  void fields(auto& io) {
    io.int16(hallLevel).int16(luckTreeLevel).int16(poolLevel).int16(farmLevel).int16(factorylevel).int16(smithyLevel).int16(towerLevel);
    io.int16(waterTotalCount).int16(starTotalCount).int16(upgradeCount).int16(treeWaterCount).int16(treeHelpCount).int16(treeWaterCD);
    column::rewards(io, helpAward);
    column::rewards(io, treeAward);
    io.int16(starCD);
    for (auto& stars : needStar) io.int16(stars);
    for (auto& awards : poolAward) column::rewards(io, awards);
    for (auto& price : poolPrice) io.int16(price);
    io.int16(poolAwardCount);
    for (auto* exchange : {&factoryList, &factoryAwardList}) column::numberText(io, *exchange, ";|,");
    column::numbers(io, specialList, ',');
  }
  void derive();
  int levelOf(Building building) const;  // 0 = not built yet
};
class HomeTemplateList : public TemplateList<HomeTemplateInfo, &HomeTemplateInfo::hallLevel> {
 public:
  int getHallMaxLevel() const { return static_cast<int>(getTemplates().size()); }
  // The hall level at which the building reaches its next level; nullopt if the building has its top level.
  std::optional<int> getHallLevel(int hallLevel, Building building) const;
  std::optional<int> getTJSystemOpenLevel(CompanionKind::Kind kind) const;  // smithy level that accepts this companion's equipment
};

struct LandTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  static constexpr int LANDS = 12;
  int templateId = 0, landType = 0, price = 0;
  PayType::Type payType{};
  int needFarmLevel = 0;
  void fields(auto& io) { io.int32(templateId).byte(landType).int16(price).byte(payType).byte(needFarmLevel); }
};
class LandTemplateList : public TemplateList<LandTemplateInfo, &LandTemplateInfo::templateId> {};
inline int landTier(int landId) {
  if (landId <= 6) return 1;
  return landId <= 9 ? 2 : 3;
}

struct SeedTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int templateId = 0, price = 0;
  PayType::Type payType{};
  std::vector<int64_t> showPaths;  // ids of two effects: the growing and the ripe plant
  int ripeTime = 0;                // seconds from planting to ripeness
  int waterCD = 0;                 // seconds between two waterings
  int reduceTime = 0;              // seconds by which a watering shortens ripeTime
  int needLevel = 0;
  std::string name;
  void fields(auto& io) {
    io.int32(templateId).int32(price).byte(payType);
    column::numbers(io, showPaths, ',');
    io.int32(ripeTime).int32(waterCD).int32(reduceTime).int16(needLevel).text(name);
  }
  int getShowPath(int stage) const { return intAt(showPaths, stage == 1 ? 0 : 1); }
};
class SeedTemplateList : public TemplateList<SeedTemplateInfo, &SeedTemplateInfo::templateId> {};

namespace allTemplates {
extern Table<HomeTemplateList> homeTemplateList;
extern Table<LandTemplateList> landTemplateList;
extern Table<SeedTemplateList> seedTemplateList;
}  // namespace allTemplates
