#pragma once
// The buffs on a fighting figure, and what they forbid it or make of its looks.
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
  bool isSelf = false;  // of the own player, whose buffs the bus hears of too
  int effect = 0;       // that the figure shows; 0 = none
  float scale = 1;      // of the figure

  void addBuff(Ref<BuffItemInfo> buff);
  void removeBuff(int templateId);
  Ref<BuffItemInfo> getBuff(int templateId) const;
  const std::map<int, Ref<BuffItemInfo>>& getBuffList() const { return buffList_; }
  void clearBuffList() { buffList_.clear(); }
  void updateBuffState();  // after all changes of a message

  bool getCanMove() const;
  bool getCanDoAttack() const;
  bool getCanUseItem() const;
  bool getCanUseSkill() const;
  bool getIshide() const;
  bool getIsFear() const;
  bool getIsWudi() const;   // cannot be hurt
  bool getIsAlpha() const;  // half transparent

 private:
  bool has(int state) const { return states_ >> state & 1; }
  std::map<int, Ref<BuffItemInfo>> buffList_;
  uint32_t states_ = 0;  // a bit for each state in force
};
