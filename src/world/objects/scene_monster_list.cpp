/*
 * Takes monsters through their time on the map: they wait until a timed call shows them, can be
 * found while alive, and move to a separate dead list when their hit points run out. A tick counts
 * the frames of the dead ones and disposes of those that have been visible long enough. The
 * searches look only at the living records and differ in the test they apply.
 */
#include "world/objects/scene_monster_list.h"

#include "core/ticks.h"
#include "data/static/world/monster_template.h"
#include "world/objects/scene_info.h"

constexpr int FRAMES_PER_MONSTER = 5;

SceneMonsterList::SceneMonsterList() {
  ticks().callEvery(FRAMES_PER_MONSTER, &SceneMonsterList::showNext, this);
  ticks().addTick(&SceneMonsterList::removeDeadMonsters, this);
  bus().addEventListener(GlobalEventType::scene_monsterHpZero, &SceneMonsterList::addToDeadList, this);
}

void SceneMonsterList::addMonster(Ref<SceneMonsterInfo> monster) {
  if (monster->getCurrentHp() > 0) storeWaiting(monster);
}

void SceneMonsterList::addToDeadList(int64_t id) {
  auto monster = detach(id);
  // The event may name a monster that this list does not hold, for example one that has already
  // been detached.
  if (!monster) return;
  monster->setIsSelect(false);
  // Monster 42 becomes -42, so a new monster 42 does not share its id with the body that is still
  // visible.
  monster->setObjId(-id);
  deadList_.push_back(monster);
  dispatch(GlobalEventType::sceneInfo_addMonsterToDeadList, monster);
}

void SceneMonsterList::removeDeadMonsters(double, int frames) {
  // Runs backwards because erasing shifts the later elements: removing index 2 leaves 0 and 1,
  // which are still to be visited, in place.
  for (size_t i = deadList_.size(); i-- > 0;) {
    // This reference keeps the monster alive after it is erased from the list, until dispose() has
    // run.
    Ref<SceneMonsterInfo> monster = deadList_[i];
    if (!monster->addDeadTickCount(frames)) continue;
    deadList_.erase(deadList_.begin() + static_cast<std::ptrdiff_t>(i));
    monster->dispose();
  }
}

Ref<SceneMonsterInfo> SceneMonsterList::getAMonsterByTemplateId(int templateId) const {
  for (auto& [id, monster] : records())
    if (monster->getTemplate().monsterId == templateId) return monster;
  return {};
}

int SceneMonsterList::getMonsterServerType(int64_t id) const {
  auto monster = find(id);
  return monster ? monster->getTemplate().serverMonsterType : UNKNOWN_SERVER_TYPE;
}

Ref<SceneMonsterInfo> SceneMonsterList::getCanAttackMonsterNearPoint(Point position) const {
  return findNearest(position, [](const SceneMonsterInfo& monster) {
    return monster.getTemplate().canBeSelect() && sceneInfo().rules.monsterCanBeAttack(monster);
  });
}

Ref<SceneMonsterInfo> SceneMonsterList::getAFKMonsterNearPoint(Point position, int templateId) const {
  return findNearest(position, [templateId](const SceneMonsterInfo& monster) {
    auto& row = monster.getTemplate();
    bool isWantedKind = templateId == 0 || row.monsterId == templateId;
    return isWantedKind && row.canBeAFKSelect() && sceneInfo().rules.monsterCanBeAttack(monster);
  });
}

Ref<SceneMonsterInfo> SceneMonsterList::getSelectMonsterNearPoint(Point position) const {
  return findNearest(position, [](const SceneMonsterInfo& monster) { return monster.canBeSelect(); });
}

void SceneMonsterList::clear() {
  disposeAll();
  // The member is emptied first, so the loop runs over a local vector that nothing called from
  // dispose() can change.
  auto deadMonsters = std::exchange(deadList_, {});
  for (auto& monster : deadMonsters) monster->dispose();
}
