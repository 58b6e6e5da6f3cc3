#pragma once
// Offers an officer of the guild the actions on one member. Closes when the officer's own job changes.
#include "protocol/league.h"
#include "ui/kit/windows/pop_up.h"

class LeagueMemberActions : public PopUp {
 public:
  static bool existFor(const LeagueMember& member);  // whether there is any action other than inspecting the member
  explicit LeagueMemberActions(const LeagueMember& member);
  void hideFormClickContainer() override { dispose(); }
  // Whether the member still has the job for which the actions were chosen. Also true after the member has left the guild, because the
  // server then refuses every action.
  bool isCurrent() const;

 private:
  void placeButtons();
  void askFirst(const char* button, const char* question, std::function<void()> send, std::string_view noAlertKey = {});
  void followJob();

  LeagueMember member_;
  int ownJob_;
};
