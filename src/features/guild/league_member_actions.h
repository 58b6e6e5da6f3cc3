#pragma once
// What an officer may do with one member. It goes when the own job changes.
#include "protocol/league.h"
#include "ui/kit/windows/pop_up.h"

class LeagueMemberActions : public PopUp {
 public:
  static bool existFor(const LeagueMember& member);  // more than looking at him
  explicit LeagueMemberActions(const LeagueMember& member);
  void hideFormClickContainer() override { dispose(); }
  bool isCurrent() const;  // false: he has another office now. Of one who has left the server's refusal tells

 private:
  void placeButtons();
  void askFirst(const char* button, const char* question, std::function<void()> send, std::string_view noAlertKey = {});
  void followJob();

  LeagueMember member_;
  int ownJob_;
};
