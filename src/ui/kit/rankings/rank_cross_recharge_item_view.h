#pragma once
// The rewards for a range of ranks in a cross-server ranking, and the value that is needed today to reach this range.

#include <optional>

#include "ui/kit/view.h"

struct CrossRechargeGiftTemplateInfo;

class RankCrossRechargeItemView : public View {
 public:
  enum RowType { recharge, spending };
  explicit RankCrossRechargeItemView(RowType type = recharge, Colour ground = {});
  // `value`: how much gold the player on the last rank of the range has bought or spent; nullopt = unknown.
  void setData(const CrossRechargeGiftTemplateInfo& tier, std::optional<int> value);

 private:
  RowType type_;
};
