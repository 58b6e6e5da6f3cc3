// The two lists of gifts: one for each level, claimed once, and one for each VIP level, claimed every week.
#pragma once
#include "ui/kit/shared/claim.h"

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
  void acceptFirst();
};

class WelfareVipView : public WelfareListView {
 public:
  WelfareVipView();

 private:
  void updateView();
};
