#pragma once
// The page of the world bosses or of the elite bosses: eight cards, and a pop-up with the loot of a boss and the way to it.
#include "ui/kit/windows/base_panel.h"
#include "ui/kit/windows/panel_slot.h"

class WorldBossItem;

class WorldBossSelectView : public PopUp {
 public:
  explicit WorldBossSelectView(int bossId);
  void hideFormClickContainer() override { dispose(); }
};

class WorldBossPanel : public BasePanel {
 public:
  explicit WorldBossPanel(bool elite);
  void dispose() override;

 private:
  void update();

  bool elite_;
  std::vector<WorldBossItem*> cards_;
  PanelSlot<WorldBossSelectView> selected_{onStack({.dimmed = false})};
};
