#pragma once
// The bonuses of a wedding ring or an oath token: tipsManager->open<MarryRingTip>(*row, MarryRingTip::token);
#include "ui/tips/tip.h"

struct BondGradeInfo;

class MarryRingTip : public Tip {
 public:
  enum Kind { ring, token };
  explicit MarryRingTip(const BondGradeInfo& grade, Kind kind = ring);
};
