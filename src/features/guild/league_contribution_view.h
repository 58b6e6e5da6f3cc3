#pragma once
// For officers: what a member must have earned to ask for each item of the warehouse, and which are handed out by themselves.
#include "protocol/league.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/pop_up.h"

class LeagueContributionItem : public View {
 public:
  explicit LeagueContributionItem(const LeagueItemState& item);
  const LeagueItemSetting& getInfo() const { return setting_; }
  bool checkChange() const { return setting_ != start_; }

 private:
  void setNeed(int need);

  LeagueItemSetting start_, setting_;
};

class LeagueContributionView : public PopUp {
 public:
  LeagueContributionView();

 private:
  void save();

  RowsById rows_;
};
