#pragma once
// The bonuses of the forge: globalManager.tipsManager->open<EquipStrengthTip>(worn).
#include "ui/tips/stage_tip.h"

class BaoshiInfo;
struct EquipStrengthInfo;
struct WuHunTemplateInfo;

// For all ten pieces at a strengthening level.
class EquipStrengthTip : public StageTip {
 public:
  explicit EquipStrengthTip(const EquipStrengthInfo& worn);
};

// For the gems of all ten places at a level.
class BaoshiAdditionTip : public StageTip {
 public:
  explicit BaoshiAdditionTip(const BaoshiInfo& gems);
};

// How gems work, and what all of them give together.
class BaoshiDesTip : public StageTip {
 public:
  explicit BaoshiDesTip(const BaoshiInfo& gems);
};

class WuhunTip : public StageTip {
 public:
  WuhunTip(const WuHunTemplateInfo& tier, bool active);  // the last tier of a stage
};
