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
  void accept();
  int ordinal_;
};

class WelfareSignView : public View {
 public:
  WelfareSignView();
  void dispose() override;

 private:
  void initSignItems();
  void showDays();
  Ref<Widget> line(int first);
  void openNextAward();

  int days_ = 0;  // number of days in the month that is shown
  int due_ = 0;   // number of the next reward
  RowsById lines_;
  PanelSlot<WelfareSignGetAward> award_;
};
