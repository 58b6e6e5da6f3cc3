// The offers that the player pays with real money. A tap on an offer begins its payment.
#pragma once
#include <optional>

#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/pop_up.h"

class VipIconView;
struct PayTemplateInfo;

class PayPanel : public PopUp {
 public:
  PayPanel();

 private:
  void showOffers();
  Ref<Widget> makeOfferRow(int64_t first) const;
  void vipUpdateHandler();

  VipIconView& vipIcon_;
  std::vector<const PayTemplateInfo*> offers_;
  RowsById rows_;
  std::optional<bool> hasRebate_;  // whether the shown offers promise part of the gold back; nullopt if no offers are shown yet
};
