#pragma once
// The lobby of an arena: the player and four opponents, the remaining attempts, and the daily award.

#include <array>

#include "features/arena/arena_fight_behavior.h"
#include "features/arena/arena_item_view.h"
#include "features/arena/arena_pop_ups.h"
#include "features/arena/award_list_panel.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/windows/base_panel.h"

class ArenaPanel : public BasePanel {
 public:
  ArenaPanel(ArenaInfo& arena, ArenaFightBehavior& replay);
  void showTab(int tab) override;
  void dispose() override;

 private:
  static constexpr int OPPONENTS = 4, NOBODY = -1;

  void showKind();
  void addButtons();
  void showOwnCard();
  void updateView();
  void updateTries();
  void updateOpponents();
  void select(int opponent);
  const ArenaRankItemInfo* chosen() const;
  void challenge();
  void refresh();
  void offerSpeedup();
  void claimOrShowAwards();
  void arenaSelectTarget();
  void arenaFightTarget();

  ArenaInfo& arena_;
  ArenaFightBehavior& replay_;
  ArenaItemView& self_;
  std::array<ArenaItemView*, OPPONENTS> opponents_{};
  int selected_ = NOBODY;     // position of the selected opponent; kept when new opponents arrive
  bool isAutoClose_ = false;  // whether a challenge closes the window, because the tutorial continues outside of it
  CountDownLabel refill_, midnight_;
  CountDown refreshLock_;
  Glow awardGlow_;
  PanelSlot<AwardListPanel> awards_;
  PanelSlot<ArenaAlertPanel> activation_;
};
