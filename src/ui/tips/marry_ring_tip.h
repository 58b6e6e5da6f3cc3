#pragma once
// What a wedding ring or the token of an oath gives: tipsManager->open<MarryRingTip>(*row, MarryRingTip::token);
#include "ui/tips/tip.h"

struct BondGradeInfo;

class MarryRingTip : public Tip {
 public:
  enum Kind { ring, token };
  explicit MarryRingTip(const BondGradeInfo& grade, Kind kind = ring);
};
