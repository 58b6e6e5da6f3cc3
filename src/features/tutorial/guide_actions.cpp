/*
 * Carries out a tutorial step, chosen by the action number in its callbackType. Two tables cover
 * the plain cases: one opens a tab, the other sends an event to the open screen and may report a
 * task. The remaining numbers are handled in code, mostly with the step's argument. The table of
 * windows also tells tapArea() where a target lies, so that the tap area and the action stay in
 * step.
 */
#include "features/tutorial/guide_actions.h"

#include <algorithm>

#include "core/events/guide.h"
#include "core/events/hud.h"
#include "core/events/trigger.h"
#include "core/events/welfare.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/modules.h"
#include "core/trigger_type.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/tasks/tutorial_info.h"
#include "data/static/tasks/newly_guild_template.h"
#include "data/static/tasks/task_template.h"
#include "engine/base/find.h"
#include "protocol/tasks.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/menus/close_main_menu.h"
#include "ui/panel_tab.h"

namespace {

using namespace GlobalEventType;

// Action numbers that need code of their own; the others are rows in the two tables below. A
// number belongs in one place only, because perform() searches the tables first and a row there
// would hide the case in code.
enum {
  closeAndWalk = 3,
  closeAndAccept = 4,
  closeGiftsAndWalk = 5,
  selectTab = 301,
  selectCopyPage = 401,
  openSevenDays = 402,
  selectForgePage = 405,
  selectGemSlot = 406,
  selectForgeCell = 601,
  unfoldMenu = 604,
};

// Where in the window a target lies, as a share of the window's size.
constexpr Point MIDDLE{0.5f, 0.5f}, MIDDLE_RIGHT{1, 0.5f}, UPPER_RIGHT{1, 0}, LOWER_RIGHT{1, 1};

// Joins both uses of an action: perform() reads the tab, and tapArea() reads the anchor. A wrong
// anchor shifts the target only in windows that differ from the UI's design size.
struct WindowStep {
  int action;
  PanelTab::Id tab;
  Point anchor;  // of the button that opens the tab
};
const WindowStep WINDOW_STEPS[] = {
    {201, PanelTab::activity, LOWER_RIGHT}, {203, PanelTab::furnaceStrength, LOWER_RIGHT},
    {204, PanelTab::rider, LOWER_RIGHT},    {205, PanelTab::arena, UPPER_RIGHT},
    {207, PanelTab::wing, LOWER_RIGHT},     {208, PanelTab::welfare, UPPER_RIGHT},
    {209, PanelTab::box, UPPER_RIGHT},      {703, PanelTab::bag, LOWER_RIGHT},
    {707, PanelTab::league, LOWER_RIGHT},   {708, PanelTab::fabao, MIDDLE_RIGHT},
    {710, PanelTab::friend_, LOWER_RIGHT},  {711, PanelTab::home, MIDDLE},
};

const WindowStep* findWindowStep(int action) { return findBy(WINDOW_STEPS, action, &WindowStep::action); }

// For the task whose id is the step's argument: the client can report it as done, and also send the player back to the task's NPC after the
// dungeon.
enum class TaskReport { none, report, reportAndReturn };
// The task field matters only if the step's argument is a task id; an argument of 0 means that
// there is nothing to report.
struct ScreenStep {
  int action;
  BusEvent<> event;
  TaskReport task = TaskReport::none;
};
constexpr ScreenStep SCREEN_STEPS[] = {
    {409, newly_baoshiUpdate},
    {502, newly_petAutoUpdate},
    {503, newly_furnaceAutoUpdate},
    {504, newly_enterXMCopy, TaskReport::reportAndReturn},
    {505, newly_enterYZCopy, TaskReport::reportAndReturn},
    {506, newly_riderAutoUpdate},
    {507, newly_enterLYCopy, TaskReport::reportAndReturn},
    {508, newly_arenaFight, TaskReport::report},
    {509, newly_wingAutoUpdate},
    {515, newly_welfareLoginAccept},
    {516, newly_welfareSign},
    {517, newly_chooseBox},
    {518, newly_openBox},
    {519, newly_welfareSignAward},
    {602, newly_enterMaterialCopy, TaskReport::reportAndReturn},
    {603, newly_arenaSelect},
    {702, newly_godAutoUpdate},
    {704, newly_lingmaiUpdate},
    {705, newly_wuhunAutoUpdate},
    {706, newly_shouhuCopyEnter},
    {709, newly_fabaoActi},
};

// The event goes out even without a task. With argument 12, step 508 also reports task 12, and
// step 504 furthermore queues a walk to the NPC who finishes the first mission of that task. A
// task that is unknown or has no missions is still reported, but no walk is queued.
void dispatchScreenStep(const ScreenStep& step, int taskId) {
  bus().dispatch(step.event);
  if (step.task == TaskReport::none || taskId == 0) return;
  CommonMessageAdder::sendClient(taskId);
  auto* task = allTemplates::taskTemplateList->getTemplate(taskId);
  if (step.task != TaskReport::reportAndReturn || !task || task->taskMissions.empty()) return;
  selfInfo().outCopyTrigger.push_back(
      {.type = TriggerEventType::walk, .actionType = TriggerEventType::walkToNpc, .params = {task->taskMissions[0].finishNpc}});
}

// For NPC 0, only the flag is cleared: nobody walks and the menu stays as it is. If the guide goes
// on, showTip() sets the flag again for the next step.
void walkToNpcAndCloseMenu(int npcId) {
  models::tutorialInfo->isClickGuideShown = false;  // otherwise the dialog of an NPC close by would not open
  if (npcId == 0) return;
  bus().dispatch(trigger_walkToNpc, npcId);
  closeMainMenu();
}

// Called only with an argument other than 0. An action that is not listed here does nothing, so
// the guide simply moves on to its next step.
void performWithArgument(int action, int argument) {
  switch (action) {
    case closeAndAccept: CommonMessageAdder::sendAcceptTask(argument); return closeMainMenu();
    case selectTab: return globalManager.uiPanelContainer->setIndex(argument);
    case selectCopyPage: return bus().dispatch(newly_copyTab, CopyPage::Page{argument});
    case openSevenDays: return modules().open(scene_showSevenDayPanel);
    case selectForgePage: return bus().dispatch(newly_furnaceTab, ForgePage::Page{argument});
    case selectGemSlot: return bus().dispatch(newly_baoshiClick, argument);
    case selectForgeCell: return bus().dispatch(newly_furnaceClick, std::min(argument, GlobalData::EQUIPMENT_CAPCITY) + 1);
  }
}

}  // namespace

