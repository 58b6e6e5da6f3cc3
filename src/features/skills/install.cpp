/*
 * Opens one of the two skill panels in the skill tab when the skill module is asked for.
 */
#include "features/skills/install.h"

#include "core/events/modules.h"
#include "core/game.h"
#include "data/model/hero/self_player_info.h"
#include "features/skills/awaken_skill_panel.h"
#include "features/skills/skill_panel.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

namespace {

class SkillPages : public Owner {
 public:
  SkillPages() { bus().addEventListener(ModuleType::skill, &SkillPages::show, this); }

 private:
  void show() {
    // While skills_ is set, the request goes to it even for an awakened hero, so the second panel
    // is not opened beside it.
    if (isAwakened() && !skills_) awakenedSkills_.open();
    else skills_.open();
  }

  PanelSlot<SkillPanel> skills_{inTab(PanelTab::skill)};
  PanelSlot<AwakenSkillPanel> awakenedSkills_{inTab(PanelTab::skill)};
};

}  // namespace

void installSkills(Game& game) { game.install<SkillPages>(); }
