/*
 * Shows the player's stay in a realm and keeps it current. infoUpdate() reads the stay from the
 * model and runs both when its event arrives and on a timer, because the clock and the time left
 * change without any message.
 */
#include "features/realms/sky_dream_land_follow_panel.h"

#include "core/events/realms.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/copies/copy_info.h"
#include "data/model/server_clock.h"
#include "data/model/system_date_info.h"
#include "data/static/copies/sky_dream_land_template.h"
#include "features/realms/realm_words.h"

SkyDreamLandFollowPanel::SkyDreamLandFollowPanel() : CopyFollowPanel("skyDreamLandFollowPanel") {
  // One second at 60 frames per second.
  constexpr int UPDATE_INTERVAL_FRAMES = 60;
  set("content1", texts("SkyDreamLandFollowPanel.text9"));
  set("content2", texts(Word::timeLeft));
  copy().addEventListener(GlobalEventType::update_copySkyDreamLandInfo, &SkyDreamLandFollowPanel::infoUpdate, this);
  runEvery(UPDATE_INTERVAL_FRAMES, [this] { infoUpdate(); });
}

void SkyDreamLandFollowPanel::infoUpdate() {
  auto& stay = models::copyInfo->copySkyDreamLandInfo;
  auto* realm = allTemplates::skyDreamLandTemplateList->getTemplate(stay.mapId);
  // Until the stay names a known realm, the labels keep what they have.
  if (!realm) return;
  // Stops at 0 when the end has passed. The minutes are cut, not rounded: 119 seconds are shown as
  // 1, and 59 as 0.
  int64_t secondsLeft = std::max<int64_t>(0, secondsUntil(stay.remianTime));
  set("copyName", realmName(realm->hard, stay.flag));
  set("timeLabel", models::systemDateInfo->getSystemTimeString());
  set("remainTimeLabel", secondsLeft / 60, texts(Word::minutes));
}
