#pragma once
// For officers: the requests to join the guild, and the condition for accepting players automatically.
#include <deque>

#include "protocol/league.h"
#include "ui/kit/view.h"

class LeagueRequestItemView : public View {
 public:
  LeagueRequestItemView(const LeagueApplicant& applicant, const std::function<void(bool agree)>& decide);
};

class LeagueRequestView : public View {
 public:
  LeagueRequestView();
  void dispose() override;

 private:
  void listArrived();
  void tick();
  void addNextRow();
  void decide(int64_t userId, bool agree);
  void decideAll(bool agree);
  void chooseAutoLevel();

  std::deque<LeagueApplicant> coming_;  // applicants whose rows are added later, one by one
  std::vector<std::pair<int64_t, Ref<View>>> itemList_;
  int timeCount_ = 0;        // ticks since the list arrived
  bool membersDue_ = false;  // somebody was accepted, so the next tick requests the member list
};
