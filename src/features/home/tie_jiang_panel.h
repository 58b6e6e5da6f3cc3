#pragma once
// The smithy, which strengthens the equipment of the companions.
#include "features/home/building_panel.h"
#include "ui/kit/controls/auto_run.h"

class FiveEquipInfo;
class FiveEquipInfoGrid;
class FurnaceGrid;

class TieJiangPanel : public BuildingPanel {
 public:
  TieJiangPanel();
  void dispose() override;

 private:
  Ref<FiveEquipInfo> selectedPiece() const;
  void onTapTab(int kind);
  void setTabIndex(int kind);
  void selectItem(int slot);
  void update();
  void showNextLevel(const FiveEquipInfo& piece);
  void updateRedDots();
  void onLuckChange();
  void onLevelRise() { autoRun_.stop(); }
  void toggleForge();
  bool requestForge();

  int kind_ = 0, selectedSlot_ = 0, luck_ = 0;
  std::array<FiveEquipInfoGrid*, 4> cells_{};
  FiveEquipInfoGrid& pieceCell_;
  FurnaceGrid& materialCell_;
  AutoRun autoRun_;
};

bool canForgeInSmithy(int kind = 0);  // whether the player can strengthen equipment of this kind of companion now; 0 = of any kind
