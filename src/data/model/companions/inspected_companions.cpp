/*
 * Stores the companions of an inspected player by kind. The equipment message replaces all pieces,
 * and each later summary overwrites only the summary part, so the pieces that came first survive
 * unless the companion does not exist.
 */
#include "data/model/companions/inspected_companions.h"

#include "data/static/companions/companion_facts.h"
#include "data/static/companions/five_equip_template.h"

Model<InspectedCompanions> models::inspectedCompanions;

// Kinds are numbered from 1, so kind 1 is in element 0.
static int indexOfKind(CompanionKind::Kind kind) { return companionFacts(kind).kind - 1; }

const InspectedCompanion& InspectedCompanions::of(CompanionKind::Kind kind) const { return all_[indexOfKind(kind)]; }

void InspectedCompanions::setEquipment(const std::vector<InspectedPiece>& pieces) {
  for (auto& companion : all_) companion.fiveEquip.clear();
  for (auto& piece : pieces) {
    auto* row = allTemplates::fiveEquipTemplateList->getTemplate(piece.templateId);
    if (row && CompanionKind::isKnown(row->companion())) all_[indexOfKind(row->companion())].fiveEquip[row->place] = piece;
  }
}

void InspectedCompanions::update(CompanionKind::Kind kind, const CompanionSummary& summary) {
  auto& companion = all_[indexOfKind(kind)];
  static_cast<CompanionSummary&>(companion) = summary;
  if (!summary.exists) companion.fiveEquip.clear();
}
