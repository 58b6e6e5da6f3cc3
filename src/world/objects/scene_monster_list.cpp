#include "world/objects/scene_monster_list.h"

#include "core/ticks.h"
#include "data/static/world/monster_template.h"
#include "world/objects/scene_info.h"

constexpr int MONSTER_PAUSE = 5;  // frames between the appearance of two monsters

SceneMonsterList::SceneMonsterList() {
  ticks().addTick(&SceneMonsterList::tick, this);
  bus().addEventListener(GlobalEventType::scene_monsterHpZero, &SceneMonsterList::addToDeadList, this);
}

void SceneMonsterList::addMonster(Ref<SceneMonsterInfo> monster) {
  if (monster->getCurrentHp() > 0) keepWaiting(monster);
}

void SceneMonsterList::addToDeadList(int64_t id) {
  auto monster = take(id);
  if (!monster) return;
  monster->setIsSelect(false);
  monster->setObjId(-id);
  deadList_.push_back(monster);
  dispatch(GlobalEventType::sceneInfo_addMonsterToDeadList, monster);
}

void SceneMonsterList::tick(double, int frames) {
  for (size_t i = deadList_.size(); i-- > 0;) {
    if (!deadList_[i]->addDeadTickCount(frames)) continue;
    Ref<SceneMonsterInfo> monster = deadList_[i];
    deadList_.erase(deadList_.begin() + static_cast<std::ptrdiff_t>(i));
    monster->dispose();
  }
  if (auto next = showNext(MONSTER_PAUSE, [](auto&) { return true; })) show(next);
}

Ref<SceneMonsterInfo> SceneMonsterList::getAMonsterByTemplateId(int templateId) const {
  auto found = std::ranges::find_if(records(), [&](auto& record) { return record.second->getTemplate().monsterId == templateId; });
  return found == records().end() ? nullptr : found->second;
}

int SceneMonsterList::getMonsterServerType(int64_t id) const {
  auto monster = find(id);
  return monster ? monster->getTemplate().serverMonsterType : UNKNOWN_SERVER_TYPE;
}

Ref<SceneMonsterInfo> SceneMonsterList::getCanAttackMonsterNearPoint(Point place) const {
  return nearest(place, [](const SceneMonsterInfo& monster) {
    return monster.getTemplate().canBeSelect() && sceneInfo().rules.monsterCanBeAttack(monster);
  });
}

Ref<SceneMonsterInfo> SceneMonsterList::getAFKMonsterNearPoint(Point place, int kind) const {
  return nearest(place, [kind](const SceneMonsterInfo& monster) {
    return (kind == 0 || monster.getTemplate().monsterId == kind) && monster.getTemplate().canBeAFKSelect() &&
           sceneInfo().rules.monsterCanBeAttack(monster);
  });
}

Ref<SceneMonsterInfo> SceneMonsterList::getSelectMonsterNearPoint(Point place) const {
  return nearest(place, [](const SceneMonsterInfo& monster) { return monster.canBeSelect(); });
}

void SceneMonsterList::removeOutBrostMonster(const BrostCells& cells) {
  for (int64_t id : outside(cells)) remove(id);
}

void SceneMonsterList::clear() {
  disposeAll();
  for (auto& monster : std::exchange(deadList_, {})) monster->dispose();
}
