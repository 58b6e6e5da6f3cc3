#pragma once
// The first page of the guild: its data and notice, with buttons to upgrade it, to donate and to leave.
#include "data/static/goods/shop_type.h"
#include "protocol/guild.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/view.h"

class LeagueInfoView : public View {
 public:
  LeagueInfoView();

 private:
  void showCaptions();
  void updateView();
  void showNoticeInBox();
  void showNotice();
  void showUpgrade();

  void askToUpgrade();
  void askToQuit();
  void donateGold();
  void donateCopper();
  void askToDonate(GuildPay::Type kind, Price price, const std::string& question);
  void sendNotice();

  CountDownLabel upgradeCountDown_;
  std::string shownNotice_;  // the notice of the guild that the text box has shown last, before the player's changes
  bool isTyping_ = false;    // while true, updates leave the text box alone
};
