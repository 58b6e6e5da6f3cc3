#include "world/scene/scene_module.h"

#include "core/events/global.h"
#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/sounds.h"
#include "core/split.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/world/gate_template.h"
#include "data/static/world/map_template.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "protocol/copies.h"
#include "protocol/fight.h"
#include "protocol/guild.h"
#include "protocol/system.h"
#include "protocol/world.h"
#include "ui/kit/figures/source_cache_manager.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/loading_view.h"
#include "world/objects/scene_info.h"

namespace {
constexpr int USUAL_LOAD_FRAMES = 30;  // in which the visible ground normally loads
constexpr int MAX_LOAD_FRAMES = 180;   // then play starts even if the ground is incomplete
// Until the loading screen appears. It then stays for at least as many frames, so that it does not flash.
constexpr int LOADING_SCREEN_FRAMES = 15;
constexpr int ANSWER_TIMEOUT_FRAMES = 60 * 20;  // then the client closes the connection
// Then the player can continue on the old map, because the server may have refused the gate.
constexpr int GATE_TIMEOUT_FRAMES = 60 * 3;
constexpr int MAX_MISSING_MAPS = 2;

// Tells the player if the map behind the gate requires another level.
bool checkGateLevel(int gateId) {
  auto* gate = allTemplates::gateTemplateList->getTemplate(gateId);
  auto* map = gate ? allTemplates::mapTemplateList->getTemplate(gate->nextMapId) : nullptr;
  if (!map) return false;
  int level = selfInfo().level;
  if (level >= map->minLevel && level <= map->maxLevel) return true;
  notice().showTip(level < map->minLevel ? texts(Word::mapNeedsLevel, map->minLevel) : texts("scene.mapTooEasy"));
  return false;
}
}  // namespace

SceneModule::SceneModule() {
  globalManager.sceneModule = this;
  sceneInfo().sceneMapList.addEventListener(GlobalEventType::sceneInfo_mapData, &SceneModule::mapDataComplete, this);
  sceneInfo().sceneMapList.addEventListener(GlobalEventType::scene_mapMissing, &SceneModule::onMapMissing, this);
  sceneInfo().scenePlayerList.addEventListener(GlobalEventType::sceneInfo_selfInfo, &SceneModule::onSelfAdded, this);
  bus().addEventListener(GlobalEventType::global_clearAllData, &SceneModule::clearAllDataHandler, this);
  ticks().addTick(&SceneModule::tick, this);
}

SceneModule::~SceneModule() { globalManager.sceneModule = nullptr; }

void SceneModule::enterWorld() {
  layers().hideLoginPanel();
  missingMapCount_ = 0;
  leaveMap();
  CommonMessageAdder::sendUpdateInfo();
  CommonMessageAdder::sendCopySweepInfo();
  CommonMessageAdder::getLeagueInfo();
  bus().dispatch(GlobalEventType::scene_worldEntered);
  gotoMap(-1);
}

void SceneModule::begin(Step step) {
  step_ = step;
  framesWaited_ = 0;
}

bool SceneModule::isOnMap() const { return step_ >= Step::Entering && selfOnMap(); }

void SceneModule::gotoMap(int gateId) {
  if (isWaitingForMap() || (gateId != -1 && !checkGateLevel(gateId))) return;
  walkTester.stopWalk();  // reports the stop, which is not possible any more while the module waits for a map
  begin(isOnMap() ? Step::AtGate : Step::Requested);
  layers().showSourceLoadPanel();
  SceneMessageSender::sendMapEnter(gateId);
}

void SceneModule::enterMap(int mapId) {
  auto* map = allTemplates::mapTemplateList->getMap(mapId);
  if (!map) return onMapMissing();
  globalData.preMapId = globalData.currentMapId;
  globalData.preMapPath = globalData.currentMapPath;
  globalData.currentMapId = mapId;
  globalData.currentMapPath = map->mapPath;
  layers().changeScene();
  if (globalData.preMapPath != globalData.currentMapPath) layers().showSourceLoadPanel();
  layers().addSourceProgress(10);
  leaveMap();
  begin(Step::Reading);
  globalManager.sourceCacheManager->changeScene();
  mapController.clear();
  sceneInfo().sceneMapList.loadData(map->mapPath);
}

