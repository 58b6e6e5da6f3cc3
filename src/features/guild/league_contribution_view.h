#pragma once
// Warehouse settings for officers: the contribution required to request each item, and which items are handed out automatically.
#include "protocol/guild.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/pop_up.h"

class LeagueContributionItem : public View {
 public:
  explicit LeagueContributionItem(const GuildItemState& item);
  const GuildItemSetting& getInfo() const { return setting_; }
  bool checkChange() const { return setting_ != savedSetting_; }  // whether the officer has changed the setting

 private:
  void setNeededContribution(int need);

  GuildItemSetting savedSetting_, setting_;
};

class LeagueContributionView : public PopUp {
 public:
  LeagueContributionView();

 private:
  void save();

  RowsById rows_;
};
