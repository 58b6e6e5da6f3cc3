#pragma once
// The buffs on a fighting figure, and their effects on its abilities and appearance.
#include <cstdint>
#include <map>

#include "core/event.h"
#include "engine/base/ref.h"

struct BuffTemplateInfo;

struct BuffItemInfo : RefCounted {
  int templateId;
  explicit BuffItemInfo(int id) : templateId(id) {}
  const BuffTemplateInfo* getTemplate() const;
};

class RoleBuffInfo : public EventDispatcher {
 public:
  bool isSelf = false;  // true for the local player, whose changes are also announced on the bus
  int effect = 0;       // visual effect on the figure; 0 = none
  float scale = 1;      // scale factor of the figure

  void addBuff(Ref<BuffItemInfo> buff);
  void removeBuff(int templateId);
  Ref<BuffItemInfo> getBuff(int templateId) const;
  const std::map<int, Ref<BuffItemInfo>>& getBuffList() const { return buffList_; }
  void clearBuffList() { buffList_.clear(); }
  void updateBuffState();  // to be called once after all buff changes that a server message contains

  bool getCanMove() const;
  bool getCanDoAttack() const;
  bool getCanUseItem() const;  // unused
  bool getCanUseSkill() const;
  bool getIshide() const;
  bool getIsFear() const;
  bool getIsWudi() const;   // invincible
  bool getIsAlpha() const;  // half transparent

 private:
  bool has(int state) const { return states_ >> state & 1; }
  std::map<int, Ref<BuffItemInfo>> buffList_;
  uint32_t states_ = 0;  // one bit for each active state
};
