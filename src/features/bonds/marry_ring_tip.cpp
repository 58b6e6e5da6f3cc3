/*
 * Shows a ring or token in the layout used for goods: its name in the colour of its quality, its
 * attributes one per row, and the combat power they add up to. Both kinds share the same data, so
 * the kind changes only the type label.
 */
#include "features/bonds/marry_ring_tip.h"

#include "core/texts.h"
#include "core/words.h"
#include "data/static/goods/color_type.h"
#include "data/static/hero/property_type.h"
#include "data/static/people/bond_templates.h"

MarryRingTip::MarryRingTip(const BondGradeInfo& grade, Kind kind) : Tip("GoodsInfoTip") {
  // Shifts grades onto the quality scale: grade 1 takes the colour of quality 3, and grade 3 that
  // of quality 5.
  constexpr int QUALITY_OFFSET = 2;
  set("nameLabel", grade.name);
  showColour("nameLabel", palette::readable(ColorType::getColorByQuality(grade.id + QUALITY_OFFSET), palette::ivory));
  set("typeLabel", texts(kind == token ? "MarryRingTip.text4" : "MarryRingTip.text5"));
  showArt("ringIcon", "outPic/" + grade.iconPath);

  std::string rows = formatText("[%s]%s[-]", ColorType::TIPTITLE_COLOR_STR, texts(Word::basicAttributes));
  double fight = 0;
  for (auto& property : grade.propertys) {
    rows += formatText("\n%s    +%s", PropertyType::getNameByType(property.propertyId), property.propertyValue);
    // Summed as a double and cut to a whole number once at the end. Two parts of 10.6 show 21,
    // whereas cutting each would give 20.
    fight += PropertyType::fightCalculate(property.propertyId, property.propertyValue);
  }
  showRichText("scrollView", rows, palette::ivory);
  set("fightLabel_Copy1", texts(Synonym::combatPower), ":");
  set("fightLabel", static_cast<int64_t>(fight));
  set("okBtn", texts(Synonym::ok));
  onTap("okBtn", [this] { dispose(); });
}
