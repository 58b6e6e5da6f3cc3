#pragma once
// The guild shop, where members pay with contribution.
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/view.h"

class LeagueShopView : public View {
 public:
  LeagueShopView();

 private:
  void updateView();

  RowsById rows_;
};
