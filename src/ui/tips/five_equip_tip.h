#pragma once
// A piece that a companion wears or could wear, compared with the own one in its place.
#include <optional>

#include "core/events/companion.h"
#include "data/model/companions/five_equip_list.h"
#include "data/model/goods/goods_info.h"
#include "data/static/hero/property_info.h"
#include "ui/tips/base_tip.h"
#include "ui/tips/sale.h"

class FiveEquipTip : public BaseTip {
 public:
  static const FiveEquipTemplateInfo* pieceOf(const GoodsTemplateInfo& item);  // none: the item is no such piece

  // The first argument must have a template, or be a piece.
  FiveEquipTip(const FiveEquipInfo& worn, FiveEquipOwner owner);
  FiveEquipTip(const Ref<GoodsInfo>& item, int tipType);  // of GoodsTipType
  explicit FiveEquipTip(const GoodsTemplateInfo& item, std::optional<Sale> sale = {});

 private:
  FiveEquipTip(const FiveEquipTemplateInfo& row, SpecialInfo::Piece piece);
  Ref<View> head();
  Ref<View> buttons(const Ref<GoodsInfo>& item);
  void addScore(int64_t fight, int64_t better);
  void addLoosePiece();
  void addPropertys();
  void addRefinement(bool withProgress);
  void refine(const Ref<GoodsInfo>& item);
  const std::vector<PropertyInfo>& propertys() const;
  int64_t baseFight(const SpecialInfo::Piece* piece) const;
  int64_t fullFight(const SpecialInfo::Piece* piece) const;  // strengthened and refined

  const FiveEquipTemplateInfo& row_;
  SpecialInfo::Piece piece_;
  Ref<FiveEquipInfo> own_;  // in the same place; none if it is empty
};
