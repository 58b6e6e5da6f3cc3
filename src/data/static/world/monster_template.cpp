/*
 * Completes monster rows after loading, decodes their operateType, and looks up monsters by map
 * and guards by kind and star.
 */
#include "data/static/world/monster_template.h"

#include "data/static/table/define_table.h"
#include "data/static/world/default_figure.h"
#include "engine/base/chance.h"

Table<MonsterTemplateList> allTemplates::monsterTemplateList{5, "monster"};
Table<DefCopyMonsterTemplateList> allTemplates::defCopyMonsterTemplateList{89, "defCopyMonster"};

void MonsterTemplateInfo::derive() {
  if (!monsterWidth) monsterWidth = 80;
  if (!monsterHeight) monsterHeight = 100;
  // Without places, rndPoints keeps its default value.
  if (!places.empty()) rndPoints = chance::pick(places);
}

int MonsterTemplateInfo::digit(int index) const {
  // For operateType 1204, digit(0) is 4, digit(2) is 2, and digit(5) is 0 because nothing is left
  // after the divisions.
  int shifted = operateType;
  while (index-- > 0) shifted /= 10;
  return shifted % 10;
}

const MonsterTemplateInfo& MonsterTemplateInfo::figure() const { return shownFigure(*this, *allTemplates::monsterTemplateList); }

std::vector<const MonsterTemplateInfo*> MonsterTemplateList::getMonstersByMapId(int mapId) const {
  // This is a copy, so the erasure below leaves the index byMap_ complete.
  auto monsters = valueAt(byMap_, mapId);
  std::erase_if(monsters, [](auto* monster) { return !monster->canBeAttack(); });
  return monsters;
}

const DefCopyMonsterTemplateInfo* DefCopyMonsterTemplateList::getMonster(GuardKind::Kind kind, int star) const {
  const DefCopyMonsterTemplateInfo* found = nullptr;
  // Kinds other than defender are not told apart. If several rows match, the last one wins; if
  // none does, the result is nullptr.
  bool isDefender = kind == GuardKind::defender;
  for (auto& monster : getTemplates())
    if (monster.star == star && (monster.type == GuardKind::defender) == isDefender) found = &monster;
  return found;
}
