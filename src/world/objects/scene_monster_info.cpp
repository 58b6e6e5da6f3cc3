/*
 * Combines a monster's template row with the state that changes during its life: hit points, owner
 * name and the frames counted since its death. Name, colour and level are read from the row when
 * asked for, so setTemplate changes them at once. A new owner name and the loss of the last hit
 * points are announced on the bus with the monster's id, so listeners need not hold the record.
 */
#include "world/objects/scene_monster_info.h"

#include "core/events/scene.h"
#include "core/global_data.h"
#include "core/split.h"
#include "data/static/companions/anima_info_list.h"
#include "data/static/world/monster_template.h"

SceneMonsterInfo::SceneMonsterInfo(int64_t id, const MonsterTemplateInfo& row)
    : SceneAttackableInfo(SceneObjType::monster), characterInfo(make<CharacterInfo>(SourceStaticType::monster)) {
  setObjId(id);
  setTemplate(row);
}

void SceneMonsterInfo::setTemplate(const MonsterTemplateInfo& row) {
  // Only the address is kept, so the row must outlive the monster.
  template_ = &row;
  characterInfo->picture = row.figure().picPath;
}

void SceneMonsterInfo::setOwnerName(const std::string& name) {
  if (ownerName_ == name) return;
  ownerName_ = name;
  bus().dispatch(GlobalEventType::scene_monsterOwnerChange, getObjId());
}

std::string SceneMonsterInfo::getName() const { return template_->name; }
Colour SceneMonsterInfo::getNameColor() const { return template_->isBoss ? ColorType::COLORPURPLE : ColorType::COLORWHITE; }
int SceneMonsterInfo::getLevel() const { return template_->level; }
// A title that does not parse as a number gives -1.
int SceneMonsterInfo::getTitleId() const { return static_cast<int>(toNumber(template_->titleId).value_or(-1)); }
Point SceneMonsterInfo::getHitOffset() const { return {0, static_cast<float>(template_->hitPosY)}; }
bool SceneMonsterInfo::canBeSelect() const { return template_->canBeSelect(); }
bool SceneMonsterInfo::isCanBeAttack() const { return SceneAttackableInfo::isCanBeAttack() && template_->canBeAttack(); }

void SceneMonsterInfo::setCurrentHp(int value) {
  SceneAttackableInfo::setCurrentHp(value);
  // Tests the stored hit points after the base class has handled the value, so the event follows
  // the monster's actual state.
  if (getCurrentHp() <= 0) bus().dispatch(GlobalEventType::scene_monsterHpZero, getObjId());
}

bool SceneMonsterInfo::addDeadTickCount(int frames) {
  deadTickCount_ += frames;
  return deadTickCount_ >= GlobalData::monsterDeadTickCount;
}
