#pragma once
// The ranking of the players in a battle of the guild war. It is not updated while it is open.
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
