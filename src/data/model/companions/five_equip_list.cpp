#include "data/model/companions/five_equip_list.h"

#include "core/events/goods.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/five_equip_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/property_type.h"

Model<FiveEquipList> models::fiveEquipList;

static bool isCompanionKind(int kind) { return kind >= 1 && kind < std::ssize(selfInfo().companionStages); }

const FiveEquipTemplateInfo* FiveEquipInfo::getTemplate() const { return allTemplates::fiveEquipTemplateList->getTemplate(templateId); }

void FiveEquipList::addEquipList(const SpecialInfo& info) {
  bool strengthened = false;
  for (auto& piece : info.pieces) {
    auto* row = allTemplates::fiveEquipTemplateList->getTemplate(piece.templateId);
    if (!row || !isCompanionKind(row->categoryId)) continue;
    auto& held = pieces_[{row->categoryId, row->place}];
    strengthened = piece.strengthLevel > (held ? held->strengthLevel : 0);
    if (held) static_cast<SpecialInfo::Piece&>(*held) = piece;
    else held = make<FiveEquipInfo>(piece);
  }
  if (info.pieces.size() != 1) return;  // only a single piece is an upgrade; the server sends all pieces when a hero enters the world
  dispatch(GlobalEventType::playerInfo_xiaoFeiEquipUpdate);
  if (strengthened) bus().dispatch(GlobalEventType::five_strengthLevel_update);
}

Ref<FiveEquipInfo> FiveEquipList::getFiveEquipInfo(int kind, int place) const {
  auto found = pieces_.find({kind, place});
  return found == pieces_.end() ? nullptr : found->second;
}

Ref<FiveEquipInfo> FiveEquipList::getWornInPlaceOf(const GoodsTemplateInfo& item) const {
  auto* piece = allTemplates::fiveEquipTemplateList->getTemplate(item.property[0]);
  return piece ? getFiveEquipInfo(item.property[1], piece->place) : nullptr;
}

int FiveEquipList::getStageByType(int kind) { return isCompanionKind(kind) ? selfInfo().companionStages[static_cast<size_t>(kind)] : 0; }

double fiveEquipFight(int kind, int stage, int place) {
  constexpr int PET_KIND = 1;
  auto* row = allTemplates::fiveEquipStageTemplateList->getTemplate(kind, stage, place);
  if (!row) return 0;
  auto calculate = kind == PET_KIND ? PropertyType::fightPetCalculate : PropertyType::fightCalculate;
  double sum = 0;
  for (auto& property : row->propertys) sum += calculate(property.propertyId, property.propertyValue);
  return sum;
}
