#pragma once
// Shows the goods of the flash sale in three time slots: the previous one, with the buyers, the current one and the next one.
#include <map>
#include <vector>

#include "core/events/festival.h"
#include "data/static/activities/festival_template.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/view.h"

class DoubleElevenViewOne : public View {
 public:
  DoubleElevenViewOne();

 private:
  using Slot = DoubleElevenViewOneTemplateInfo;
  void setData(const std::map<int, std::vector<BuyerName>>& buyers);
  void updateView();
  void showPrevious(const Slot* slot);
  Ref<Widget> makeBuyerRow(size_t index);
  void showCurrent(const Slot* slot);
  void showNext(const Slot* slot);
  void buy();

  View &previous_, &current_, &next_;
  CountDownLabel timeLeft_;
  RowsById buyerRows_;
  int slotNumber_ = 0;
  std::map<int, std::vector<BuyerName>> infoList_;  // by slot number
};