// Removes the data of all objects on the map, then their views. NPCs and gates keep both when the same map is entered again.
void SceneModule::leaveMap() {
  begin(Step::NoMap);
  sceneInfo().clear();
  figures.clear();
}

void SceneModule::mapDataComplete(int path) {
  if (path != globalData.currentMapPath || step_ != Step::Reading) return;
  begin(Step::Entering);
  auto& map = *sceneInfo().sceneMapList.current();
  mapController.setMapSize(static_cast<float>(map.width), static_cast<float>(map.height));
  mapController.setFocus();
  SceneMessageSender::sendRoundInfo();
  auto* row = allTemplates::mapTemplateList->getTemplate(globalData.currentMapId);
  sounds::playMapMusic(row ? toNumber(row->music).value_or(0) : 0);
}

void SceneModule::onSelfAdded() {
  selfOnMap()->addEventListener(GlobalEventType::sceneinfo_move, &MapController::setFocus, &mapController);
  mapController.setFocus();
}

void SceneModule::tick() {
  loadingScreenFrames_ = LoadingView::isShown() ? loadingScreenFrames_ + 1 : 0;
  if (step_ == Step::NoMap || step_ == Step::Playing) return;
  bool isAtGate = step_ == Step::AtGate;
  // At a gate, does not count the frames in which the connection is silent, because silence does not mean that the server has refused.
  if (!isAtGate || !serverSocket().isSilent() || framesWaited_ < LOADING_SCREEN_FRAMES) ++framesWaited_;
  bool needsLoadingScreen = framesWaited_ >= LOADING_SCREEN_FRAMES || (isOnMap() && !mapController.loadView());
  if (needsLoadingScreen && !LoadingView::isShown()) layers().showSourceLoadPanel();
  if (step_ >= Step::Entering && framesWaited_ < USUAL_LOAD_FRAMES) layers().addSourceProgress(80.0f / USUAL_LOAD_FRAMES);
  if (isAtGate) {
    if (framesWaited_ >= GATE_TIMEOUT_FRAMES) stayOnOldMap();
  } else if (!isOnMap()) {
    if (framesWaited_ >= ANSWER_TIMEOUT_FRAMES) giveUpWaiting();
  } else {
    bool isGroundReady = mapController.loadView() || framesWaited_ >= MAX_LOAD_FRAMES;
    bool wouldFlash = loadingScreenFrames_ > 0 && loadingScreenFrames_ < LOADING_SCREEN_FRAMES;
    if (isGroundReady && !wouldFlash) startPlay();
  }
}

// After this, the prompt for lost connections appears.
void SceneModule::giveUpWaiting() {
  const char* missing = "a MAP_USER_ADD with the own hero";
  if (selfOnMap()) missing = "the map";
  if (step_ == Step::Requested) missing = "an answer to MAP_ENTER";
  begin(Step::NoMap);
  logLine(formatText("20 seconds without %s: connection closed", missing));
  serverSocket().close();
}

void SceneModule::startPlay() {
  begin(Step::Playing);
  missingMapCount_ = 0;
  layers().hideSourceLoadPanel();
  walkTester.continueErrand();  // continues what the player began on the old map, before listeners of the event begin something else
  bus().dispatch(GlobalEventType::scene_mapReady);
}

// The old map is still loaded, so the player simply stays there.
void SceneModule::stayOnOldMap() {
  begin(Step::Playing);
  layers().hideSourceLoadPanel();
}

// The server has already removed the player from the old map, so the client asks for the city instead. A dead hero cannot travel, so the
// client first asks for a revival, which may lead to the missing map a second time. After the third failure it closes the connection, and
// the player gets the prompt for lost connections.
void SceneModule::onMapMissing() {
  notice().showTip(texts("scene.mapMissing"));
  ++missingMapCount_;
  if (missingMapCount_ > MAX_MISSING_MAPS) return serverSocket().close();
  leaveMap();
  layers().showSourceLoadPanel();
  begin(Step::Reading);  // of the city's map
  SceneMessageSender::sendRelive();
  SceneMessageSender::sendJumpMap(MapTemplateList::CITY_MAPID);
}

void SceneModule::clearAllDataHandler() {
  leaveMap();
  layers().hideSourceLoadPanel();  // the login screen follows
}
