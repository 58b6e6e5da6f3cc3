#pragma once
// The player's own home and farm. The data of a friend's home is never stored here.
#include <map>
#include <set>

#include "core/event.h"
#include "data/model/model.h"
#include "data/static/home/home_template.h"
#include "protocol/home.h"

class HomeInfo : public EventDispatcher, public HomeRecord {
 public:
  static constexpr int POOL_COUNT = 3;
  // Each is true until the server has confirmed the request.
  bool hasRequestedUpgrade = false;
  bool hasRequestedWatering = false;
  bool hasRequestedHelp = false;  // to water a friend's tree

  void homeInfoUpdate(const HomeRecord& record);
  void treeInfoUpdate(const HomeTreeInfo& tree);
  void updateStarInfo(const WishUpdateInfo& stars);
  bool updateAwardList(WishAwardList list);  // false if the list is for an unknown wishing pool
  void clearAllData();

  const HomeTemplateInfo& hall() const;  // the table's row for the hall; if there is none, a row without any buildings
  int64_t secondsToWatering() const;
  int64_t secondsSinceStars() const;  // since the last message about the wishing pool's stars
  bool isTreeRipe() const { return hall().hallLevel > 0 && waterCount >= hall().treeWaterCount; }
  bool canUpgrade() const;

 private:
  int64_t starsUpdatedAtMs_ = 0;  // local time in ms, because the stars may arrive before the server's time
};

struct Plant : PlantRecord {
  const SeedTemplateInfo* seed;
  int64_t secondsToRipeness() const;
  int64_t secondsToWatering() const;
  bool canHarvest() const { return secondsToRipeness() <= 0; }
  bool canWater() const { return secondsToWatering() <= 0; }
};

class FarmInfo : public EventDispatcher {
 public:
  std::set<int> landList;
  std::map<int, Plant> plantInfoList;  // by land id

  void update(const HomeRecord& home);
  void addLand(int landId);
  void addPlantInfo(const PlantRecord& plant);
  void waterTimeUpdate(const WateredPlants& watered);
  void harvestUpdate(const FarmHarvest& harvest);
  void clearAllData();

  const Plant* getPlant(int landId) const;
  bool checkLandCanBuy(int landId) const;

 private:
  bool addPlant(const PlantRecord& plant);
};

namespace models {
extern Model<HomeInfo> homeInfo;
extern Model<FarmInfo> farmInfo;
}  // namespace models
