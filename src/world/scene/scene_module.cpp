#include "world/scene/scene_module.h"

#include "core/events/global.h"
#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/sounds.h"
#include "core/split.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/world/gate_template.h"
#include "data/static/world/map_template.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "protocol/copies.h"
#include "protocol/fight.h"
#include "protocol/league.h"
#include "protocol/system.h"
#include "protocol/world.h"
#include "ui/kit/figures/source_cache_manager.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/loading_view.h"
#include "world/objects/scene_info.h"

namespace {
// USUAL: frames in which the visible ground normally loads. MOST: frames after which play starts even if the ground is incomplete.
constexpr int USUAL = 30, MOST = 180;
// Frames until the loading screen appears. It then stays for at least as many frames, so that it does not flash.
constexpr int A_MOMENT = 15;
constexpr int PATIENCE = 60 * 20;  // frames without an answer from the server before the client closes the connection
// Frames without an answer at a gate, after which the player can continue on the old map, because the server may have refused the gate.
constexpr int AT_GATE = 60 * 3;

bool admits(int gateId) {  // checks the level required by the map behind the gate
  auto* gate = allTemplates::gateTemplateList->getTemplate(gateId);
  auto* map = gate ? allTemplates::mapTemplateList->getTemplate(gate->nextMapId) : nullptr;
  if (!map) return false;
  int level = selfInfo().level;
  if (level >= map->minLevel && level <= map->maxLevel) return true;
  notice().tip(level < map->minLevel ? texts("SceneController.text1", map->minLevel) : texts("scene.mapTooEasy"));
  return false;
}
}  // namespace

SceneModule::SceneModule() {
  globalManager.sceneModule = this;
  sceneInfo().sceneMapList.addEventListener(GlobalEventType::sceneInfo_mapData, &SceneModule::mapDataComplete, this);
  sceneInfo().sceneMapList.addEventListener(GlobalEventType::scene_mapMissing, &SceneModule::mapMissing, this);
  sceneInfo().scenePlayerList.addEventListener(GlobalEventType::sceneInfo_selfInfo, &SceneModule::selfComplete, this);
  bus().addEventListener(GlobalEventType::global_clearAllData, &SceneModule::clearAllDataHandler, this);
  ticks().addTick(&SceneModule::tick, this);
}

SceneModule::~SceneModule() { globalManager.sceneModule = nullptr; }

void SceneModule::enterWorld() {
  layers().hideLoginPanel();
  missing_ = 0;
  leaveMap();
  CommonMessageAdder::sendUpdateInfo();
  CommonMessageAdder::sendCopySweepInfo();
  CommonMessageAdder::getLeagueInfo();
  bus().dispatch(GlobalEventType::scene_worldEntered);
  gotoMap(-1);
}

void SceneModule::gotoMap(int gateId) {
  if (asked_ || (gateId != -1 && !admits(gateId))) return;
  walkTester.halt();  // reports the stop, which is not possible any more once asked_ is set
  asked_ = true;
  layers().showSourceLoadPanel();
  waiting_ = 1;
  SceneMessageSender::sendMapEnter(gateId);
}

void SceneModule::enterMap(int mapId) {
  asked_ = false;
  auto* map = allTemplates::mapTemplateList->getMap(mapId);
  if (!map) return mapMissing();
  globalData.preMapId = globalData.currentMapId;
  globalData.preMapPath = globalData.currentMapPath;
  globalData.currentMapId = mapId;
  globalData.currentMapPath = map->mapPath;
  layers().changeScene();
  if (globalData.preMapPath != globalData.currentMapPath) layers().showSourceLoadPanel();
  layers().addSourceProgress(10);
  leaveMap();
  waiting_ = 1;
  globalManager.sourceCacheManager->changeScene();
  mapController.clear();
  sceneInfo().sceneMapList.loadData(map->mapPath);
}

// Removes the data of all objects on the map, then their views. NPCs and gates keep both when the same map is entered again.
void SceneModule::leaveMap() {
  asked_ = hasMapData_ = hasSelf_ = false;
  waiting_ = 0;
  sceneInfo().clear();
  figures.clear();
}

void SceneModule::mapDataComplete(int path) {
  if (path != globalData.currentMapPath || hasMapData_) return;
  hasMapData_ = true;
  waiting_ = 1;
  auto& map = *sceneInfo().sceneMapList.current();
  mapController.setMapSize(static_cast<float>(map.width), static_cast<float>(map.height));
  mapController.setFocus();
  SceneMessageSender::sendRoundInfo();
  auto* row = allTemplates::mapTemplateList->getTemplate(globalData.currentMapId);
  sounds::playMapMusic(row ? toNumber(row->music).value_or(0) : 0);
}

void SceneModule::selfComplete() {
  hasSelf_ = true;
  selfOnMap()->addEventListener(GlobalEventType::sceneinfo_move, &MapController::setFocus, &mapController);
  mapController.setFocus();
}

void SceneModule::tick() {
  pictureFrames_ = LoadingView::isUp() ? pictureFrames_ + 1 : 0;
  if (waiting_ == 0) return;
  bool atGate = playing() && asked_;
  // At a gate, does not count the frames in which the connection is silent, because silence does not mean that the server has refused.
  if (!atGate || !serverSocket().silent() || waiting_ <= A_MOMENT) ++waiting_;
  bool late = waiting_ > A_MOMENT || (playing() && !mapController.complete());
  if (late && !LoadingView::isUp()) layers().showSourceLoadPanel();
  if (hasMapData_ && waiting_ <= USUAL) layers().addSourceProgress(80.0f / USUAL);
  if (atGate) {
    if (waiting_ > AT_GATE) stayHere();
    return;
  }
  if (!playing()) {
    if (waiting_ <= PATIENCE) return;
    auto missing = asked_ ? "an answer to MAP_ENTER" : hasSelf_ ? "the map" : "a MAP_USER_ADD with the own hero";
    waiting_ = 0;
    logLine(filled("20 seconds without %s: connection closed", missing));
    return serverSocket().close();  // the prompt for lost connections appears
  }
  if (!mapController.complete() && waiting_ <= MOST) return;
  if (pictureFrames_ > 0 && pictureFrames_ < A_MOMENT) return;
  waiting_ = 0;
  missing_ = 0;
  layers().hideSourceLoadPanel();
  walkTester.goOn();  // continues what the player began on the old map, before listeners of the event begin something else
  bus().dispatch(GlobalEventType::scene_mapReady);
}

// The old map is still loaded, so the player simply stays there.
void SceneModule::stayHere() {
  asked_ = false;
  waiting_ = 0;
  layers().hideSourceLoadPanel();
}

// The server has already removed the player from the old map, so the client asks for the city instead. A dead hero cannot travel, so the
// client first asks for a revival, which may lead to the missing map a second time. After the third failure it closes the connection, and
// the player gets the prompt for lost connections.
void SceneModule::mapMissing() {
  notice().tip(texts("scene.mapMissing"));
  if (++missing_ > 2) return serverSocket().close();
  leaveMap();
  layers().showSourceLoadPanel();
  waiting_ = 1;
  SceneMessageSender::sendRelive();
  SceneMessageSender::sendJumpMap(MapTemplateList::CITY_MAPID);
}

void SceneModule::clearAllDataHandler() {
  leaveMap();
  layers().hideSourceLoadPanel();  // the login screen follows
}
