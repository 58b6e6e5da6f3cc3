/*
 * Keeps the state of the player's home and farm as the server reports it and works out waiting
 * times, levels and permissions from it. Updates change the data first and dispatch their event
 * last, so listeners can read the new values straight from the model. Land and pool numbers are
 * checked before they serve as a key or an index. The hall's level selects a row of the home
 * table, and that row supplies the limits for the tree and the farm.
 */
#include "features/home/home_info.h"

#include "core/events/home.h"
#include "core/ticks.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/server_clock.h"
#include "data/static/goods/category_type.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

Model<HomeInfo> models::homeInfo;
Model<FarmInfo> models::farmInfo;

static bool checkNumber(int number, int last, std::string_view numberKind) {
  if (number >= 1 && number <= last) return true;
  logLine(formatText("A home has no %s %s", numberKind, number));
  return false;
}

void HomeInfo::homeInfoUpdate(const HomeRecord& record) {
  // Replaces only the part inherited from HomeRecord. The flags for pending requests belong to
  // HomeInfo and keep their values.
  static_cast<HomeRecord&>(*this) = record;
  starsUpdatedAtMs_ = ticks().currentTime();
  // Puts the awards in the order of their slots. Awards with the same slot number keep the order
  // in which they arrived.
  for (auto& pool : wishAwardList) std::ranges::stable_sort(pool, {}, &WishAward::slotNumber);
  dispatch(GlobalEventType::home_infoUpdate);
}

void HomeInfo::treeInfoUpdate(const HomeTreeInfo& tree) {
  waterCount = tree.waterCount;
  hasWaterCount = tree.hasWaterCount;
  helpWaterCount = tree.helpWaterCount;
  helpOthersCount = tree.helpOthersCount;
  waterTime = tree.waterTime;
  dispatch(GlobalEventType::home_infoUpdate);
}

void HomeInfo::updateStarInfo(const WishUpdateInfo& stars) {
  wishStartTime = stars.gathered;
  starsUpdatedAtMs_ = ticks().currentTime();
  // The number is kept between 0 and MAX_UNCOLLECTED_STARS, whatever the message says.
  canGetStar = std::clamp(stars.canGetStar, 0, MAX_UNCOLLECTED_STARS);
  starAmount = stars.starAmount;
  todaysGot = stars.todaysGot;
  dispatch(GlobalEventType::home_infoUpdate);
  bus().dispatch(GlobalEventType::wish_infoUpdate);
}

// Pools count from 1 but the array from 0, so the check must come before the index is used. No
// event is dispatched here; the caller learns from the result whether the list was stored.
bool HomeInfo::updateAwardList(WishAwardList list) {
  if (!checkNumber(list.pool, POOL_COUNT, "pool")) return false;
  std::ranges::stable_sort(list.awards, {}, &WishAward::slotNumber);
  wishAwardList[list.pool - 1] = list.awards;
  return true;
}

void HomeInfo::clearAllData() {
  static_cast<HomeRecord&>(*this) = {};
  hasRequestedUpgrade = hasRequestedWatering = hasRequestedHelp = false;
}

const HomeTemplateInfo& HomeInfo::hall() const {
  // Static, so the reference returned below stays valid after the call. Callers can read levels
  // and limits without a test for null.
  static const HomeTemplateInfo empty;
  auto* row = allTemplates::homeTemplateList->getTemplate(hallLevel);
  return row ? *row : empty;
}

int64_t HomeInfo::secondsToWatering() const { return secondsUntil(waterTime + hall().treeWaterCD) + 2; }

// Whole seconds, rounded down: 2500 ms give 2.
int64_t HomeInfo::secondsSinceStars() const { return (ticks().currentTime() - starsUpdatedAtMs_) / 1000; }

bool HomeInfo::canUpgrade() const {
  auto* next = allTemplates::homeTemplateList->getTemplate(hallLevel + 1);
  return next && models::goodsInfoList->getGoodsCount(CategoryType::WUTONGMU) >= next->upgradeCount;
}

int64_t Plant::secondsToRipeness() const { return secondsUntil(plantTime + seed->ripeTime) + 1; }

int64_t Plant::secondsToWatering() const { return secondsUntil(waterTime + seed->waterCD) + 1; }

// The old data must go first, because addPlant doesn't replace a plant that is already there. One
// event follows after everything is in place, so listeners don't see a half-filled farm.
void FarmInfo::update(const HomeRecord& home) {
  clearAllData();
  for (int land : home.owned.lands)
    if (checkNumber(land, LandTemplateInfo::LANDS, "land")) landList.insert(land);
  for (auto& plant : home.plants) addPlant(plant);
  dispatch(GlobalEventType::farm_infoUpdate);
}

// Stores a plant only if its seed is in the table and its land number is valid, so the seed
// pointer of a stored plant is not null and Plant's methods use it without a test. If the land
// already has a plant, emplace keeps the old one and the result is false.
bool FarmInfo::addPlant(const PlantRecord& plant) {
  auto* seed = allTemplates::seedTemplateList->getTemplate(plant.seedId);
  if (!seed) logLine(formatText("There is no seed %s", plant.seedId));
  if (!seed || !checkNumber(plant.landId, LandTemplateInfo::LANDS, "land")) return false;
  return plantInfoList.emplace(plant.landId, Plant{plant, seed}).second;
}

void FarmInfo::addLand(int landId) {
  if (!checkNumber(landId, LandTemplateInfo::LANDS, "land")) return;
  // A land that is already owned changes nothing, so no event is sent for it.
  if (landList.insert(landId).second) dispatch(GlobalEventType::farm_landUpdate, landId);
}

void FarmInfo::addPlantInfo(const PlantRecord& plant) {
  if (addPlant(plant)) dispatch(GlobalEventType::farm_landUpdate, plant.landId);
}

// The planting time is updated along with the watering time, so watering can change when a plant
// ripens. Lands without a stored plant are skipped.
void FarmInfo::waterTimeUpdate(const WateredPlants& watered) {
  for (auto& update : watered.plants) {
    auto* plant = findIn(plantInfoList, update.landId);
    if (!plant) continue;
    plant->plantTime = update.plantTime;
    plant->waterTime = update.waterTime;
  }
  dispatch(GlobalEventType::farm_infoUpdate);
}

void FarmInfo::harvestUpdate(const FarmHarvest& harvest) {
  // Erasing a land that has no plant does nothing, so a harvest may name such lands.
  for (auto& land : harvest.lands) plantInfoList.erase(land.landId);
  dispatch(GlobalEventType::farm_infoUpdate);
}

void FarmInfo::clearAllData() {
  landList.clear();
  plantInfoList.clear();
}

// Points into the map, or is null for a land without a plant. The pointer ends with the entry, so
// don't keep it across a harvest or a full update.
const Plant* FarmInfo::getPlant(int landId) const { return findIn(plantInfoList, landId); }

bool FarmInfo::checkLandCanBuy(int landId) const {
  auto* land = allTemplates::landTemplateList->getTemplate(landId);
  return land && !landList.contains(landId) && models::homeInfo->hall().farmLevel >= land->needFarmLevel;
}
