#pragma once
// The page with the ranking of one kind of companion: a card for each rank that wins a prize, with the player who holds that rank now.
#include <vector>

#include "data/model/activities/open_info.h"
#include "data/static/activities/open_pages.h"
#include "data/static/activities/open_template.h"
#include "features/promotions/activity_window.h"

class OpenView6 : public OpenPage {
 public:
  explicit OpenView6(const CompanionPages& pages);

 private:
  void addCard(const OpenTemplateInfo& prize, CompanionKind::Kind kind);
  void rechargeRankUpdateHandler();  // shows who holds each rank

  int rankKind_ = 0;
  std::vector<View*> cards_;
};
