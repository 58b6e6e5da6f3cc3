#pragma once
// Tooltips for the bonuses of a stage: globalManager.tipsManager->open<VipLevelTip>(row, reached).
#include <span>

#include "protocol/companion_kind.h"
#include "ui/tips/stage_tip.h"

struct LingMaiTemplateInfo;
struct VipTemplateInfo;

class LingmaiTip : public StageTip {
 public:
  LingmaiTip(const LingMaiTemplateInfo& layer, bool isActive);
};

class VipLevelTip : public StageTip {
 public:
  VipLevelTip(const VipTemplateInfo& level, bool isActive);
};

class WingRuneTip : public StageTip {
 public:
  WingRuneTip(int stage, bool isActive, std::span<const int> runeLevels);  // runeLevels: levels of the seven side runes
};

// Nothing opens this tooltip.
class FiveEquipSuitTip : public StageTip {
 public:
  FiveEquipSuitTip(int stage, CompanionKind::Kind kind);  // stage 0: shows the first set as not reached yet
};
