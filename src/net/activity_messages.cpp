/*
 * Routes the server's messages about events and activities to models, the event bus and the
 * on-screen tip. The lambdas pass their data straight on, while an event icon needs the server's
 * clock and may have to wait for it.
 */
#include "core/events/global.h"
#include "core/global_manager.h"
#include "data/model/activities/activity_icon_list.h"
#include "data/model/activities/activity_info.h"
#include "data/model/copies/copy_info.h"
#include "data/model/rank/cross_recharge_rank_info.h"
#include "data/model/server_clock.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "engine/app/app.h"
#include "net/messages.h"
#include "protocol/system.h"
#include "ui/tips/tips_manager.h"

static void showEventIcon(const WarTime& event) {
  auto& clock = *models::systemDateInfo;
  if (!clock.isSet()) {
    // The callback holds its own copy of the event, because it outlives this message. It returns
    // true while the clock is unset, and false once the event has been handled.
    app().runEveryFrame(clock, [&clock, event] {
      if (!clock.isSet()) return true;
      showEventIcon(event);
      return false;
    });
    return;
  }
  auto icon = models::activityIcons->getTemplate(event.iconId);
  if (!icon) return;
  // An event's times count from the server's midnight, so a begin of 36000 means midnight + 36000.
  // The LINGSHI icons bring complete times instead, so their base is reset to zero below.
  ServerTime countedFrom = serverMidnight();
  if (icon->id == ActivityIconList::LINGSHI_1 || icon->id == ActivityIconList::LINGSHI_2) {
    auto& realm = models::copyInfo->lingjingInfo;
    (icon->id == ActivityIconList::LINGSHI_1 ? realm.lJShuTime : realm.lJHuaTime) = ServerTime{event.end};
    countedFrom = {};
  }
  icon->timeType = event.timeType;
  icon->timeBegin = countedFrom + event.begin;
  icon->timeEnd = countedFrom + event.end;
  models::activityIcons->add(icon);
}

static void showSceneWord(SceneWordShow& word) {
  auto& tip = globalManager.tipsManager->sceneWordTip;
  // Text 12 is shown as "12" for a description, "buff12" for a buff of variant 0 and "buffA12" for
  // variant 1. Anything else is ignored.
  if (word.kind == SceneWordShow::description) tip.show(std::to_string(word.textId));
  else if (word.kind == SceneWordShow::buff && (word.variant == 0 || word.variant == 1))
    tip.show((word.variant ? "buffA" : "buff") + std::to_string(word.textId));
}

void registerActivityMessages() {
  auto& server = serverSocket();
  server.on(MessageType::DOUBLEWELFARE, [](auto& message) { models::activityInfo->showDoubleWelfare(message); });
  server.on(MessageType::SCENE_WORD_SHOW, showSceneWord);
  server.on(MessageType::CONSUMENGIFTSHOW, [](auto& events) { models::consumenGiftInfo->updateShow(events); });
  server.on(MessageType::CROSS_RECHARGE_RANK_INFO, [](auto& reply) { models::crossRechargeRankInfo->updateInfo(reply); });
  server.on(MessageType::PAY_PRE, [](auto& offer) { bus().dispatch(GlobalEventType::global_paypreUpdate, offer.offered); });
  server.on(MessageType::WAR_TIME, showEventIcon);
  server.on(MessageType::BROADCAST_QUIT_MAP, [](auto& event) { models::activityIcons->remove(event.iconId); });
}
