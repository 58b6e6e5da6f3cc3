#pragma once
#include "world/objects/scene_monster_info.h"
#include "world/objects/scene_obj_list.h"

// Monsters near the local player. A dead monster stays visible for a second, but the list no longer finds it, and its id becomes negative.
class SceneMonsterList : public SceneObjList<SceneMonsterInfo, GlobalEventType::sceneInfo_addMonster> {
 public:
  static constexpr int UNKNOWN_SERVER_TYPE = 11;

  SceneMonsterList();
  void addMonster(Ref<SceneMonsterInfo> monster);  // ignores monsters without hit points
  void removeMonster(int64_t id) { remove(id); }
  void removeOutBrostMonster(const BrostCells& cells) { removeOutside(cells); }
  Ref<SceneMonsterInfo> getMonster(int64_t id) const { return find(id); }
  const Records& getMonsters() const { return records(); }
  Ref<SceneMonsterInfo> getAMonsterByTemplateId(int templateId) const;
  int getMonsterServerType(int64_t id) const;  // the type that attack messages must name for this monster

  // The nearest monster that the player may select and attack, and the nearest one that auto-fight may attack.
  Ref<SceneMonsterInfo> getCanAttackMonsterNearPoint(Point position) const;
  Ref<SceneMonsterInfo> getAFKMonsterNearPoint(Point position, int templateId = 0) const;  // 0 = of any kind
  Ref<SceneMonsterInfo> getSelectMonsterNearPoint(Point position) const;                   // friend or foe; unused

  void clear();

 private:
  void removeDeadMonsters(double seconds, int frames);
  void addToDeadList(int64_t id);  // called on scene_monsterHpZero
  std::vector<Ref<SceneMonsterInfo>> deadList_;
};
