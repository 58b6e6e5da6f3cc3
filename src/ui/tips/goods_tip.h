#pragma once
// What an item is, what it gives, and what can be done with it from where it was tapped.
#include "data/model/goods/goods_info.h"
#include "ui/tips/base_tip.h"
#include "ui/tips/sale.h"

struct PropertyInfo;

class GoodsTipII : public BaseTip {
 public:
  // An item that somebody has, or only its kind. `tipType` is one of GoodsTipType; `level` that of the owner, 0 = our own.
  GoodsTipII(const Ref<GoodsInfo>& goods, int tipType, int level);
  GoodsTipII(const GoodsTemplateInfo& row, int level);
  GoodsTipII(const GoodsTemplateInfo& row, Sale sale);  // in a shop

 private:
  GoodsTipII(const GoodsTemplateInfo& row, const Ref<GoodsInfo>& goods, int level);
  Ref<View> head();
  Ref<View> buttons(int tipType);
  void updateEquipProperty();
  void addGems();
  void addGem(std::string_view picture, std::string_view text, Colour colour);
  void updateBasicPropertys();
  void updateVaildDate();
  void addFight();
  void button(View& buttons, std::string_view name, std::string_view key, std::function<void()> tapped);

  const GoodsTemplateInfo& row_;
  Ref<GoodsInfo> goods_;  // none: only the kind is shown
  int level_;
};
