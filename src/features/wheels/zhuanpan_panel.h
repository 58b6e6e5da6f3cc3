// The window of the daily wheel of fortune. The wheel also gives points, which can be exchanged for items here.
#pragma once
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/controls/spin.h"
#include "ui/kit/rewards/zhuanpan_award_panel.h"
#include "ui/kit/windows/base_panel.h"
#include "ui/kit/windows/panel_slot.h"

struct ZhuanPanTemplateInfo;

class ZhuanpanPanel : public BasePanel {
 public:
  ZhuanpanPanel();

 private:
  void showWheel();
  void askToSpin(int times);
  void refreshButtons();
  void infoReturn(int cell);
  void exchangeReturn();
  void awardReturn();

  const ZhuanPanTemplateInfo* info_ = nullptr;  // today's wheel; nullptr if there is none
  ArrowSpin spin_;
  RowsById offers_;
  ScreenPanelSlot<ZhuanpanAwardPanel> awardPanel_{*this};
};
