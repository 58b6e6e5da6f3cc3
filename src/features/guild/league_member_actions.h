#pragma once
// Offers an officer of the guild the actions on one member. Closes when the officer's own job changes.
#include "protocol/guild.h"
#include "ui/kit/windows/pop_up.h"

class LeagueMemberActions : public PopUp {
 public:
  static bool hasActionsFor(const GuildMember& member);  // other than to inspect the member
  explicit LeagueMemberActions(const GuildMember& member);
  void hideFormClickContainer() override { dispose(); }
  bool isCurrent() const;  // false once the member has another job; true for a former member, because the server refuses the actions

 private:
  void placeButtons();
  void askOnTap(const char* button, const char* questionKey, std::function<void()> send, std::string_view noAlertKey = {});
  void closeOnJobChange();

  GuildMember member_;
  int ownJob_;
};
