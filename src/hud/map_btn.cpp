/*
 * Polls the map id and the server clock on every tick, but sets a label only when its value has
 * changed.
 */
#include "hud/map_btn.h"

#include "core/events/hud.h"
#include "core/global_data.h"
#include "core/modules.h"
#include "core/ticks.h"
#include "data/model/server_clock.h"
#include "data/static/world/map_template.h"

MapBtn::MapBtn() : View("mapBtn") {
  onTap("mapBtn", [] { modules().open(GlobalEventType::scene_showMapPanel, WORLD_MAP_PAGE); });
  tick();
  ticks().addTick(&MapBtn::tick, this);
}

void MapBtn::tick() {
  if (currentMapId_ != globalData.currentMapId) {
    currentMapId_ = globalData.currentMapId;
    auto* map = allTemplates::mapTemplateList->getTemplate(currentMapId_);
    set("nameLabel", map ? map->name : "");
  }
  // Whole minutes since the clock's zero, so the time's text is fetched once a minute, not every
  // frame.
  int64_t minute = serverMs() / 60000;
  if (minute == shownMinute_) return;
  shownMinute_ = minute;
  set("timeLabel", models::systemDateInfo->getSystemTimeString());
}
