#pragma once
// The players of the battle, as they stood when it was opened.
#include "protocol/guild_war.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/pop_up.h"

class BangZhanPlayerRankView : public PopUp {
 public:
  BangZhanPlayerRankView();
  void hideFormClickContainer() override { dispose(); }

 private:
  void bangZhanRankUpdate();

  std::vector<BangZhanPlayerRankInfo> players_;
  RowsById rows_;
};
