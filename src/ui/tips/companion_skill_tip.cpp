/*
 * Fills one layout for two cases. The constructor sets the labels that both share, then hands a
 * learned skill to showLearned and returns. For a skill not yet learned, desLabel1 shows the
 * effect of level 1 and desLabel2 the companion stage that it needs. For a learned one, the same
 * labels show the next level's effect and the books for it.
 */
#include "ui/tips/companion_skill_tip.h"

#include "core/texts.h"
#include "data/static/companions/companion_facts.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/skill_template.h"
#include "engine/base/find.h"
#include "ui/kit/cells/skill_info_grid.h"
#include "ui/kit/text/wording.h"

// Levels count from 1. A level without a text gives an empty string, so the label is cleared.
static std::string effectAtLevel(const SkillTemplateInfo& skill, int level) {
  auto* effect = findNth(skill.descriptText, level);
  return effect ? *effect : "";
}

XiaofeiSkillTipPanel::XiaofeiSkillTipPanel(const SkillTemplateInfo& skill, int openStage, CompanionKind::Kind kind, int stage, int level)
    : Tip("xiaofeiSkillTip") {
  auto& cell = put<SkillInfoGrid>("skill_bg");
  cell.setGoodsTempInfo(&skill);
  cell.touchable(false);
  set("name_label", skill.name, level > 0 ? formatText("Lv.%s", level) : "");
  set("Label_72064_Copy1", texts("XiaofeiSkillTipPanel.text4"));
  set("type_label", skill.getDes());
  set("Label_72064", texts("XiaofeiSkillTipPanel.text5"));
  set("content1", texts("XiaofeiSkillTipPanel.text7"));
  set("content2", texts(level > 0 ? "XiaofeiSkillTipPanel.text8" : "XiaofeiSkillTipPanel.text6"));
  if (level > 0) {
    showLearned(skill, level);
    return;
  }
  // The required stage itself is enough: with openStage 11, stage 11 counts as reached and stage
  // 10 does not.
  bool isStageReached = stage >= openStage;
  set("effect_label", texts("GoodsTipII.text10"));
  showColour("effect_label", palette::brightVermilion);
  set("desLabel1", effectAtLevel(skill, 1));
  set("desLabel2", texts(isStageReached ? "XiaofeiSkillTipPanel.text3" : "XiaofeiSkillTipPanel.text2", companionFacts(kind).name(),
                         numeral(CompanionStage::grade(openStage)), CompanionStage::star(openStage)));
  showColour("desLabel2", isStageReached ? palette::brightLeaf : palette::brightVermilion);
}

// Expects a level of at least 1. At the highest level there is nothing to upgrade to, so the
// labels for the requirement are hidden.
void XiaofeiSkillTipPanel::showLearned(const SkillTemplateInfo& skill, int level) {
  bool isMaxLevel = level >= skill.totalLevel();
  set("effect_label", effectAtLevel(skill, level));
  set("desLabel1", isMaxLevel ? texts("XiaofeiSkillTipPanel.text9") : effectAtLevel(skill, level + 1));
  show("content2", !isMaxLevel);
  show("desLabel2", !isMaxLevel);
  // The books are listed under the current level, not the next: at level 3 of 5, the tip shows
  // effects 3 and 4 and the third entry of needBooks.
  auto* books = findNth(skill.needBooks, level);
  if (isMaxLevel || !books) return;
  if (auto* book = allTemplates::goodsTemplateList->getTemplate(books->goodsTemplateId))
    set("desLabel2", withCount(book->name, books->count));
}
