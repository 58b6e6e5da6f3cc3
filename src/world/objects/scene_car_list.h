#pragma once
// Carts, which follow a player and have the player's id. No server message creates one yet.
#include "data/model/hero/character_info.h"
#include "world/objects/follow_behavior.h"
#include "world/objects/scene_obj_list.h"

struct MonsterTemplateInfo;

class SceneCarInfo : public SceneWalkableInfo {
 public:
  Ref<CharacterInfo> characterInfo;

  SceneCarInfo(SceneWalkableInfo& owner, const MonsterTemplateInfo& row);
  const MonsterTemplateInfo& getTemplate() const { return template_; }
  void setFollower(SceneWalkableInfo& owner) { followBehavior_.setOwner(owner); }  // makes the car follow `owner`
  const SceneWalkableInfo* getOwner() const { return followBehavior_.owner(); }
  std::string getName() const override;
  bool canBeSelect() const override { return false; }

 private:
  const MonsterTemplateInfo& template_;
  FollowBehavior followBehavior_;
};

// The local player's cart is shown immediately. Other carts appear one after the other.
class SceneCarList : public SceneObjList<SceneCarInfo, GlobalEventType::sceneInfo_addCar> {
 public:
  SceneCarList();
  void addCar(const Ref<SceneCarInfo>& car);  // replaces the owner's previous cart
  Ref<SceneCarInfo> getCar(int64_t id) const { return find(id); }
  void clear() { disposeAll(); }
};
