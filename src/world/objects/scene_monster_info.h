#pragma once
#include "data/model/hero/character_info.h"
#include "world/objects/scene_attackable_info.h"

struct MonsterTemplateInfo;

class SceneMonsterInfo : public SceneAttackableInfo {
 public:
  Ref<CharacterInfo> characterInfo;

  SceneMonsterInfo(int64_t id, const MonsterTemplateInfo& row);
  const MonsterTemplateInfo& getTemplate() const { return *template_; }
  void setTemplate(const MonsterTemplateInfo& row);
  const std::string& getOwnerName() const { return ownerName_; }  // name of the guild that owns the monster
  void setOwnerName(const std::string& name);                     // dispatches the event scene_monsterOwnerChange on the bus

  std::string getName() const override;
  Colour getNameColor() const override;
  int getLevel() const override;
  int getTitleId() const override;
  bool canBeSelect() const override;
  bool isCanBeAttack() const override;
  void setCurrentHp(int value) override;  // dispatches the event scene_monsterHpZero on the bus when the monster dies

  Point getHitOffset() const;         // from the monster's feet to the point where hits land
  bool addDeadTickCount(int frames);  // returns true when the dead monster has been visible long enough

 private:
  const MonsterTemplateInfo* template_ = nullptr;
  std::string ownerName_;
  int deadTickCount_ = 0;
};
