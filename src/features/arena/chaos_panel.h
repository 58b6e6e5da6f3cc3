#pragma once
// The lobby of the chaos battle: the team's three seats, the player's division, and the search for opponents. Closing it leaves the team.

#include "features/arena/arena_parts.h"
#include "features/arena/award_list_panel.h"
#include "features/arena/chaos_rank_panel.h"
#include "features/arena/matching_panel.h"
#include "hud/copies/team_seats.h"
#include "ui/kit/windows/base_panel.h"

MatchingPanel::Search makeChaosSearch();

class ChaosPanel : public BasePanel {
 public:
  explicit ChaosPanel(PanelSlot<MatchingPanel>& search);
  void dispose() override;

  // Handlers for messages from the server:
  void updatePlayerInfo(const SelfInfo3V3& message);
  void quitTeam(int seat);
  void kickMenber(int seat);
  void resetInviteStatus(int seat) { seats_->resetInviteStatus(seat); }
  void updateRank(const RankInfo3V3& page);
  bool onSearchAnswer();  // returns false if the player has cancelled this search or started another since

 private:
  void showCaptions();
  void showSeason();
  void showDivision(int seat, std::optional<int> division);
  void startSearch();
  void inviteBrothers();
  void claimOrShowAwards();

  std::optional<TeamSeats> seats_;
  bool isKick_ = false, canGainAward_ = false;
  int pendingSearchRequests_ = 0;  // to start or cancel a search
  CountDownLabel seasonCountDown_;
  Glow awardGlow_;
  PanelSlot<MatchingPanel>& search_;
  ScreenPanelSlot<AwardListPanel> awardList_{*this};
  ScreenPanelSlot<ChaosRankPanel> ranking_{*this};
};
