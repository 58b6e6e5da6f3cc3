#pragma once
// Two pages of the new-server activities: the goals of the whole server, and the title for a high VIP level and combat power.
#include <vector>

#include "data/model/activities/open_info.h"
#include "data/static/activities/open_template.h"
#include "features/promotions/base_open_view.h"

// A row for each goal, with a gift for each of three VIP tiers.
class OpenView8 : public BaseOpenView {
 public:
  OpenView8();
  void setScroll() override {}  // scrolls later, when the values arrive

 private:
  void rechargeStageUpdateHandler();
  void fillRow(View& row, size_t index) override;
  void fillTier(View& row, const OpenTemplateInfo& info, int tier);
  bool getIsAccept(size_t index) const override;

  std::vector<OpenInfo::Rows> goals_;  // the tiers of each goal, in order
};

class OpenView11 : public OpenPage {
 public:
  OpenView11();
  void updateItem() override;

 private:
  const OpenTemplateInfo* info_ = nullptr;
};
