#pragma once
// Gems. Each of the ten equipment positions has three gem slots, numbered from 1.
#include <array>
#include <cstdint>
#include <vector>

#include "core/event.h"
#include "data/model/model.h"

struct BaoshiList;
struct BaoshiTemplateInfo;
struct GemPlaceRecord;

struct BaoshiItemInfo {
  int level = 0, exp = 0;  // level 0 = no gem
};

struct BaoshiPlaceInfo {
  std::array<BaoshiItemInfo, 3> slots;

  const BaoshiItemInfo& getBaoshiByIndex(int slot) const { return slots[static_cast<size_t>(slot) - 1]; }
  int getCanUpdateIndex() const;  // the slot that the next upgrade raises
  bool getActive() const { return slots[0].level > 0; }
  int getLevel() const { return slots[0].level + slots[1].level + slots[2].level; }
};

class BaoshiInfo : public EventDispatcher {
 public:
  static constexpr int PLACES = 10;

  int64_t fight = 0;  // combat power of all gems, including the set bonus

  void upgrade(const GemPlaceRecord& place);
  void updateAll(const BaoshiList& list);
  void setLevels(int place, const std::vector<int>& levels);  // stores another player's gem levels, one for each slot
  void clearAllData();

  const BaoshiPlaceInfo& getBaoshiInfoByPlace(int place) const;  // returns an entry without gems for an invalid position
  const BaoshiTemplateInfo* getBaoshiTemplate(int place, int slot) const;
  int getLevel(int place) const { return getBaoshiInfoByPlace(place).getLevel(); }
  int getAdditionCount(int level) const;  // number of equipment positions that meet the requirement for the set bonus of this level
  int getAdditionLevel() const;           // level of the active set bonus; -1 = none

 private:
  int64_t take(const GemPlaceRecord& place);  // stores the gems of an equipment position and returns the experience that they have gained
  void update();
  std::array<BaoshiPlaceInfo, PLACES> list_;
};

namespace models {
extern Model<BaoshiInfo> baoshiInfo;
}
