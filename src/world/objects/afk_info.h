#pragma once
#include <cstddef>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/ref.h"

class SkillItemInfo;

// The choices of auto-fight, and its patrol route in a copy.
class AFKInfo {
 public:
  bool autoPickup = true, autoPickupGoods = true, autoPickupEquip = true;

  // What a quest sent the player to fight. It comes before others, and its place before the route.
  struct Hunt {
    int monsterId = 0;
    Point place;
  } hunt;

  AFKInfo();
  ~AFKInfo();
  void setDefault();                       // picks up everything, and takes every learned skill that is meant for auto-fight
  Ref<SkillItemInfo> getAfkSkill() const;  // the first of those that is ready. The rotation of a fight is SkillItemList's

  void initAfkPath();  // of the present map
  void clearAfkPath() {
    afkPath_.clear();
    index_ = 0;
  }
  const Point* getCurrentPathPoint() const { return hunt.monsterId ? &hunt.place : at(index_); }  // reached last; none: there is no round
  const Point* getNextPathPoint() const {                                                         // at the end the last one
    return hunt.monsterId ? &hunt.place : at(index_ + 1 < afkPath_.size() ? index_ + 1 : index_);
  }
  void setIndexAdd() {
    if (!hunt.monsterId && index_ + 1 < afkPath_.size()) ++index_;
  }

 private:
  const Point* at(size_t index) const { return index < afkPath_.size() ? &afkPath_[index] : nullptr; }
  std::vector<Ref<SkillItemInfo>> afkSkillList_;
  std::vector<Point> afkPath_;
  size_t index_ = 0;
};
