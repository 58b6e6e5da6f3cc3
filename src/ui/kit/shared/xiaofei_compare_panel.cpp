/*
 * Sets another player's companion against the own one of the same kind. The constructor reads the
 * inspected companion and fills the stand, the captions and the two item labels; showGear() then
 * adds its skills and pieces, and compareAttributes() its values. The own companion enters only
 * there, as the difference.
 */
#include "ui/kit/shared/xiaofei_compare_panel.h"

#include "core/texts.h"
#include "data/model/companions/companions.h"
#include "data/model/companions/five_equip_list.h"
#include "data/model/companions/inspected_companions.h"
#include "ui/kit/shared/attribute_rows.h"
#include "ui/kit/shared/companion_gear_view.h"
#include "ui/kit/shared/companion_stand.h"

namespace {
// page begins the keys of a kind's captions; firstPlaceName is the number of the text that names
// its first place for gear.
struct CompareWords {
  std::string_view page;
  int firstPlaceName;
};
// The order must match the kind numbers, which count from 1: kind 3 reads the third row, "Wing"
// with 13.
constexpr CompareWords COMPARE_WORDS[] = {{"Pet", 1},     {"Rider", 5},   {"Wing", 13},   {"God", 9},
                                          {"Sprite", 17}, {"Fazhen", 21}, {"Longhun", 25}};
const CompareWords& compareWords(int kind) { return COMPARE_WORDS[companionFacts(kind).kind - 1]; }
}  // namespace

XiaofeiComparePanel::XiaofeiComparePanel(int kind, int career) : View("xiaofeiCompareView") {
  auto& other = models::inspectedCompanions->of(kind);
  auto& stand = put<CompanionStand>("stand", kind, career, "outPic/god_compareBG.png");
  // At stage 0 there is no figure to show, so the stand stays as it was created.
  if (other.stage > 0) stand.showStage(other.stage, FigureScreen::comparison);
  stand.showFight(other.fight);
  set("proCon/desLabel", texts(filled("%sComparePanel.text1", compareWords(kind).page)));
  set("skillCon/desLabel", texts(filled("%sComparePanel.text2", compareWords(kind).page)));
  frame("item1_icon", filled("icon/ui_xiaofei%s1.png", companionFacts(kind).kind));
  frame("item2_icon", filled("icon/ui_xiaofei%s2.png", companionFacts(kind).kind));
  set("item_label1", texts("XiaofeiComparePanel.text29"), "(", other.qianneng, ")");
  set("item_label2", texts("XiaofeiComparePanel.text30"), "(", other.chengzhang, ")");
  showGear(kind, other);
  compareAttributes(kind, other);
}

void XiaofeiComparePanel::showGear(int kind, const InspectedCompanion& other) {
  auto& gear = put<CompanionGearView>("gear", kind, FiveEquipOwner::other);
  gear.showStage(other.stage);
  for (int place = 1; place <= CompanionFacts::PLACES; ++place) {
    // Stays null where nothing is worn; the place still gets its name.
    Ref<FiveEquipInfo> piece;
    if (auto worn = other.fiveEquip.find(place); worn != other.fiveEquip.end()) {
      auto [id, level, stage, strength] = worn->second;
      piece = make<FiveEquipInfo>(SpecialInfo::Piece{.templateId = id, .level = level, .stage = stage, .strengthLevel = strength});
    }
    // The names of a kind follow one another: for "Wing", place 1 reads text13 and place 4 reads
    // text16.
    gear.showPiece(place, piece, texts(filled("XiaofeiComparePanel.text%s", compareWords(kind).firstPlaceName + place - 1)));
  }
}

void XiaofeiComparePanel::compareAttributes(int kind, const InspectedCompanion& other) {
  std::vector<PropertyInfo> values;
  for (auto& one : other.values) values.push_back({one.propertyId, static_cast<double>(one.value)});
  auto ownLead = models::companions->of(kind).valueList;
  // The factor -1 subtracts the other's values from a copy, so the model's own list stays
  // unchanged. A positive result means that the own companion is ahead: 120 against 100 leaves 20.
  addProperties(ownLead, values, -1);
  auto& rows = put<AttributeRows>("attributes", companionFacts(kind).attributes);
  rows.showValues(values);
  rows.showDifferences(ownLead);
}
