#pragma once
// The tooltip for a piece of companion equipment, compared with what the local player's companion wears in the same slot.
#include <optional>

#include "core/events/companions.h"
#include "data/model/companions/five_equip_list.h"
#include "data/model/goods/goods_info.h"
#include "data/static/goods/goods_type.h"
#include "data/static/hero/property_info.h"
#include "ui/tips/base_tip.h"
#include "ui/tips/sale.h"

class FiveEquipTip : public BaseTip {
 public:
  static const FiveEquipTemplateInfo* pieceOf(const GoodsTemplateInfo& item);  // nullptr if the item is no companion equipment

  // `worn` must have a template, and `item` must be companion equipment.
  FiveEquipTip(const FiveEquipInfo& worn, FiveEquipOwner owner);
  FiveEquipTip(const Ref<GoodsInfo>& item, GoodsTipType::Type tipType);
  explicit FiveEquipTip(const GoodsTemplateInfo& item, std::optional<Sale> sale = {});

 private:
  FiveEquipTip(const FiveEquipTemplateInfo& row, SpecialInfo::Piece piece);
  Ref<View> makeHead();
  Ref<View> makeButtons(const Ref<GoodsInfo>& item);
  void addScore(int64_t fight, int64_t gain);
  void addUnwornPiece();
  void addPropertys();
  void addRefinement(bool withProgress);
  void refine(const Ref<GoodsInfo>& item);
  const std::vector<PropertyInfo>& propertys() const;
  int64_t baseFight(const SpecialInfo::Piece* piece) const;
  int64_t fullFight(const SpecialInfo::Piece* piece) const;  // including strengthening and refinement

  const FiveEquipTemplateInfo& row_;
  SpecialInfo::Piece piece_;
  Ref<FiveEquipInfo> own_;  // what the local player's companion wears in the same slot; nullptr if the slot is empty
};
