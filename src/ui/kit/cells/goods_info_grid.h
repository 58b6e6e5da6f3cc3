#pragma once
// A cell for an item that somebody owns: its strength, its quality, whether it is locked, cools down or has expired.
#include "data/model/goods/goods_info.h"
#include "ui/kit/cells/base_grid.h"

class GoodsInfoGrid : public BaseGrid {
 public:
  struct Shows {
    bool lock = true, strengthLevel = true;
  };
  explicit GoodsInfoGrid(Shows shows) : shows_(shows) {}
  GoodsInfoGrid() : GoodsInfoGrid(Shows{}) {}

  void setGoodsInfo(const Ref<GoodsInfo>& goods, int ownerLevel = 0);  // none empties it; the level is for its tip, 0 = our own
  const Ref<GoodsInfo>& getGoodsInfo() const { return goodsInfo_; }
  void setGoodsTempInfo(const BaseGoodsInfo* info) override;
  void setCloseGrid();  // a place of the bag that is still to be bought
  bool getClose() const { return isClose_; }

  void updateCDEffect();  // the shadow of its cool-down, as it stands now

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
  Shows shows_;
  Ref<GoodsInfo> goodsInfo_;
  int level_ = 0;
  bool isClose_ = false;
  Ref<Sprite> equipGlow_, outDateMask_;
  Ref<Label> strengthLabel_, stageLabel_;
  WeakRef<Widget> cdEffect_;
};
