#pragma once
// The tooltip of one of a companion's six skills: its effect, and the requirements to learn or upgrade it.
#include "protocol/companion_kind.h"
#include "ui/tips/tip.h"

struct SkillTemplateInfo;

class XiaofeiSkillTipPanel : public Tip {
 public:
  // `stage`: stage of the companion, which may belong to another player. `level` 0 = not learned.
  XiaofeiSkillTipPanel(const SkillTemplateInfo& skill, int openStage, CompanionKind::Kind kind, int stage, int level);

 private:
  void showLearned(const SkillTemplateInfo& skill, int level);
};
