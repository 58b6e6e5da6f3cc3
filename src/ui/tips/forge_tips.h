#pragma once
// Tooltips for the bonuses of the forge: globalManager.tipsManager->open<EquipStrengthTip>(worn).
#include "ui/tips/stage_tip.h"

class BaoshiInfo;
struct EquipStrengthInfo;
struct WuHunTemplateInfo;

// The bonus when all ten pieces of equipment have reached a strengthening level.
class EquipStrengthTip : public StageTip {
 public:
  explicit EquipStrengthTip(const EquipStrengthInfo& worn);
};

// The bonus when the gems in all ten equipment slots have reached a level.
class BaoshiAdditionTip : public StageTip {
 public:
  explicit BaoshiAdditionTip(const BaoshiInfo& gems);
};

// Help about gems, and the sum of their bonuses.
class BaoshiDesTip : public StageTip {
 public:
  explicit BaoshiDesTip(const BaoshiInfo& gems);
};

// The bonus of a stage of the martial soul.
class WuhunTip : public StageTip {
 public:
  WuhunTip(const WuHunTemplateInfo& tier, bool isActive);  // `tier`: the tier that completes the stage
};
