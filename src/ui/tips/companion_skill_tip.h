#pragma once
// One of a companion's six skills: what it does, and what it takes to learn or raise it.
#include "ui/tips/tip.h"

struct SkillTemplateInfo;

class XiaofeiSkillTipPanel : public Tip {
 public:
  // `stage` is that of the companion, ours or another player's; `level` 0 is not learned.
  XiaofeiSkillTipPanel(const SkillTemplateInfo& skill, int openStage, int kind, int stage, int level);

 private:
  void showLearned(const SkillTemplateInfo& skill, int level);
};
