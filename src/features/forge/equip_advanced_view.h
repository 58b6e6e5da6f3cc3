#pragma once
// The forge tab for advancing: a piece of equipment that has been strengthened enough rises by one stage, for a material of its kind.
#include "features/forge/forge_tab.h"

class EquipView;
class FurnaceGrid;

class EquipAdvancedView : public ForgeTab {
 public:
  EquipAdvancedView();
  void initEvent() override;
  void setup() override;
  void setSelectGoods(const Ref<GoodsInfo>& goods) override;

 private:
  void showArrows();      // on the pieces that can advance
  int checkItem() const;  // the equipment slot to select; -1 = none
  void updateEquips();
  void update();
  void advance();
  void stageUpdateHandler();

  EquipView& equipView_;
  FurnaceGrid &itemCell_, &previewCell_, &materialCell_;
  Ref<GoodsInfo> goodsInfo_;  // the selected piece if it has a next stage, otherwise nullptr
};
