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

 private:
  void showKind();
  void addButtons();
  void showOwnCard();
  void updateView();
  void updateAttempts();
  void updateOpponents();
  void select(int number);
  const ArenaRankItemInfo* findSelected() const;
  void challenge();
  void requestOpponents();
  void offerSpeedup();
  void claimOrShowAwards();
  void arenaSelectTarget();
  void arenaFightTarget();

  ArenaInfo& arena_;
  ArenaFightBehavior& replay_;
  ArenaItemView& ownCard_;
  std::array<ArenaItemView*, ArenaRank::OPPONENT_COUNT> opponentCards_{};
  int selectedNumber_ = 0;          // of the selected opponent, counted from 1 and kept when new opponents arrive; 0 = none
  bool closesOnChallenge_ = false;  // during the tutorial, which continues outside of the window
  CountDownLabel nextAttemptCountDown_, awardCountDown_;
  CountDown refreshCountDown_;
  Glow awardGlow_;
  ScreenPanelSlot<AwardListPanel> awardList_{*this};
  ScreenPanelSlot<ArenaAlertPanel> boostPanel_{*this};
};
