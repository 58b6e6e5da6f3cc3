/*
 * Builds two tooltips from data that the caller supplies, one for a skill and one for a piece of
 * equipment. Both create a head from the same layout, add their rows through BaseTip, and pass the
 * head to drawLayout, so that it stays in place while the rows scroll. The equipment tip also has
 * rows for stones and the set bonus, and fixed buttons below that lead to forge pages.
 */
#include "ui/tips/child_tips.h"

#include "core/texts.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/property_type.h"
#include "data/static/hero/skill_template.h"
#include "engine/base/find.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/cells/skill_info_grid.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "ui/window_pages.h"

namespace {
constexpr int MAX_CHILD_GRADE = 5;

// Properties with an id of 1000 or more are percentages: a value of 5 ends in "+5%" for id 1000,
// but in "+5" for id 999.
std::string childGain(const PropertyInfo& gain) {
  constexpr int MIN_PERCENTAGE_ID = 1000;
  return formatText("%s:+%s%s", PropertyType::getNameByType(gain.propertyId), gain.propertyValue,
                    gain.propertyId >= MIN_PERCENTAGE_ID ? "%" : "");
}

// `sharp` counts from 1, so a default Shape matches no name and hides the widget. A `sharp` of 2
// with stage 3 shows outPic/fangxing_3.png.
void showStoneShape(View& view, std::string_view widgetName, ChildEquipTipPanel::Shape shape) {
  constexpr std::string_view NAMES[] = {"yuanxing", "fangxing", "sanjiao", "lingxing"};
  auto* name = findNth(NAMES, shape.sharp);
  view.show(widgetName, name);
  if (name) view.showArt(widgetName, formatText("outPic/%s_%s.png", *name, shape.stage));
}

}  // namespace

// The highest grade has its text under another key: 4 uses ChildPanel.text4, but 5 uses
// ChildSkillPanel.text1. Other grades give an empty name.
std::string childGradeName(int grade) {
  if (grade < 1 || grade > MAX_CHILD_GRADE) return "";
  return texts(grade == MAX_CHILD_GRADE ? "ChildSkillPanel.text1" : formatText("ChildPanel.text%s", grade));
}

ChildSkillTipPanel::ChildSkillTipPanel(const SkillTemplateInfo& skill, int grade, int level, const std::vector<PropertyInfo>& properties)
    : BaseTip(420) {
  // Keeps the name from being empty and the colour within the known grades: 0 becomes 1, and 7
  // becomes 5.
  grade = std::clamp(grade, 1, MAX_CHILD_GRADE);
  auto head = make<View>("childTipHead");
  auto& cell = head->put<SkillInfoGrid>("cell");
  cell.setGoodsTempInfo(&skill);
  cell.setLevel(level);
  if (skill.skillType > 0) cell.setSkillType(skill.skillType);
  cell.touchable(false);
  head->set("name_label", childGradeName(grade), skill.name);
  head->showColour("name_label", palette::readable(ColorType::getColorByQuality(grade), palette::ivory));

  for (auto& property : properties)
    addRichLabel(formatText("%s:%s", PropertyType::getNameByType(property.propertyId), property.propertyValue));
  addLine();
  // A level without an entry in descriptText adds no row.
  if (auto* effect = findNth(skill.descriptText, level)) addRichLabel(descriptions(*effect));
  drawLayout(head.get());
}

ChildEquipTipPanel::ChildEquipTipPanel(const Facts& facts) : BaseTip(420) {
  auto head = make<View>("childTipHead");
  auto& cell = head->put<GoodsInfoGrid>("cell");
  cell.setGoodsInfo(facts.piece);
  cell.touchable(false);
  // Without a piece or its template the name is left out, but the other facts are still shown.
  if (auto* row = facts.piece ? facts.piece->getTemplate() : nullptr) showGoodsName(head->at<Label>("name_label"), *row, palette::ivory);

  setFightTotle(facts.fight);
  for (auto& property : facts.properties) addRichLabel(childGain(property));
  addLine();
  addStones(facts.stones);
  addLine();
  addSuit(facts);
  // The buttons are held only by a temporary Ref, which lasts until the end of this statement.
  // drawLayout adds them to the tip within that time.
  drawLayout(head.get(), makeButtons().get());
}

// Adds three rows whatever the number of stones. With one stone, the first row shows its shape,
// level and bonus, and the other two show the socket numbers 2 and 3 in a duller colour. A fourth
// stone would be ignored.
void ChildEquipTipPanel::addStones(const std::vector<Stone>& stones) {
  constexpr size_t SOCKET_COUNT = 3;
  for (size_t i = 0; i < SOCKET_COUNT; ++i) {
    auto line = make<View>("childTipStone");
    bool hasStone = i < stones.size();
    showStoneShape(*line, "lingshi", hasStone ? stones[i].shape : Shape{});
    line->set("lingshiLevel",
              hasStone ? texts("ChildEquipTipPanel.text1", stones[i].strengthLevel) : texts("ChildEquipTipPanel.text2", i + 1));
    line->showColour("lingshiLevel", hasStone ? palette::ivory : palette::stone);
    line->set("lingshiProperty", hasStone ? childGain(stones[i].bonus) : "");
    addRow(*line);
  }
}

// The bonus is listed even while it is not active, and only the colour tells the difference.
// Places without a required shape stay hidden.
void ChildEquipTipPanel::addSuit(const Facts& facts) {
  auto shapes = make<View>("childTipSuit");
  for (size_t i = 0; i < 3; ++i)
    showStoneShape(*shapes, formatText("lingshiIcon_%s", i + 1), i < facts.suitShapes.size() ? facts.suitShapes[i] : Shape{});
  addRow(*shapes);
  for (auto& property : facts.suit) addRichLabel(childGain(property), facts.suitActive ? palette::brightLeaf : palette::stone);
}

Ref<View> ChildEquipTipPanel::makeButtons() {
  auto buttons = make<View>("childTipButtons");
  // The handler copies the page under a new name, because before C++20 a lambda cannot capture a
  // structured binding directly.
  for (auto [name, page] : {std::pair{"btn1", ForgePage::inlayStones}, {"btn2", ForgePage::refineChildGear}})
    buttons->onTap(
        name,
        [this, forgePage = page] {
          dispose();
          openPage(forgePage);
        },
        Click::Silent);
  return buttons;
}
