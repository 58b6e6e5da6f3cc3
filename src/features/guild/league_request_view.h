#pragma once
// For officers: the requests to join the guild, and the condition for accepting players automatically.
#include <deque>

#include "protocol/guild.h"
#include "ui/kit/view.h"

class LeagueRequestItemView : public View {
 public:
  LeagueRequestItemView(const GuildApplicant& applicant, const std::function<void(bool agree)>& answer);
};

class LeagueRequestView : public View {
 public:
  LeagueRequestView();
  void dispose() override;

 private:
  void onListArrived();
  void tick();
  void addNextRow();
  void answer(int64_t userId, bool agree);
  void answerAll(bool agree);
  void chooseAutoLevel();

  std::deque<GuildApplicant> waitingApplicants_;  // applicants whose rows are added later, one by one
  std::vector<std::pair<int64_t, Ref<View>>> itemList_;
  int timeCount_ = 0;             // only while applicants are waiting
  bool needsMemberList_ = false;  // somebody was accepted, so the next tick requests the member list
};
