// Two lists of gifts: those for hero levels can be claimed once, those for VIP levels every week.
#pragma once
#include "ui/kit/rewards/claim.h"

class WelfareListView : public View {
 protected:
  WelfareListView(std::string_view titleKey, std::string_view titlePicture, std::string_view rowLayout);
  ClaimList gifts_;
};

class WelfareLevelView : public WelfareListView {
 public:
  WelfareLevelView();

 private:
  void updateView();
  void claimFirst();
};

class WelfareVipView : public WelfareListView {
 public:
  WelfareVipView();

 private:
  void updateView();
};
