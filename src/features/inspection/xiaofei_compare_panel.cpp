/*
 * Builds the page that sets an inspected companion against the player's own. The constructor shows
 * the inspected companion's stand, power, captions and two item counts, then calls showGear() and
 * compareAttributes(). The inspected side comes from models::inspectedCompanions, which must be
 * filled beforehand, as the page reads it once and does not listen for changes. The player's own
 * side is used only for the attribute differences.
 */
#include "features/inspection/xiaofei_compare_panel.h"

#include "core/texts.h"
#include "data/model/companions/companions.h"
#include "data/model/companions/five_equip_list.h"
#include "data/model/companions/inspected_companions.h"
#include "engine/base/find.h"
#include "ui/kit/companions/companion_gear_view.h"
#include "ui/kit/companions/companion_stand.h"
#include "ui/kit/controls/attribute_rows.h"

namespace {
// The constructor reads this with kind - 1, so the order must follow the kind numbers from 1: kind
// 2 gives "Rider" and the text key "RiderComparePanel.text1".
constexpr const char* TEXT_GROUPS[] = {"Pet", "Rider", "Wing", "God", "Sprite", "Fazhen", "Longhun"};  // by CompanionKind
}  // namespace

XiaofeiComparePanel::XiaofeiComparePanel(CompanionKind::Kind kind, Career career) : View("xiaofeiCompareView") {
  auto& inspected = models::inspectedCompanions->of(kind);
  auto& stand = put<CompanionStand>("stand", kind, career, "outPic/god_compareBG.png");
  // Stage 0 means there is no companion to draw, so the stand gets no figure.
  if (inspected.stage > 0) stand.showStage(inspected.stage, FigureScreen::comparison);
  stand.showFight(inspected.fight);
  auto* textGroup = TEXT_GROUPS[companionFacts(kind).kind - 1];
  set("proCon/desLabel", texts(formatText("%sComparePanel.text1", textGroup)));
  set("skillCon/desLabel", texts(formatText("%sComparePanel.text2", textGroup)));
  showFrame("item1_icon", formatText("icon/ui_xiaofei%s1.png", companionFacts(kind).kind));
  showFrame("item2_icon", formatText("icon/ui_xiaofei%s2.png", companionFacts(kind).kind));
  set("item_label1", texts("XiaofeiComparePanel.text29"), "(", inspected.qianneng, ")");
  set("item_label2", texts("XiaofeiComparePanel.text30"), "(", inspected.chengzhang, ")");
  showGear(kind, inspected);
  compareAttributes(kind, inspected);
}

void XiaofeiComparePanel::showGear(CompanionKind::Kind kind, const InspectedCompanion& inspected) {
  auto& gear = put<CompanionGearView>("gear", kind, FiveEquipOwner::other);
  gear.showStage(inspected.stage);
  for (int slotNumber = 1; slotNumber <= CompanionFacts::GEAR_SLOT_COUNT; ++slotNumber) {
    Ref<FiveEquipInfo> piece;
    if (auto* worn = findIn(inspected.fiveEquip, slotNumber)) {
      auto [id, level, stage, strength] = *worn;
      piece = make<FiveEquipInfo>(SpecialInfo::Piece{.templateId = id, .level = level, .stage = stage, .strengthLevel = strength});
    }
    // An empty slot is passed on too, with a null piece, so that it still gets its slot name.
    gear.showPiece(slotNumber, piece, gearSlotName(kind, slotNumber));
  }
}

void XiaofeiComparePanel::compareAttributes(CompanionKind::Kind kind, const InspectedCompanion& inspected) {
  std::vector<PropertyInfo> values;
  for (auto& property : inspected.values) values.push_back({property.propertyId, static_cast<double>(property.value)});
  // This is a copy, so the subtraction leaves the player's own model unchanged. With 500 of an
  // attribute against 420, the entry becomes 80; a negative result means the inspected companion
  // is ahead.
  auto ownLead = models::companions->of(kind).valueList;
  addProperties(ownLead, values, -1);
  auto& rows = put<AttributeRows>("attributes", companionFacts(kind).attributes);
  rows.showValues(values);
  rows.showDifferences(ownLead);
}
