#include "hud/map_enter_controller.h"

#include <utility>

#include "core/events/guide.h"
#include "core/events/hud.h"
#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "data/model/copy_info.h"
#include "data/model/self_player_info.h"
#include "data/static/copy_rules.h"
#include "data/static/map_template.h"
#include "engine/app.h"
#include "hud/copy_panels.h"
#include "hud/display.h"
#include "hud/exit_copy_btn.h"
#include "hud/show_hide_btn.h"
#include "protocol/copies.h"
#include "ui/kit/container_manager.h"
#include "world/objects/scene_info.h"

namespace {
constexpr int FIRST_LOGIN = 2;                              // the welcome state of a role that nobody has greeted
constexpr Point EXIT{-40, -202}, SHOW_HIDE{-40, -121};      // from the upper right corner

bool inCopy() { return globalData.currentCopyId > 0; }
bool inTown() { return globalData.currentMapId == MapTemplateList::CITY_MAPID; }
Node& layer() { return *globalManager.containerManager->fixUIContainer; }
Point fromCorner(Point way) { return Point{app().windowSize().w, app().windowSize().h} + way; }

// The place in the register for where the player is; -1: an ordinary map.
int place() {
  if (inCopy()) return globalData.currentCopyId;
  if (MapTemplateList::isWorldBossMap(globalData.currentMapId)) return CopyPanels::WORLD_BOSS;
  return MapTemplateList::isJingyinBossMap(globalData.currentMapId) ? CopyPanels::ELITE_BOSS : -1;
}
}

MapEnterController::MapEnterController(Display& display) : display_(display) {
  bus().addEventListener(GlobalEventType::scene_mapReady, &MapEnterController::mapInitComplete, this);
  bus().addEventListener(GlobalEventType::scene_showCopyInfo, &MapEnterController::showCopyInfo, this);
}

MapEnterController::~MapEnterController() = default;

void MapEnterController::mapInitComplete() {
  globalData.sceneInfo->scenePlayerList.updateTotalShowCount();
  runWhatWaited();
  globalData.sceneInfo->afkInfo.clearAfkPath();
  if (inCopy()) globalData.sceneInfo->afkInfo.initAfkPath();
  display_.skillPanel->isShowHangup(CopyRules::canHangup(globalData.currentCopyId));
  bool canHide = showFollowPanel();
  showExitBtn(!inTown() || inCopy());
  showHideBtn(canHide);
  bus().dispatch(GlobalEventType::scene_showSkillBtn, !inTown());
  bus().dispatch(GlobalEventType::scene_showQuickIcon, inCopy());
  bus().dispatch(GlobalEventType::scene_showRightBtn, !inCopy());
}

void MapEnterController::runWhatWaited() {
  auto& self = *globalData.selfPlayerInfo;
  if (globalData.welcomeState == FIRST_LOGIN && self.level == 1) bus().dispatch(GlobalEventType::scene_showWelcome);
  if (auto waiting = std::exchange(self.changeSceneTrigger, {}); !waiting.empty()) triggers().handlerList(waiting);
  auto fly = std::exchange(self.flyCallback, {});
  if (fly.callback && (fly.mapId == 0 || fly.mapId == globalData.currentMapId)) fly.callback();
  bool left = globalData.lastCopyId > 0 && !inCopy();
  globalData.lastCopyId = globalData.currentCopyId;
  if (!left) return;
  if (auto waiting = std::exchange(self.outCopyTrigger, {}); !waiting.empty()) triggers().handlerList(waiting);
}

bool MapEnterController::showFollowPanel() {
  if (followPanel_) std::exchange(followPanel_, nullptr)->dispose();
  auto* entry = copyPanels().find(place());
  display_.skillPanel->setLayer(entry ? entry->use.skills : SceneSkillPanel::Skills);
  display_.showTasks(place() == -1);
  if (entry) {
    followPanel_ = entry->make();
    followPanel_->y(app().windowSize().h - 110 - entry->use.offset);
    layer().add(*followPanel_);
    if (entry->use.onEnter) entry->use.onEnter();
    if (entry->use.autoFight) bus().dispatch(GlobalEventType::trigger_hangUp, true);
  }
  if (place() == -1) globalData.copyInfo->clearCopy();
  if (inCopy() && CopyRules::needGetTimeAndMonsterInfo(globalData.currentCopyId)) {
    CommonMessageAdder::sendCopyKingInfo(globalData.currentCopyId, globalData.copyInfo->getCopyInfo(globalData.currentCopyId).mission);
    SceneMessageSender::sendCopyTimeInfo();
    SceneMessageSender::sendCopyMonsterInfo();
  }
  return !inCopy() || (entry && entry->use.showHide);
}

void MapEnterController::showCopyInfo(bool shown) {
  if (!followPanel_ || !inCopy()) return;
  if (!shown) followPanel_->detach();
  else if (!followPanel_->parent()) layer().add(*followPanel_);
}

void MapEnterController::showExitBtn(bool shown) {
  if (exitBtn_ && !shown) std::exchange(exitBtn_, nullptr)->dispose();
  if (!shown) return;
  if (!exitBtn_) {
    exitBtn_ = make<ExitCopyBtn>();
    exitBtn_->position(fromCorner(EXIT));
    layer().add(*exitBtn_, 2);
  }
  exitBtn_->setTime(0);
}

void MapEnterController::showHideBtn(bool shown) {
  if (shown == static_cast<bool>(showHideBtn_)) return;
  if (!shown) return std::exchange(showHideBtn_, nullptr)->dispose();
  showHideBtn_ = make<ShowHideBtn>();
  showHideBtn_->position(fromCorner(SHOW_HIDE));
  layer().add(*showHideBtn_, 2);
}

void MapEnterController::setCopyTime(double seconds) {
  if (exitBtn_) exitBtn_->setTime(seconds);
}
