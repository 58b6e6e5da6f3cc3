#pragma once
#include <cstddef>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/ref.h"

class SkillItemInfo;

// The settings of auto-fight, and its patrol route in a dungeon.
class AFKInfo {
 public:
  bool autoPickup = true, autoPickupGoods = true, autoPickupEquip = true;

  // The monsters that a quest sent the player to fight. They take precedence over others, and their place takes precedence over the route.
  struct Hunt {
    int monsterId = 0;
    Point place;
  } hunt;

  AFKInfo();
  ~AFKInfo();
  void setDefault();                       // picks up everything, and uses every learned skill that is meant for auto-fight
  Ref<SkillItemInfo> getAfkSkill() const;  // the first auto-fight skill that is ready, or nullptr; fights use SkillItemList instead

  void initAfkPath();  // loads the patrol route of the current map
  void clearAfkPath() {
    afkPath_.clear();
    index_ = 0;
  }
  // The point of the patrol route that was reached last, and the one after it; at the end of the route, both are the last point. During a
  // `hunt`, both are its place. nullptr if there is no route.
  const Point* getCurrentPathPoint() const { return hunt.monsterId ? &hunt.place : at(index_); }
  const Point* getNextPathPoint() const { return hunt.monsterId ? &hunt.place : at(index_ + 1 < afkPath_.size() ? index_ + 1 : index_); }
  void setIndexAdd() {
    if (!hunt.monsterId && index_ + 1 < afkPath_.size()) ++index_;
  }

 private:
  const Point* at(size_t index) const { return index < afkPath_.size() ? &afkPath_[index] : nullptr; }
  std::vector<Ref<SkillItemInfo>> afkSkillList_;
  std::vector<Point> afkPath_;
  size_t index_ = 0;
};
