/*
 * Lays out a button for each map, marks the one where the hero is and starts the journey after a
 * tap. Names and levels come from the map templates; an id without a template stands for a place
 * that is not open. The time of the sky realms is requested on opening and refreshed by an event,
 * while a frame tick moves their button.
 */
#include "hud/scene_map_panel.h"

#include <cstdlib>

#include "core/events/hud.h"
#include "core/events/realms.h"
#include "core/global_data.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "data/model/copies/sky_dream_land_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/world/map_template.h"
#include "world/actions/fly_tester.h"

SceneMapPanel::SceneMapPanel() : PopUp("worldMap") {
  // The position in this array decides which button and labels a map gets.
  constexpr int MAPS[] = {MapTemplateList::CITY_MAPID, 2002, 2003, 2004, 2005, 2006, 2007, 2008, 0};  // 0 = place that is not open yet
  CommonMessageAdder::sendSkyDreamLand();
  set("titleLabel_Copy0", texts("SceneWorldMapView.text1"));
  set("Label_719214", texts("SceneWorldMapView.text2"));
  // Has to come before the loop, which shows the icon again if the current map is among the
  // buttons. Elsewhere it stays hidden.
  show("selfIcon", false);
  for (auto [number, mapId] : numbered(MAPS)) showMapButton(number, mapId);
  updateTime();

  onTap("nearBtn", [this] {
    dispose();
    modules().open(GlobalEventType::scene_showNearPlayerPanel);
  });
  onTap("skyDreamland", [] { modules().open(GlobalEventType::copy_showRealms); });
  models::skyDreamLandInfo->addEventListener(GlobalEventType::update_skyDreamLandInfo, &SceneMapPanel::updateTime, this);
  // Checked once, when the panel opens.
  if (SkyDreamLandInfo::isOpen()) ticks().addTick(&SceneMapPanel::moveRealmsButton, this);
  closeOnMapChange();
}

void SceneMapPanel::updateTime() { set("timeLabel", models::skyDreamLandInfo->leftTime / 60, texts(Word::minutes)); }

// The button of the sky realms floats up and down while these realms are open.
void SceneMapPanel::moveRealmsButton() {
  constexpr int MIN_Y = 83, HEIGHT = 21, FRAMES_PER_POINT = 5;
  ++frameCount_;
  // The step runs from 0 to 41 and starts over after 210 frames. Step 0 gives y = 83, step 21
  // gives 104 and step 41 gives 84, so the movement turns at both ends without a jump.
  int step = frameCount_ / FRAMES_PER_POINT % (2 * HEIGHT);
  at<Widget>("skyDreamland").y(static_cast<float>(MIN_Y + HEIGHT - std::abs(HEIGHT - step)));
}

void SceneMapPanel::showMapButton(int buttonNumber, int mapId) {
  constexpr Size TOUCH_SIZE{70, 132};  // reaches down to the name and the level, because players also tap these
  std::string number = std::to_string(buttonNumber);
  std::string button = "btn" + number;
  auto* map = allTemplates::mapTemplateList->getTemplate(mapId);
  set("nameLabel" + number, map ? map->name : texts("SceneWorldMapView.text3"));
  set("levelLabel" + number, map ? texts("SceneWorldMapView.text5", map->minLevel) : "");
  // A place that is not open is only faded. It still takes taps, and travelTo() answers them with
  // a tip.
  at<Widget>(button).opacity(map ? 255 : 120);
  onTap(button, [this, mapId] { travelTo(mapId); });
  at<Widget>(button).minTouchSize(TOUCH_SIZE.w, TOUCH_SIZE.h);
  if (!map || mapId != globalData.currentMapId) return;
  show("selfIcon", true);
  at<Widget>("selfIcon").position(at<Widget>(button).position() + Point{0, 44});
}

void SceneMapPanel::travelTo(int mapId) {
  auto* map = allTemplates::mapTemplateList->getTemplate(mapId);
  if (!map) return notice().showTip(texts("SceneWorldMapView.text3"));
  // A tap on the current map does nothing and leaves the panel open.
  if (mapId == globalData.currentMapId) return;
  // Checks the level here, because the server would refuse only after doJumpMap() has ended the fight.
  if (selfInfo().level < map->minLevel) return notice().showTip(texts(Word::mapNeedsLevel, map->minLevel));
  if (FlyTester::canJumpMap()) FlyTester::doJumpMap(mapId);
}
