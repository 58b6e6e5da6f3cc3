/*
 * Provides what several child screens share: a gold check, skill cells and the child's figure. The
 * drawing helpers empty their area before they fill it, so they can be called again for the same
 * area, and missing data leaves it empty. The skills and the sex come from models::childInfo.
 */
#include "features/child/child_parts.h"

#include "core/notice.h"
#include "core/split.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/character_info.h"
#include "data/static/companions/companion_template.h"
#include "data/static/hero/outfit_template.h"
#include "data/static/world/direct_type.h"
#include "engine/base/find.h"
#include "ui/kit/cells/skill_info_grid.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/figures/base_character.h"

bool checkChildGold(int64_t price) {
  if (purse::has({PayType::GOLD, price})) return true;
  notice().showTip(texts(Synonym::notEnoughDiamonds));
  return false;
}

void showChildSkill(View& view, std::string_view widgetName, const ChildSkill* skill, std::function<void(int)> onTapped, bool selected) {
  clearArea(view.at<Widget>(widgetName));
  auto* row = skill ? models::childInfo->getChildSkillTemplate(skill->skillId, skill->stage) : nullptr;
  if (!row) return;
  auto& cell = view.put<SkillInfoGrid>(widgetName);
  cell.setGoodsTempInfo(row);
  cell.setLevel(skill->level);
  cell.setSkillType(row->skillType);
  cell.showSelectedIcon(selected);
  // The callback gets the skill's position, not its id. The number is copied, so the handler does
  // not depend on `skill` later.
  cell.setClickHandler([onTapped = std::move(onTapped), slotNumber = skill->position] { onTapped(slotNumber); });
}

void showEquippedSkills(View& view, const std::function<void(int)>& onTapped) {
  auto equipped = models::childInfo->onEquipmentSkillList();
  // Cells without a skill are visited too, so that they are cleared: with 2 skills equipped, cells
  // 3 and 4 end up empty.
  for (size_t number = 1; number <= ChildInfo::MAX_EQUIPPED_SKILLS; ++number)
    showChildSkill(view, formatText("skillCell%s", number), findNth(equipped, number), onTapped);
}

void showChildFigure(Widget& area, int costume) {
  clearArea(area);
  int sex = models::childInfo->sex;
  auto* originalRow =
      allTemplates::petTemplateList->getTemplate(sex == PetTemplateInfo::girl ? PetTemplateInfo::GIRL_ID : PetTemplateInfo::BOY_ID);
  auto* costumeRow = childLookRow(costume, sex, 0);
  if (!originalRow) return;
  auto look = make<CharacterInfo>(SourceStaticType::pet);
  // A costume without a row falls back to the original picture.
  look->picture = costumeRow ? costumeRow->picPath : originalRow->picPath;
  // The picture name is also read as a template id, and the row counts only if it has that same
  // picture. With a showPath, that picture is used at scale 1; otherwise the first one is drawn at
  // scale 2.
  auto* row = allTemplates::petTemplateList->getTemplate(toNumber(look->picture).value_or(0));
  bool hasLarge = row && row->picPath == look->picture && !row->showPath.empty();
  if (hasLarge) look->picture = row->showPath;
  auto figure = make<BaseCharacter>(look);
  figure->scale(hasLarge ? 1 : 2);
  area.add(*figure);
  figure->show(DirectType::bottom);
}
