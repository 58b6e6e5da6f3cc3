#pragma once
// Strengthening: repeats attempts until the selected piece gains a level. Each failed attempt adds to the piece's luck.
#include "data/model/goods/equip_strength_info.h"
#include "features/forge/forge_tab.h"
#include "ui/kit/controls/auto_run.h"

class EquipView;
class FurnaceGrid;
struct StrengthCostTemplateInfo;

class EquipStrengthView : public ForgeTab {
 public:
  EquipStrengthView();
  void initEvent() override;
  void setup() override;
  void stopTick() override;
  void setSelectGoods(const Ref<GoodsInfo>& goods) override;

 private:
  const StrengthCostTemplateInfo* cost() const;  // nullptr without a piece, or at the top level
  void updateEquips();
  void update();
  void showLuck();
  void showStonesPrice();

  void checkItem(bool first);  // sets the arrows; selects the best piece if `first`, or if only other pieces have arrows
  void checkLater(int delay);
  void checkTick();

  void toggleRun();
  void furnaceAutoUpdate() { run_.start(); }
  bool buysStones();
  bool sendCondition();
  bool sendTry();
  void strengthUpdateHandler();
  void luckUpdateHandler();

  EquipView& equipView_;
  FurnaceGrid &itemCell_, &stoneCell_;
  AutoRun run_;
  Ref<GoodsInfo> goodsInfo_;
  EquipStrengthInfo equipStrengthInfo_;
  int shownLuck_ = 0;
  int checkCount_ = 0;  // ticks until the arrows are updated
};
