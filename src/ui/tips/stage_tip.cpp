/*
 * Builds the rows of a tooltip for one stage and, if that stage is active, for the next one.
 * addStage writes a title and its properties and returns the combat power, which showStages passes
 * on as the total. drawLayout comes last, when all rows have been added.
 */
#include "ui/tips/stage_tip.h"

#include "core/texts.h"
#include "core/words.h"
#include "data/static/hero/property_type.h"

void StageTip::showStages(const Stage& stage, bool isActive, const std::optional<Stage>& next, Titles titles) {
  int64_t fight = addStage(stage, isActive, titles);
  if (isActive && next) {
    addLine();
    addStage(*next, false, titles);
  }
  addLine();
  // An inactive stage contributes nothing yet, so the total is 0; addStage has written its combat
  // power beside its last property instead.
  setFightTotle(isActive ? fight : 0);
  drawLayout();
}

void StageTip::addTitle(const std::string& title, bool isActive, Titles titles) {
  std::string state;
  if (titles == Titles::withState) state = isActive ? texts("WuhunTip.text1") : "-" + texts("GoodsTipII.text10");
  addRichLabel(title + state, isActive ? palette::brightGold : palette::stone);
}

int64_t StageTip::addPropertys(const std::vector<PropertyInfo>& propertys, Colour colour) {
  // Summed as double and cut to an integer only at the end: 0.6 + 0.6 gives 1, whereas cutting
  // each value would give 0.
  double fight = 0;
  for (auto& property : propertys) {
    addRichLabel(formatText("%s%s%s", PropertyType::getNameByType(property.propertyId), valuePrefix_, property.propertyValue), colour);
    fight += PropertyType::fightCalculate(property.propertyId, property.propertyValue);
  }
  return static_cast<int64_t>(fight);
}

int64_t StageTip::addStage(const Stage& stage, bool isActive, Titles titles) {
  addTitle(stage.title, isActive, titles);
  int64_t fight = addPropertys(stage.propertys, isActive ? palette::ivory : palette::stone);
  // A combat power given with the stage takes precedence over the sum, even if it is 0.
  fight = stage.fight.value_or(fight);
  if (!isActive && !stage.propertys.empty())
    addToLastRow(texts(Word::combatPlus) + std::to_string(fight), palette::brightGold, contentWidth() * 0.58f);
  return fight;
}
