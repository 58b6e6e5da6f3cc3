#include "ui/tips/stage_tip.h"

#include "core/texts.h"
#include "data/static/hero/property_type.h"

void StageTip::showStages(const Stage& stage, bool active, const std::optional<Stage>& next, Titles titles) {
  int64_t fight = addStage(stage, active, titles);
  if (active && next) {
    addLine();
    addStage(*next, false, titles);
  }
  addLine();
  setFightTotle(active ? fight : 0);
  drawLayout();
}

void StageTip::addTitle(const std::string& title, bool active, Titles titles) {
  auto state = titles == Titles::plain ? "" : active ? texts("WuhunTip.text1") : "（" + texts("GoodsTipII.text10") + "）";
  addRichLabel(title + state, active ? palette::brightGold : palette::stone);
}

int64_t StageTip::addPropertys(const std::vector<PropertyInfo>& propertys, Colour colour) {
  double fight = 0;
  for (auto& property : propertys) {
    addRichLabel(filled("%s：+%s", PropertyType::getNameByType(property.propertyId), property.propertyValue), colour);
    fight += PropertyType::fightCalculate(property.propertyId, property.propertyValue);
  }
  return static_cast<int64_t>(fight);
}

int64_t StageTip::addStage(const Stage& stage, bool active, Titles titles) {
  addTitle(stage.title, active, titles);
  int64_t fight = addPropertys(stage.propertys, active ? palette::ivory : palette::stone);
  fight = stage.fight.value_or(fight);
  if (!active && !stage.propertys.empty())
    addBeside(texts("WuhunTip.text13") + std::to_string(fight), palette::brightGold, contentWidth() * 0.58f);
  return fight;
}
