#pragma once
// Gems: each of the ten places of the worn equipment has three slots, numbered from 1.
#include <array>
#include <cstdint>
#include <vector>

#include "core/event.h"
#include "data/model/model.h"

struct BaoshiList;
struct BaoshiTemplateInfo;
struct GemPlaceRecord;

struct BaoshiItemInfo {
  int level = 0, exp = 0;
};  // level 0: no gem

struct BaoshiPlaceInfo {
  std::array<BaoshiItemInfo, 3> slots;

  const BaoshiItemInfo& getBaoshiByIndex(int slot) const { return slots[static_cast<size_t>(slot) - 1]; }
  int getCanUpdateIndex() const;  // the slot that is raised next
  bool getActive() const { return slots[0].level > 0; }
  int getLevel() const { return slots[0].level + slots[1].level + slots[2].level; }
};

class BaoshiInfo : public EventDispatcher {
 public:
  static constexpr int PLACES = 10;

  int64_t fight = 0;  // combat power of all gems and of their bonus

  void upgrade(const GemPlaceRecord& place);
  void updateAll(const BaoshiList& list);
  void setLevels(int place, const std::vector<int>& levels);  // of another player, slot by slot
  void clearAllData();

  const BaoshiPlaceInfo& getBaoshiInfoByPlace(int place) const;  // an empty one for a place without gems
  const BaoshiTemplateInfo* getBaoshiTemplate(int place, int slot) const;
  int getLevel(int place) const { return getBaoshiInfoByPlace(place).getLevel(); }
  int getAdditionCount(int level) const;  // how many places are good enough for a bonus
  int getAdditionLevel() const;           // of the bonus; -1 = none

 private:
  int64_t take(const GemPlaceRecord& place);  // gives the gained experience
  void update();
  std::array<BaoshiPlaceInfo, PLACES> list_;
};

namespace models {
extern Model<BaoshiInfo> baoshiInfo;
}
