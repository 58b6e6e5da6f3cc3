#pragma once
// A cell for an owned item. It shows the strength and quality, and whether the item is locked, cooling down or expired.
#include "data/model/goods/goods_info.h"
#include "ui/kit/cells/base_grid.h"

class GoodsInfoGrid : public BaseGrid {
 public:
  struct Marks {
    bool lock = true, strengthLevel = true;
  };
  explicit GoodsInfoGrid(Marks marks) : marks_(marks) {}
  GoodsInfoGrid() : GoodsInfoGrid(Marks{}) {}

  // nullptr empties the cell. `ownerLevel` is for the tooltip; 0 = the local player's level.
  void setGoodsInfo(const Ref<GoodsInfo>& goods, int ownerLevel = 0);
  const Ref<GoodsInfo>& getGoodsInfo() const { return goodsInfo_; }
  void setGoodsTempInfo(const BaseGoodsInfo* info) override;
  void setCloseGrid();  // a position of the bag that the player can still buy
  bool getClose() const { return isClose_; }

  void updateCDEffect();  // shows how much of the cooldown is left at this moment

 protected:
  void singleClick() override;
  std::string getPicPath() const override;
  void setStrengthLevel(int level);

 private:
  void showGoods(const Ref<GoodsInfo>& goods);
  void clearMarks();
  void showMarks();
  void updateLock();
  void showGlow(Colour colour);
  Marks marks_;
  Ref<GoodsInfo> goodsInfo_;
  int ownerLevel_ = 0;  // for the tooltip
  bool isClose_ = false;
  Ref<Sprite> equipGlow_, outDateMask_;
  Ref<Label> strengthLabel_, stageLabel_;
  WeakRef<Widget> cdEffect_;
};
