#include "hud/scene_map_panel.h"

#include <cstdlib>

#include "core/events/copy.h"
#include "core/events/hud.h"
#include "core/global_data.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/copies/sky_dream_land_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/world/map_template.h"
#include "world/actions/fly_tester.h"

SceneMapPanel::SceneMapPanel() : PopUp("worldMap") {
  constexpr int MAPS[] = {MapTemplateList::CITY_MAPID, 2002, 2003, 2004, 2005, 2006, 2007, 2008, 0};  // 0 = place that is not open yet
  CommonMessageAdder::sendSkyDreamLand();
  set("titleLabel_Copy0", texts("SceneWorldMapView.text1"));
  set("Label_719214", texts("SceneWorldMapView.text2"));
  show("selfIcon", false);
  for (int place = 1; int mapId : MAPS) addPlace(place++, mapId);
  updateTime();

  onTap("nearBtn", [this] {
    dispose();
    modules().open(GlobalEventType::scene_showNearPlayerPanel);
  });
  onTap("skyDreamland", [] { modules().open(GlobalEventType::copy_showRealms); });
  models::skyDreamLandInfo->addEventListener(GlobalEventType::update_skyDreamLandInfo, &SceneMapPanel::updateTime, this);
  if (SkyDreamLandInfo::isOpen()) ticks().addTick(&SceneMapPanel::bob, this);
  closeWithScene();
}

void SceneMapPanel::updateTime() { set("timeLabel", models::skyDreamLandInfo->leftTime / 60, texts("SkyDreamLandFollowPanel.text6")); }

// The button of the sky realms floats up and down while these realms are open.
void SceneMapPanel::bob() {
  constexpr int LOWEST = 83, RISE = 21, FRAMES_A_POINT = 5;
  int way = ++age_ / FRAMES_A_POINT % (2 * RISE);
  at<Widget>("skyDreamland").y(static_cast<float>(LOWEST + RISE - std::abs(RISE - way)));
}

void SceneMapPanel::addPlace(int place, int mapId) {
  std::string number = std::to_string(place), button = "btn" + number;
  auto* map = allTemplates::mapTemplateList->getTemplate(mapId);
  set("nameLabel" + number, map ? map->name : texts("SceneWorldMapView.text3"));
  set("levelLabel" + number, map ? texts("SceneWorldMapView.text5", map->minLevel) : "");
  at<Widget>(button).opacity(map ? 255 : 120);
  onTap(button, [this, mapId] { travel(mapId); });
  if (!map || mapId != globalData.currentMapId) return;
  show("selfIcon", true);
  at<Widget>("selfIcon").position(at<Widget>(button).position() + Point{0, 44});
}

void SceneMapPanel::travel(int mapId) {
  auto* map = allTemplates::mapTemplateList->getTemplate(mapId);
  if (!map) return notice().tip(texts("SceneWorldMapView.text3"));
  if (mapId == globalData.currentMapId) return;
  // Checks the level here, because the server would refuse only after doJumpMap() has ended the fight.
  if (selfInfo().level < map->minLevel) return notice().tip(texts("SceneController.text1", map->minLevel));
  if (FlyTester::canJumpMap()) FlyTester::doJumpMap(mapId);
}
