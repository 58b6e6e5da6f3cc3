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
  Ref<FiveEquipInfo> chosenPiece() const;
  void tapTab(int kind);
  void setTabIndex(int kind);
  void selectItem(int place);
  void update();
  void showNextLevel(const FiveEquipInfo& piece);
  void updateDots();
  void luckChanged();
  void levelRose() { run_.stop(); }
  void tapForge();
  bool forgeOnce();

  int kind_ = 0, place_ = 0, luck_ = 0;
  std::array<FiveEquipInfoGrid*, 4> cells_{};
  FiveEquipInfoGrid& pieceCell_;
  FurnaceGrid& materialCell_;
  AutoRun run_;
};

bool canForgeInSmithy(int kind = 0);  // whether the player can strengthen equipment of this kind of companion now; 0 = of any kind
