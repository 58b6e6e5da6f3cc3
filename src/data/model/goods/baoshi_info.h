#pragma once
// Gems. Each of the ten equipment slots has three gems, numbered from 1.
#include <array>
#include <cstdint>
#include <vector>

#include "core/event.h"
#include "data/model/model.h"

struct BaoshiList;
struct BaoshiTemplateInfo;
struct SlotGems;

struct BaoshiItemInfo {
  int level = 0, exp = 0;  // level 0 = no gem
};

struct BaoshiPlaceInfo {
  std::array<BaoshiItemInfo, 3> slots;

  const BaoshiItemInfo& getBaoshiByIndex(int gemNumber) const { return slots[gemNumber - 1]; }
  int getCanUpdateIndex() const;  // number of the gem that the next upgrade raises
  bool getActive() const { return slots[0].level > 0; }
  int getLevel() const { return slots[0].level + slots[1].level + slots[2].level; }
};

class BaoshiInfo : public EventDispatcher {
 public:
  static constexpr int EQUIPMENT_SLOT_COUNT = 10;

  int64_t fight = 0;  // combat power of all gems, including the set bonus

  void upgrade(const SlotGems& record);
  void updateAll(const BaoshiList& list);
  void setLevels(int equipmentSlot, const std::vector<int>& levels);  // stores another player's gem levels, one for each slot
  void clearAllData();

  const BaoshiPlaceInfo& getBaoshiInfoByPlace(int equipmentSlot) const;  // returns an entry without gems for an invalid slot
  const BaoshiTemplateInfo* getBaoshiTemplate(int equipmentSlot, int gemNumber) const;
  int getLevel(int equipmentSlot) const { return getBaoshiInfoByPlace(equipmentSlot).getLevel(); }
  int getAdditionCount(int level) const;  // number of equipment slots that meet the requirement for the set bonus of this level
  int getAdditionLevel() const;           // -1 = none

 private:
  int64_t storeGems(const SlotGems& record);  // returns the experience that the gems of this equipment slot have gained
  void update();
  std::array<BaoshiPlaceInfo, EQUIPMENT_SLOT_COUNT> list_;
};

namespace models {
extern Model<BaoshiInfo> baoshiInfo;
}
