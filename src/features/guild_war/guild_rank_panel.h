#pragma once
// The ranking of the guilds by victories in the guild war, and the four tiers of rewards. The calendar opens this panel.
#include "data/static/people/guild_war_rules.h"
#include "protocol/guild_war.h"
#include "ui/kit/rankings/paged_ranking.h"
#include "ui/kit/windows/pop_up.h"

class BangzhanRankPersonItem : public View {
 public:
  BangzhanRankPersonItem();
  void setData(const BangZhanClubInfo& club);
};

class BangzhanRankAwardItem : public View {
 public:
  explicit BangzhanRankAwardItem(const GuildWarRules::Tier& tier);
  void setData(int victories, int score);

 private:
  const GuildWarRules::Tier& tier_;
};

class BangzhanRankPanel : public PopUp {
 public:
  BangzhanRankPanel();
  void hideFormClickContainer() override { dispose(); }

 private:
  void updateInfo();

  PagedRanking<BangzhanRankPersonItem, BangZhanClubInfo> ranking_;
  std::vector<BangzhanRankAwardItem*> tiers_;
};
