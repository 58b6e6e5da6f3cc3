#pragma once
// The first page of the guild: its data and notice, with buttons to upgrade it, to donate and to leave.
#include "data/static/goods/shop_type.h"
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
  void askToDonate(int kind, Price price, const std::string& question);
  void onTypingStart();
  void sendNotice();

  CountDownLabel upgradeCountDown_;
  std::string previousNotice_;  // before the player began to edit it
  bool isTyping_ = false;       // while true, updates leave the text box alone
};
