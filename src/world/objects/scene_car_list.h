#pragma once
// Carts, which follow a player and have the player's id. No server message creates one yet.
#include "data/model/hero/character_info.h"
#include "world/objects/leash.h"
#include "world/objects/scene_obj_list.h"

struct MonsterTemplateInfo;

class SceneCarInfo : public SceneWalkableInfo {
 public:
  Ref<CharacterInfo> characterInfo;

  SceneCarInfo(SceneWalkableInfo& owner, const MonsterTemplateInfo& row);
  const MonsterTemplateInfo& getTemplate() const { return template_; }
  void setFollower(SceneWalkableInfo& owner) { leash_.setOwner(owner); }  // makes the car follow `owner`
  const SceneWalkableInfo* getOwner() const { return leash_.owner(); }
  std::string getName() const override;
  bool canBeSelect() const override { return false; }

 private:
  const MonsterTemplateInfo& template_;
  Leash leash_;
};

// The local player's cart is shown immediately. Other carts appear one after the other.
class SceneCarList : public SceneObjList<SceneCarInfo, GlobalEventType::sceneInfo_addCar> {
 public:
  SceneCarList();
  void addCar(const Ref<SceneCarInfo>& car);  // replaces the owner's previous cart
  Ref<SceneCarInfo> getCar(int64_t id) const { return find(id); }
  void clear() { disposeAll(); }

 private:
  void tick();
};
