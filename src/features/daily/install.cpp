/*
 * Connects the daily activities to the game. One window opens by its module type and the other by
 * a global event, three kinds of server message go straight into models::activityInfo, and a
 * reminder for achievements is registered that listens to the same model.
 */
#include "features/daily/install.h"

#include "core/events/daily.h"
#include "core/events/modules.h"
#include "core/events/tasks.h"
#include "core/game.h"
#include "data/model/activities/activity_info.h"
#include "data/model/red_dots.h"
#include "features/daily/achievement_rules.h"
#include "features/daily/activity_panel.h"
#include "features/daily/get_task_award_view.h"
#include "guide/red_dots/player_info_tester.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

void installDaily(Game& game) {
  game.install<PanelSlot<ActivityPanel>>(ModuleType::activity, inTab(PanelTab::activity));
  // GetTaskAwardView can't be built without a TaskGift::Gift, so the event has to carry one.
  game.install<PanelSlot<GetTaskAwardView>>(GlobalEventType::scene_showTaskAwardView);
  auto& server = serverSocket();
  server.on(MessageType::BRISK_INFO, [](auto& message) { models::activityInfo->initInfo(message); });
  server.on(MessageType::BRISK_AWARD_INFO, [](auto& message) { models::activityInfo->initAward(message); });
  server.on(MessageType::ACHIEVEMENT_INFO, [](auto& message) { models::activityInfo->achievementInfo(message); });
  // The reminder is tied to the model's event, not to the server message, so achievementInfo has
  // stored its data first.
  playerInfoTester()
      .add({.type = PopType::achievement, .reminder = Reminder::achievement, .count = hasClaimableAchievement})
      .on(*models::activityInfo, GlobalEventType::activity_achievement_info)
      .at(Moment::bag);
}
