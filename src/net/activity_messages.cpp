#include "net/activity_messages.h"

#include "core/global_manager.h"
#include "data/model/activities/activity_icon_list.h"
#include "data/model/activities/activity_info.h"
#include "data/model/copies/copy_info.h"
#include "data/model/people/bang_zhan_info.h"
#include "data/model/server_clock.h"
#include "engine/app/app.h"
#include "ui/tips/tips_manager.h"

static void announceEvent(const WarTime& event) {
  auto& clock = *models::systemDateInfo;
  if (!clock.isSet()) return app().schedule(clock, [&clock, event] { return clock.isSet() ? announceEvent(event), false : true; });
  auto icon = models::activityIcons->getTemplate(event.iconId);
  if (!icon) return;
  int64_t day = serverMidnight();  // most events send their times in seconds since midnight
  if (icon->id == ActivityIconList::LINGSHI_1 || icon->id == ActivityIconList::LINGSHI_2) {
    auto& realm = models::copyInfo->lingjingInfo;
    (icon->id == ActivityIconList::LINGSHI_1 ? realm.lJShuTime : realm.lJHuaTime) = event.end;
    day = 0;
  }
  icon->timeType = event.timeType;
  icon->timeBegin = day + event.begin;
  icon->timeEnd = day + event.end;
  models::activityIcons->add(icon);
}

static void showSceneWord(SceneWordShow& word) {
  auto& tip = globalManager.tipsManager->sceneWordTip;
  if (word.kind == SceneWordShow::description) tip.show(std::to_string(word.id));
  else if (word.kind == SceneWordShow::buff && (word.variant == 0 || word.variant == 1))
    tip.show((word.variant ? "buffA" : "buff") + std::to_string(word.id));
}

void hearActivityMessages() {
  auto& server = serverSocket();
  server.on<BriskInfo>(MessageType::BRISK_INFO, [](auto& message) { models::activityInfo->initInfo(message); });
  server.on<BriskAwardInfo>(MessageType::BRISK_AWARD_INFO, [](auto& message) { models::activityInfo->initAward(message); });
  server.on<AchievementInfo>(MessageType::ACHIEVEMENT_INFO, [](auto& message) { models::activityInfo->achievementInfo(message); });
  server.on<DoubleWelfare>(MessageType::DOUBLEWELFARE, [](auto& message) { models::activityInfo->showDoubleWelfare(message); });
  server.on<SceneWordShow>(MessageType::SCENE_WORD_SHOW, showSceneWord);
  server.on<ApplicantNum>(MessageType::CLUB_WAR_APPLICANT_NUM, [](auto& guilds) { models::bangZhanInfo->setApplicantNum(guilds.count); });
  server.on<WarTime>(MessageType::WAR_TIME, announceEvent);
  server.on<BroadcastQuitMap>(MessageType::BROADCAST_QUIT_MAP, [](auto& event) { models::activityIcons->remove(event.iconId); });
}
