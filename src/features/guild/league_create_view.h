#pragma once
// The pop-up for founding a guild: its name, and the currency to pay with.
#include "protocol/guild.h"
#include "ui/kit/windows/pop_up.h"

class LeagueCreateView : public PopUp {
 public:
  LeagueCreateView();

 private:
  void foundGuild(GuildPay::Type kind);
};
