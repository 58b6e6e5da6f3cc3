/*
 * Puts the effects and the upgrade cost of a chosen skill beside a set of skill cards and starts
 * the upgrade. A subclass fills gridList_ and then selects a card; selectSkill() marks it and
 * redraws the details. Data events lead to refreshSkills(), which updates the cards first and then
 * repeats the selection, so the details follow the new data. upgrade() leaves the redrawing to
 * those events.
 */
#include "features/skills/base_skill_panel.h"

#include "core/events/goods.h"
#include "core/events/player.h"
#include "core/events/skills.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/hero/skill_item_list.h"
#include "data/model/hero/skill_rules.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/skill_template.h"
#include "engine/base/find.h"
#include "features/skills/skill_item_grid.h"
#include "ui/kit/cells/base_grid.h"
#include "ui/kit/prices/stock_label.h"
#include "ui/kit/text/captions.h"

// bookCell_ is looked up inside details_, so details_ has to stay declared before it. topLevelKey_
// is a view, so the text passed in must outlive the panel.
BaseSkillPanel::BaseSkillPanel(std::string_view layout, std::string_view topLevelKey)
    : BasePanel(layout),
      details_(put<View>("details", "SkillDetailsView")),
      bookCell_(details_.put<BaseGrid>("goodsItem")),
      topLevelKey_(topLevelKey) {
  using namespace GlobalEventType;
  setCaptions(details_, {{"limitCountLabel_Copy3", "SkillPanel.text5"},
                         {"limitCountLabel_Copy1", "SkillPanel.text6"},
                         {"limitCountLabel_Copy0", "SkillPanel.text7"},
                         {"limitCountLabel_Copy5", "SkillPanel.text8"},
                         {"limitCountLabel_Copy2", Word::neededLevelColon},
                         {"limitCountLabel_Copy4", "SkillPanel.text11"},
                         {"promte_btn", "SkillPanel.text12"}});
  details_.onTap("promte_btn", [this] { upgrade(); });
  // Learned skills, owned goods and the hero's level all affect what can be upgraded, so a change
  // in one of them runs the same refresh.
  models::skillList->addEventListener(playerInfo_addSkill, &BaseSkillPanel::refreshSkills, this);
  models::skillList->addEventListener(playerInfo_askillUpdate, &BaseSkillPanel::refreshSkills, this);
  models::goodsInfoList->addEventListener(playerInfo_goodsUpdate, &BaseSkillPanel::refreshSkills, this);
  selfInfo().addEventListener(playerInfo_level, &BaseSkillPanel::refreshSkills, this);
}

std::vector<const SkillTemplateInfo*> BaseSkillPanel::careerSkills() {
  return allTemplates::skillTemplateList->getCareerSkill(baseCareer());
}

void BaseSkillPanel::refreshSkills() {
  for (auto* cell : gridList_) cell->updateInfo();
  selectSkill(selectedCard_);
}

// Relies on the canUpgrade() result that setSkillTemplate() or updateInfo() left in the cards, so
// they must be filled before.
void BaseSkillPanel::selectASkill() {
  if (gridList_.empty()) return selectSkill(nullptr);
  auto upgradable = std::ranges::find_if(gridList_, &SkillItemGrid::canUpgrade);
  selectSkill(upgradable != gridList_.end() ? *upgradable : gridList_.front());
}

void BaseSkillPanel::selectSkill(SkillItemGrid* cell) {
  auto* skill = cell ? cell->getSkillTemplate() : nullptr;
  // A card without a skill counts as no selection. upgrade() dereferences the template of
  // selectedCard_ without a test and depends on this.
  selectedCard_ = skill ? cell : nullptr;
  for (auto* each : gridList_) each->setSelect(each == selectedCard_);
  details_.enabled(skill != nullptr);
  if (!skill) return;
  showDetails(*skill);
  showUpgradeNeeds(*skill);
}

// A skill that is not learned yet is described as at level 1.
void BaseSkillPanel::showDetails(const SkillTemplateInfo& skill) {
  int level = learnedLevel(skill);
  // The texts are counted from level 1: levels 0 and 1 both show texts 1 and 2, level 3 shows 3
  // and 4.
  int shownLevel = std::max(1, level);
  auto* effect = findNth(skill.descriptText, shownLevel);
  auto* nextEffect = findNth(skill.descriptText, shownLevel + 1);
  details_.set("name_label", skill.name, "  Lv.", level);
  details_.set("type_label", skill.getDes());
  details_.set("cd_label", texts("SkillPanel.text2", static_cast<double>(skill.getCoolDownTime(level)) / 1000));
  details_.set("effect_label", effect ? *effect : "");
  details_.set("nextEffect_label", nextEffect ? *nextEffect : texts("SkillPanel.text3"));
}

void BaseSkillPanel::showUpgradeNeeds(const SkillTemplateInfo& skill) {
  int level = learnedLevel(skill);
  bool isAtTop = level >= skill.totalLevel();
  // The needed hero level is read with the current skill level, the books with the level to reach:
  // at level 3 these are 3 and 4.
  int64_t needLevel = numberAt(skill.upgradeNeedLevel, level);
  details_.set("level_label", isAtTop ? texts(topLevelKey_) : std::to_string(needLevel) + texts(Word::level));
  bool isBlocked = isAtTop || selfInfo().level < needLevel;
  details_.showColour("level_label", isBlocked ? palette::vermilion : palette::ink);

  auto books = skill.booksForLevel(level + 1);
  int64_t owned = models::goodsInfoList->getGoodsCount(books.goodsTemplateId);
  details_.show("goodsItem", books.goodsTemplateId != 0);
  bookCell_.setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(books.goodsTemplateId));
  bookCell_.setGray(isAtTop || books.count == 0);
  showStock(details_, "count_label", owned, isAtTop ? 0 : books.count);
  // Below the top level the button stays usable even if something is missing, because upgrade()
  // then names the obstacle.
  details_.showUsable("promte_btn", !isAtTop);
}

void BaseSkillPanel::upgrade() {
  if (!selectedCard_) return;
  auto& skill = *selectedCard_->getSkillTemplate();
  if (auto obstacle = SkillUtils::findSkillObstacle(skill); !obstacle.empty()) notice().showTip(obstacle);
  else models::skillList->learn(skill.templateId);
}
