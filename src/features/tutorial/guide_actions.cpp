#include "features/tutorial/guide_actions.h"

#include <algorithm>

#include "core/events/guide.h"
#include "core/events/hud.h"
#include "core/events/trigger.h"
#include "core/events/welfare.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/trigger_type.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/tasks/tutorial_info.h"
#include "data/static/tasks/newly_guild_template.h"
#include "data/static/tasks/task_template.h"
#include "protocol/tasks.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/menus/close_main_menu.h"
#include "ui/panel_tab.h"

namespace {

using namespace GlobalEventType;

enum Action {
  closeAndWalk = 3,
  closeAndAccept = 4,
  closeGiftsAndWalk = 5,
  selectTab = 301,
  selectCopyPage = 401,
  openSevenDays = 402,
  selectForgePage = 405,
  selectGemPlace = 406,
  selectForgeCell = 601,
  unfoldMenu = 604,
};

struct WindowStep {
  int action;
  int tab;
};
const WindowStep WINDOW_STEPS[] = {
    {201, PanelTab::activity}, {203, PanelTab::furnaceStrength}, {204, PanelTab::rider},   {205, PanelTab::arena},
    {207, PanelTab::wing},     {208, PanelTab::welfare},         {209, PanelTab::box},     {703, PanelTab::bag},
    {707, PanelTab::league},   {708, PanelTab::fabao},           {710, PanelTab::friend_}, {711, PanelTab::home},
};

// What happens to the task whose id is the step's argument: nothing, the client reports it as done, or the client also sends the player
// back to the task's NPC after the dungeon.
enum class Task { none, report, reportAndReturn };
struct ScreenStep {
  int action;
  EventType<> event;
  Task task = Task::none;
};
constexpr ScreenStep SCREEN_STEPS[] = {
    {409, newly_baoshiUpdate},
    {502, newly_petAutoUpdate},
    {503, newly_furnaceAutoUpdate},
    {504, newly_enterXMCopy, Task::reportAndReturn},
    {505, newly_enterYZCopy, Task::reportAndReturn},
    {506, newly_riderAutoUpdate},
    {507, newly_enterLYCopy, Task::reportAndReturn},
    {508, newly_arenaFight, Task::report},
    {509, newly_wingAutoUpdate},
    {515, newly_welfareLoginAccept},
    {516, newly_welfareSign},
    {517, newly_chooseBox},
    {518, newly_openBox},
    {519, newly_welfareSignAward},
    {602, newly_enterMaterialCopy, Task::reportAndReturn},
    {603, newly_arenaSelect},
    {702, newly_godAutoUpdate},
    {704, newly_lingmaiUpdate},
    {705, newly_wuhunAutoUpdate},
    {706, newly_shouhuCopyEnter},
    {709, newly_fabaoActi},
};

void askScreen(const ScreenStep& step, int taskId) {
  bus().dispatch(step.event);
  if (step.task == Task::none || taskId == 0) return;
  CommonMessageAdder::sendClient(taskId);
  auto* task = allTemplates::taskTemplateList->getTemplate(taskId);
  if (step.task != Task::reportAndReturn || !task || task->taskMissions.empty()) return;
  selfInfo().outCopyTrigger.push_back(
      {.type = TriggerEventType::walk, .actionType = TriggerEventType::walkToNpc, .params = {task->taskMissions[0].finishNpc}});
}

void leaveForNpc(int npcId) {
  models::tutorialInfo->isClickGuideShown = false;  // otherwise the dialog of an NPC close by would not open
  if (npcId == 0) return;
  bus().dispatch(trigger_walkToNpc, npcId);
  closeMainMenu();
}

void performWithArgument(int action, int argument) {
  switch (action) {
    case closeAndAccept: CommonMessageAdder::sendAcceptTask(argument); return closeMainMenu();
    case selectTab: return globalManager.uiPanelContainer->setIndex(argument);
    case selectCopyPage: return bus().dispatch(newly_copyTab, argument);
    case openSevenDays: return bus().dispatch(scene_showSevenDayPanel);
    case selectForgePage: return bus().dispatch(newly_furnaceTab, argument);
    case selectGemPlace: return bus().dispatch(newly_baoshiClick, argument);
    case selectForgeCell: return bus().dispatch(newly_furnaceClick, std::min(argument, GlobalData::EQUIPMENT_CAPCITY) + 1);
  }
}

}  // namespace

void GuideAction::perform(const NewlyGuildTemplateInfo& step) {
  int action = step.callbackType;
  if (auto* window = std::ranges::find(WINDOW_STEPS, action, &WindowStep::action); window != std::end(WINDOW_STEPS))
    return openPage(window->tab);
  if (auto* screen = std::ranges::find(SCREEN_STEPS, action, &ScreenStep::action); screen != std::end(SCREEN_STEPS))
    return askScreen(*screen, step.argument);
  if (action == unfoldMenu) return bus().dispatch(scene_showMainMenuBtn, true);

  if (action == closeAndWalk || action == closeAndAccept) globalManager.uiPanelContainer->close();
  if (action == closeGiftsAndWalk) bus().dispatch(scene_hideSevenDayPanel);
  if (action == closeAndWalk || action == closeGiftsAndWalk) leaveForNpc(step.argument);
  else if (step.argument != 0) performWithArgument(action, step.argument);
}

// Icons of the HUD keep their distance from the edges of a larger window. All other targets keep their distance from the window's middle.
Rect GuideAction::targetOf(const NewlyGuildTemplateInfo& step, Size window) {
  Point share{0.5f, 0.5f};
  switch (step.callbackType) {
    case 201:
    case 203:
    case 204:
    case 207:
    case unfoldMenu:
    case 703:
    case 707:
    case 710: share = {1, 1}; break;
    case 205:
    case 208:
    case 209:
    case openSevenDays: share = {1, 0}; break;
    case 708: share = {1, 0.5f}; break;
  }
  return {static_cast<float>(step.x) + share.x * (window.w - GlobalData::UI_WIDTH),
          static_cast<float>(step.y) + share.y * (window.h - GlobalData::UI_HEIGHT), static_cast<float>(step.w),
          static_cast<float>(step.h)};
}
