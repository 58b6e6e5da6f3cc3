#pragma once
// The tooltip of an item: its description, its bonuses, and buttons that depend on where it was tapped.
#include "data/model/goods/goods_info.h"
#include "data/static/goods/goods_type.h"
#include "ui/tips/base_tip.h"
#include "ui/tips/sale.h"

struct PropertyInfo;

class GoodsTipII : public BaseTip {
 public:
  // For an existing item, or only for a kind of item. `level` is the item owner's level; 0 = the local player's level.
  GoodsTipII(const Ref<GoodsInfo>& goods, GoodsTipType::Type tipType, int level);
  explicit GoodsTipII(const GoodsTemplateInfo& row);
  GoodsTipII(const GoodsTemplateInfo& row, Sale sale);  // for an item in a shop

 private:
  GoodsTipII(const GoodsTemplateInfo& row, const Ref<GoodsInfo>& goods, int level);
  Ref<View> makeHead();
  Ref<View> makeButtons(GoodsTipType::Type tipType);
  void updateEquipProperty();
  void addExtras(int strengthLevel, Colour colour);
  void addGems();
  void addGem(std::string_view picture, std::string_view text, Colour colour);
  void updateBasicPropertys();
  void updateVaildDate();
  void addFight();
  void showButton(View& buttons, std::string_view name, std::string_view key, std::function<void()> tapped);

  const GoodsTemplateInfo& row_;
  Ref<GoodsInfo> goods_;  // nullptr if only a kind of item is shown
  int level_;
};
