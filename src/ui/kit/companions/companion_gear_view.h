#pragma once
// The six skills of a companion and its four pieces of equipment. A tap on a skill or a piece opens its tooltip.
#include <array>

#include "core/events/companions.h"
#include "data/static/companions/companion_facts.h"
#include "ui/kit/view.h"

class FiveEquipInfoGrid;
class SkillInfoGrid;
struct RefineInfo;

std::string gearSlotName(CompanionKind::Kind kind, int slotNumber);  // of a slot for a piece of equipment, 1 to 4

class CompanionGearView : public View {
 public:
  CompanionGearView(CompanionKind::Kind kind, FiveEquipOwner owner);

  void showStage(int stage);  // skills of later stages are grey
  SkillInfoGrid& skill(int number) { return *skills_.at(static_cast<size_t>(number - 1)); }
  void showPiece(int slotNumber, const Ref<FiveEquipInfo>& piece, std::string_view placeName);
  void showRefinement(const RefineInfo& refinement);

 private:
  void showSkillTip(int number);
  const CompanionFacts& facts_;
  int stage_ = 0;
  std::array<SkillInfoGrid*, CompanionFacts::SKILLS> skills_{};
  std::array<FiveEquipInfoGrid*, CompanionFacts::GEAR_SLOT_COUNT> pieces_{};
};
