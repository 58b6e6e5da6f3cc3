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

  // The monsters that a quest sent the player to fight. They take precedence over others, and their position takes precedence over the
  // route.
  struct Hunt {
    int monsterId = 0;
    Point position;
  } hunt;

  AFKInfo();
  ~AFKInfo();
  // Both unused, because fights take their skills from SkillItemList:
  void setDefault();                       // picks up everything, and uses every learned skill that is meant for auto-fight
  Ref<SkillItemInfo> getAfkSkill() const;  // the first auto-fight skill that is ready, or nullptr

  void initAfkPath();  // of the current map
  void clearAfkPath() {
    afkPath_.clear();
    reachedIndex_ = 0;
  }
  // The point that was reached last, and the one after it; at the end of the route, both are the last point. During a `hunt`, both are its
  // position. nullptr if there is no route.
  const Point* getCurrentPathPoint() const { return hunt.monsterId ? &hunt.position : at(reachedIndex_); }
  const Point* getNextPathPoint() const {
    if (hunt.monsterId) return &hunt.position;
    bool isAtEnd = reachedIndex_ + 1 >= afkPath_.size();
    return at(isAtEnd ? reachedIndex_ : reachedIndex_ + 1);
  }
  void setIndexAdd() {
    if (!hunt.monsterId && reachedIndex_ + 1 < afkPath_.size()) ++reachedIndex_;
  }

 private:
  const Point* at(size_t index) const { return index < afkPath_.size() ? &afkPath_[index] : nullptr; }
  std::vector<Ref<SkillItemInfo>> afkSkillList_;
  std::vector<Point> afkPath_;
  size_t reachedIndex_ = 0;
};
