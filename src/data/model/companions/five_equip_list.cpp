/*
 * Keeps the equipment that the companions wear and compares new data with it. The static table
 * turns a piece's template id into companion kind and slot, which form the key; a piece without a
 * row or with an unknown kind is ignored. countNewProgress() has to run before addEquipList()
 * stores the same message, because afterwards both sides are equal and the sum is 0.
 */
#include "data/model/companions/five_equip_list.h"

#include "core/events/goods.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/five_equip_template.h"
#include "data/static/companions/refine_rules.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/property_type.h"

Model<FiveEquipList> models::fiveEquipList;

const FiveEquipTemplateInfo* FiveEquipInfo::getTemplate() const { return allTemplates::fiveEquipTemplateList->getTemplate(templateId); }

void FiveEquipList::addEquipList(const SpecialInfo& info) {
  bool isStrengthened = false;
  for (auto& piece : info.pieces) {
    auto* row = allTemplates::fiveEquipTemplateList->getTemplate(piece.templateId);
    if (!row || !CompanionKind::isKnown(row->companion())) continue;
    // Creates an empty reference if the slot was free; the code below fills it.
    auto& known = pieces_[{row->companion(), row->place}];
    // A free slot counts as strength level 0. The flag is overwritten by each piece, which is
    // enough because it is read only when there is exactly one.
    isStrengthened = piece.strengthLevel > (known ? known->strengthLevel : 0);
    if (known) static_cast<SpecialInfo::Piece&>(*known) = piece;
    else known = make<FiveEquipInfo>(piece);
  }
  if (info.pieces.size() != 1) return;  // only a single piece is an upgrade; the server sends all pieces when a hero enters the world
  dispatch(GlobalEventType::playerInfo_xiaoFeiEquipUpdate);
  if (isStrengthened) bus().dispatch(GlobalEventType::five_strengthLevel_update);
}

int64_t FiveEquipList::countNewProgress(const SpecialInfo& info) const {
  int64_t sum = 0;
  for (auto& piece : info.pieces) {
    auto* row = allTemplates::fiveEquipTemplateList->getTemplate(piece.templateId);
    auto worn = row ? getFiveEquipInfo(row->companion(), row->place) : nullptr;
    // A slot without a worn piece adds nothing, so a newly equipped piece does not count as
    // progress.
    if (worn) sum += Refining::totalProgress(piece.level, piece.growValue) - Refining::totalProgress(worn->level, worn->growValue);
  }
  return sum;
}

Ref<FiveEquipInfo> FiveEquipList::getFiveEquipInfo(CompanionKind::Kind kind, int slotNumber) const {
  return valueAt(pieces_, std::pair(kind, slotNumber));
}

Ref<FiveEquipInfo> FiveEquipList::findReplacedPiece(const GoodsTemplateInfo& item) const {
  // The table row supplies only the slot. The companion kind comes from the item itself.
  auto* piece = allTemplates::fiveEquipTemplateList->getTemplate(item.companionPieceId());
  return piece ? getFiveEquipInfo(item.companionOfPiece(), piece->place) : nullptr;
}

// The check keeps an unknown kind from being used as an index.
int FiveEquipList::getStageByType(CompanionKind::Kind kind) { return CompanionKind::isKnown(kind) ? selfInfo().companionStages[kind] : 0; }

double fiveEquipFight(CompanionKind::Kind kind, int stage, int slotNumber) {
  auto* row = allTemplates::fiveEquipStageTemplateList->getTemplate(kind, stage, slotNumber);
  if (!row) return 0;
  // Attributes of the pet are converted to combat power by their own formula.
  auto calculate = kind == CompanionKind::pet ? PropertyType::fightPetCalculate : PropertyType::fightCalculate;
  double sum = 0;
  for (auto& property : row->propertys) sum += calculate(property.propertyId, property.propertyValue);
  return sum;
}
