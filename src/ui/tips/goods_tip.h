#pragma once
// What an item is, what it gives, and what can be done with it from where it was tapped.
#include "data/model/goods/goods_info.h"
#include "ui/tips/base_tip.h"

struct PropertyInfo;

class GoodsTipII : public BaseTip {
 public:
  // An item that somebody has, or only its kind. `tipType` is one of GoodsTipType; `level` that of the owner, 0 = our own.
  GoodsTipII(const Ref<GoodsInfo>& goods, int tipType, int level);
  explicit GoodsTipII(const GoodsTemplateInfo& row);

 private:
  GoodsTipII(const GoodsTemplateInfo& row, const Ref<GoodsInfo>& goods, int tipType, int level);
  Ref<View> head();
  Ref<View> buttons();
  void updateEquipProperty();
  void addGems();
  void updateBasicPropertys();
  void updateVaildDate();
  void addFight();
  void button(View& buttons, std::string_view name, std::string_view key, std::function<void()> tapped);

  const GoodsTemplateInfo& row_;
  Ref<GoodsInfo> goods_;  // none: only the kind is shown
  int tipType_, level_;
};
