#pragma once
// The result of the guild war: the player's rewards, and the ranking of the guilds.
#include "protocol/guild_war.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/pop_up.h"

class BangZhanResultPanel : public PopUp {
 public:
  explicit BangZhanResultPanel(const GuildWarAward& award);
  bool canOpenByItself() const override { return true; }

 private:
  std::vector<BangZhanClubRankInfo> clubs_;
  int64_t stoneClubId_;
  RowsById rows_;
};
