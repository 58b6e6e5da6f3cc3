// The daily sign-in. The first one in a month earns reward 1, the second one reward 2, whatever their dates.
#pragma once
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/kit/windows/pop_up.h"

struct MonthAwardTemplateInfo;

class WelfareSignGetAward : public PopUp {
 public:
  explicit WelfareSignGetAward(const MonthAwardTemplateInfo& award);

 private:
  void signAndClaim();
  int awardDay_;
};

class WelfareSignView : public View {
 public:
  WelfareSignView();

 private:
  void initSignItems();  // also called after each change
  void rebuildLines();
  Ref<Widget> makeLine(int first);
  void openNextAward();

  int daysOfMonth_ = 0;
  int nextAwardDay_ = 0;
  RowsById lines_;
  ScreenPanelSlot<WelfareSignGetAward> award_{*this};
};
