#pragma once
// The smithy, which strengthens the equipment of the companions.
#include "features/home/building_panel.h"
#include "protocol/companion_kind.h"
#include "ui/kit/controls/auto_run.h"

class FiveEquipInfo;
class FiveEquipInfoGrid;
class FurnaceGrid;

class TieJiangPanel : public BuildingPanel {
 public:
  TieJiangPanel();

 private:
  Ref<FiveEquipInfo> selectedPiece() const;
  void onTapTab(CompanionKind::Kind kind);
  void setTabIndex(CompanionKind::Kind kind);
  void selectItem(int slotNumber);
  void update();
  void showNextLevel(const FiveEquipInfo& piece);
  void updateRedDots();
  void onLuckChange();
  void onLevelRise() { autoRun_.stop(); }
  void toggleForge();
  bool requestForge();

  CompanionKind::Kind kind_ = CompanionKind::none;
  int selectedNumber_ = 0, luck_ = 0;
  std::array<FiveEquipInfoGrid*, 4> cells_{};
  FiveEquipInfoGrid& pieceCell_;
  FurnaceGrid& materialCell_;
  AutoRun autoRun_;
};

// Whether the player can strengthen equipment of this kind of companion now; `none` = of any kind.
bool canForgeInSmithy(CompanionKind::Kind kind = CompanionKind::none);
