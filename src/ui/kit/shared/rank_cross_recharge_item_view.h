#pragma once
// What a band of places wins in a ranking across servers, and what it takes today to get into it.

#include <optional>

#include "ui/kit/view.h"

struct CrossRechargeGiftTemplateInfo;

class RankCrossRechargeItemView : public View {
 public:
  enum RowType { recharge, spending };
  explicit RankCrossRechargeItemView(RowType type = recharge, Colour ground = {});
  void setData(const CrossRechargeGiftTemplateInfo& tier, std::optional<int> value);  // of who holds its last place

 private:
  RowType type_;
};
