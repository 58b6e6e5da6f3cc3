#pragma once
// The page of the expedition, a dungeon with nine bosses in each chapter. It shows the bosses and the chest, and has buttons to fight, to
// begin anew, and to skip the fights against bosses that the player has beaten before.
#include "features/copies/expedition.h"
#include "features/copies/expedition_chest.h"
#include "ui/kit/windows/panel_slot.h"

class SceneTryCopyExpeditionPanel : public View {
 public:
  SceneTryCopyExpeditionPanel();

 private:
  void updateView();
  void showBoss(int slotNumber);
  void doSelect(int slotNumber);
  void stateUpdate();
  void showChest();
  void startFight();
  void fightForTutorial() { enterCopy("SceneTryCopyExpeditionPanel.text8"); }
  void enterCopy(std::string_view refusalKey);
  void askToReset();
  void askToSweep();
  void sweep();

  Expedition expedition_;
  int selectedNumber_ = 1;
  std::vector<View*> bosses_;
  WeakRef<Node> chestGlow_;
  ScreenPanelSlot<CopyExpeditionAwardPanel> chest_{*this};
};
