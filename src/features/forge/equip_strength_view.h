#pragma once
// The forge's page for strengthening. Repeats attempts until the selected piece gains a level. Failed attempts add to the piece's luck.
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
  const StrengthCostTemplateInfo* findNextCost() const;  // nullptr if no piece is selected, or if it has the top level
  void updateEquips();
  void update();
  void showLuck();
  void showStonesPrice();

  // Shows an arrow on each piece that can be strengthened, and selects the piece with the most luck, preferably one with an arrow. Unless
  // `isFirstTime`, the selection only changes if no attempts are running and only other pieces have arrows.
  void checkItem(bool isFirstTime);
  void refreshArrowsLater(int delayTicks);
  void checkTick();

  void toggleAutoRun();
  void furnaceAutoUpdate() { autoRun_.start(); }
  bool buysStones();
  bool sendCondition();
  bool requestAttempt();
  void strengthUpdateHandler();
  void luckUpdateHandler();

  EquipView& equipView_;
  FurnaceGrid &itemCell_, &stoneCell_;
  AutoRun autoRun_;
  Ref<GoodsInfo> goodsInfo_;
  EquipStrengthInfo equipStrengthInfo_;
  int shownLuck_ = 0;
};
