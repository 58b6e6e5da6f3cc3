#include "features/daily/install.h"

#include "core/events/activity.h"
#include "core/events/task.h"
#include "core/game.h"
#include "core/module_type.h"
#include "core/modules.h"
#include "data/model/activities/activity_info.h"
#include "data/model/red_dots.h"
#include "features/daily/achievement_rules.h"
#include "features/daily/activity_panel.h"
#include "features/daily/get_task_award_view.h"
#include "guide/red_dots/player_info_tester.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

namespace {

class ActivityModule : public Module<> {
  void configure() override { panel_.open(); }
  PanelSlot<ActivityPanel> panel_{inTab(PanelTab::activity)};
};

struct TaskAwardOpener : Owner {
  PanelSlot<GetTaskAwardView> view;
  TaskAwardOpener() { bus().addEventListener(GlobalEventType::scene_showTaskAwardView, &TaskAwardOpener::open, this); }
  void open(int kind) { view.reopen(kind); }
};

}  // namespace

void installDaily(Game& game) {
  modules().add<ActivityModule>(ModuleType::activity);
  game.keep<TaskAwardOpener>();
  playerInfoTester()
      .add({.type = PopType::achievement, .reminder = Reminder::achievement, .count = anyAchievementToClaim})
      .on(*models::activityInfo, GlobalEventType::activity_achievement_info)
      .at(Moment::bag);
}
