#pragma once
// The first page of the guild: its figures and its notice, raising it, giving to it and leaving it.
#include "data/static/goods/shop_type.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/view.h"

class LeagueInfoView : public View {
 public:
  LeagueInfoView();
  void dispose() override;

 private:
  void showCaptions();
  void updateView();
  void showNotice();
  void showUpgrade();

  void askToUpgrade();
  void askToQuit();
  void donateGold();
  void donateCopper();
  void askToDonate(int kind, Price price, const std::string& question);
  void beginTyping();
  void watchTyping();
  void noticeTyped();

  CountDownLabel upgradeIn_;
  std::string before_;   // what stood in the box when he began to type
  bool typing_ = false;  // the box is not filled anew meanwhile
};
