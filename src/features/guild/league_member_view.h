#pragma once
// The members of the guild, and what an officer may do with each.
#include "protocol/league.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/view.h"

class LeagueMemberItemView : public View {
 public:
  LeagueMemberItemView(int64_t userId, std::function<void()> tapped);

 private:
  void updateView();

  int64_t userId_;
};

class LeagueMemberView : public View {
 public:
  LeagueMemberView();

 private:
  void showMembers();
  void memberKicked(int64_t userId) { rows_.remove(userId); }
  void choose(int64_t userId);
  void offer(std::initializer_list<const char*> buttons);
  void closeActions() { show("actions", false); }
  void followJobs();
  void askFirst(const char* button, const char* question, std::function<void(int64_t)> send, std::string_view noAlertKey = {});

  RowsById rows_;
  LeagueMember selectData_;
  int offeredAs_ = LeagueJob::member;  // the own job when the actions were offered
};
