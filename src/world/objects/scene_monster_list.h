#pragma once
#include "world/objects/scene_monster_info.h"
#include "world/objects/scene_obj_list.h"

// Monsters near the own player. The dead lie where they fell for a second: the list no longer finds them, and their id is negative.
class SceneMonsterList : public SceneObjList<SceneMonsterInfo, GlobalEventType::sceneInfo_addMonster> {
 public:
  static constexpr int UNKNOWN_SERVER_TYPE = 11;

  SceneMonsterList();
  void addMonster(Ref<SceneMonsterInfo> monster);  // one without hit points is not taken
  void removeMonster(int64_t id) { remove(id); }
  Ref<SceneMonsterInfo> getMonster(int64_t id) const { return find(id); }
  const Records& getMonsters() const { return records(); }
  Ref<SceneMonsterInfo> getAMonsterByTemplateId(int templateId) const;
  int getMonsterServerType(int64_t id) const;  // what an attack has to call it

  // The nearest that may be attacked; the first by hand, the second by auto-fight.
  Ref<SceneMonsterInfo> getCanAttackMonsterNearPoint(Point place) const;
  Ref<SceneMonsterInfo> getAFKMonsterNearPoint(Point place, int kind = 0) const;  // 0: of any kind
  Ref<SceneMonsterInfo> getSelectMonsterNearPoint(Point place) const;             // that may be selected, friend or foe

  void removeOutBrostMonster(const BrostCells& cells);
  void clear();

 private:
  void tick(double seconds, int frames);
  void addToDeadList(int64_t id);  // hears scene_monsterHpZero
  std::vector<Ref<SceneMonsterInfo>> deadList_;
};
