#include "data/static/world/monster_template.h"

#include "data/static/table/define_table.h"
#include "data/static/world/default_figure.h"
#include "engine/base/text.h"

Table<MonsterTemplateList> allTemplates::monsterTemplateList{5, "monster"};
Table<DefCopyMonsterTemplateList> allTemplates::defCopyMonsterTemplateList{89, "defCopyMonster"};

void MonsterTemplateInfo::derive() {
  if (!monsterWidth) monsterWidth = 80;
  if (!monsterHeight) monsterHeight = 100;
  if (!places.empty()) rndPoints = places[static_cast<size_t>(chance::integer(0, static_cast<int64_t>(places.size()) - 1))];
}

int MonsterTemplateInfo::digit(int index) const {
  int shifted = operateType;
  while (index-- > 0) shifted /= 10;
  return shifted % 10;
}

const MonsterTemplateInfo& MonsterTemplateInfo::figure() const { return shownFigure(*this, *allTemplates::monsterTemplateList); }

std::vector<const MonsterTemplateInfo*> MonsterTemplateList::getMonstersByMapId(int mapId) const {
  auto at = byMap_.find(mapId);
  if (at == byMap_.end()) return {};
  auto monsters = at->second;
  std::erase_if(monsters, [](auto* monster) { return !monster->canBeAttack(); });
  return monsters;
}

const DefCopyMonsterTemplateInfo* DefCopyMonsterTemplateList::getMonster(int type, int star) const {
  const DefCopyMonsterTemplateInfo* found = nullptr;
  for (auto& monster : getTemplates())
    if (monster.star == star && (monster.type == 1) == (type == 1)) found = &monster;
  return found;
}
