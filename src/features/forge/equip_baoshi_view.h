#pragma once
// The forge's page for gems. Each equipment slot has three gems. They take turns: each tap raises one of them by a whole level.
#include <map>

#include "features/forge/forge_tab.h"

class BaoshiItemView;
class BaoshiStoneItemView;
class BaseGrid;

class EquipBaoshiView : public ForgeTab {
 public:
  EquipBaoshiView();
  void initEvent() override;
  void setup() override;

 private:
  void onBagChange();
  void showArrows();
  void setSelectBaoshi(int slot);
  void updateView();
  void showUpgrade();
  void moveItems();
  void upgrade();
  void baoshiUpgradeHandler();

  int currentSelectPlace_ = -1;
  std::vector<int> slotsWithArrow_;               // slots for whose next upgrade the player has the material
  std::map<int, BaoshiStoneItemView*> itemList_;  // by equipment slot
  std::vector<BaoshiItemView*> baoshiList_;
  BaoshiStoneItemView& selectedSlotCell_;
  BaseGrid& materialCell_;
};
