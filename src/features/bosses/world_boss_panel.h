#pragma once
// The page of the world bosses or of the elite bosses: eight cards, and a pop-up with the loot of a boss and the way to it.
#include "ui/kit/windows/base_panel.h"
#include "ui/kit/windows/panel_slot.h"

class WorldBossItem;
struct WorldBossTemplateInfo;

class WorldBossSelectView : public PopUp {
 public:
  explicit WorldBossSelectView(int bossId);
  void hideFormClickContainer() override { dispose(); }

 private:
  void goToBoss(const WorldBossTemplateInfo& boss);
};

class WorldBossPanel : public BasePanel {
 public:
  explicit WorldBossPanel(bool isElite);

 private:
  void update();

  bool isElite_;
  std::vector<WorldBossItem*> cards_;
  ScreenPanelSlot<WorldBossSelectView> bossDetails_{*this, onStack({.dimmed = false})};
};
