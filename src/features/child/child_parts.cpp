#include "features/child/child_parts.h"

#include "core/notice.h"
#include "core/split.h"
#include "core/texts.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/character_info.h"
#include "data/static/companions/companion_template.h"
#include "data/static/hero/outfit_template.h"
#include "data/static/world/direct_type.h"
#include "ui/kit/cells/skill_info_grid.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/figures/base_character.h"

std::string childGradeName(int grade) {
  if (grade < 1 || grade > 5) return "";
  return texts(grade == 5 ? "ChildSkillPanel.text1" : filled("ChildPanel.text%s", grade));
}

bool checkChildGold(int64_t price) {
  bool enough = purse::has({PayType::GOLD, price});
  if (!enough) notice().tip(texts("WashGoldPanel.text6"));
  return enough;
}

void showChildSkill(View& view, std::string_view place, const ChildSkill* skill, std::function<void(int)> tapped, bool selected) {
  emptied(view.at<Widget>(place));
  auto* row = skill ? models::childInfo->getChildSkillTemplate(skill->skillId, skill->stage) : nullptr;
  if (!row) return;
  auto& cell = view.put<SkillInfoGrid>(place);
  cell.setGoodsTempInfo(row);
  cell.setLevel(skill->level);
  cell.setSkillType(row->skillType);
  cell.showSelectedIcon(selected);
  cell.setClickHandler([tapped = std::move(tapped), position = skill->position] { tapped(position); });
}

void showEquippedSkills(View& view, const std::function<void(int)>& tapped) {
  auto equipped = models::childInfo->onEquipmentSkillList();
  for (size_t i = 0; i < ChildInfo::MOST_EQUIPPED; ++i)
    showChildSkill(view, filled("skillCell%s", i + 1), i < equipped.size() ? &equipped[i] : nullptr, tapped);
}

void showChildFigure(Widget& place, int costume) {
  emptied(place);
  int sex = models::childInfo->sex;
  auto* born = allTemplates::petTemplateList->getTemplate(sex == 2 ? PetTemplateInfo::GIRL_ID : PetTemplateInfo::BOY_ID);
  auto* dressed = childLookRow(costume, sex, 0);
  if (!born) return;
  auto look = make<CharacterInfo>(SourceStaticType::pet);
  look->picture = dressed ? dressed->picPath : born->picPath;
  auto* row = allTemplates::petTemplateList->getTemplate(toNumber(look->picture).value_or(0));
  bool hasLarge = row && row->picPath == look->picture && !row->showPath.empty();
  if (hasLarge) look->picture = row->showPath;
  auto figure = make<BaseCharacter>(look);
  figure->scale(hasLarge ? 1 : 2);
  place.add(*figure);
  figure->show(DirectType::bottom);
}