void GuideAction::perform(const NewlyGuildTemplateInfo& step) {
  int action = step.callbackType;
  if (auto* window = findWindowStep(action)) return openPage(window->tab);
  if (auto* screen = findBy(SCREEN_STEPS, action, &ScreenStep::action)) return dispatchScreenStep(*screen, step.argument);
  if (action == unfoldMenu) return bus().dispatch(scene_showMainMenuBtn, true);

  // The window closes before the task is accepted below. With closeAndAccept and an argument of 0,
  // closing the window is all that happens.
  if (action == closeAndWalk || action == closeAndAccept) globalManager.uiPanelContainer->close();
  if (action == closeGiftsAndWalk) bus().dispatch(scene_hideSevenDayPanel);
  // The walking actions handle an argument of 0 themselves. All others need a different value to
  // get any further, even openSevenDays, which does not use it.
  if (action == closeAndWalk || action == closeGiftsAndWalk) walkToNpcAndCloseMenu(step.argument);
  else if (step.argument != 0) performWithArgument(action, step.argument);
}

// Icons of the HUD keep their distance from the edges of a larger window. All other targets keep their distance from the window's middle.
Rect GuideAction::tapArea(const NewlyGuildTemplateInfo& step, Size window) {
  // In a window 200 wider and 100 higher than the UI size, a target at (10, 20) moves to (210,
  // 120) with LOWER_RIGHT, to (210, 20) with UPPER_RIGHT and to (110, 70) with MIDDLE. Its own
  // size does not change.
  Point anchor = MIDDLE;
  if (auto* windowStep = findWindowStep(step.callbackType)) anchor = windowStep->anchor;
  if (step.callbackType == unfoldMenu) anchor = LOWER_RIGHT;
  if (step.callbackType == openSevenDays) anchor = UPPER_RIGHT;
  return {static_cast<float>(step.x) + anchor.x * (window.w - GlobalData::UI_WIDTH),
          static_cast<float>(step.y) + anchor.y * (window.h - GlobalData::UI_HEIGHT), static_cast<float>(step.w),
          static_cast<float>(step.h)};
}
