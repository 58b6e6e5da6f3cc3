/*
 * Rearranges the HUD each time a map is ready, according to whether the player is in a dungeon, on
 * a boss map or on an ordinary map. mapInitComplete derives the place, takes its settings and
 * passes them to the skill panel, the follow panel and the buttons; at the end it sends events
 * that make other widgets show or hide their parts. The panel and the buttons are kept between
 * maps, so each helper handles both the presence and the absence of an earlier one.
 */
#include "hud/map_enter_controller.h"

#include <algorithm>
#include <utility>

#include "core/events/guide.h"
#include "core/events/hud.h"
#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/events/tutorial.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/modules.h"
#include "core/trigger_type.h"
#include "data/model/activities/activity_icon_list.h"
#include "data/model/copies/copy_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_rules.h"
#include "data/static/world/map_template.h"
#include "engine/app/app.h"
#include "hud/copies/copy_panels.h"
#include "hud/display.h"
#include "hud/exit_copy_btn.h"
#include "hud/show_hide_btn.h"
#include "protocol/copies.h"
#include "ui/kit/windows/container_manager.h"
#include "world/objects/scene_info.h"

namespace {
constexpr int TRIBULATION_OFFER_LEVEL = 51;  // for dungeons with the rule OpensTribulationAfterwards
constexpr int NOT_WELCOMED_YET = 2;
constexpr Point EXIT_OFFSET{-40, -202}, SHOW_HIDE_OFFSET{-40, -121};  // relative to the upper right corner

Node& layer() { return *layers().fixUIContainer; }
// The origin is the lower left corner, so negative offsets lead from the upper right corner into
// the window.
Point fromCorner(Point offset) { return Point{app().windowSize().w, app().windowSize().h} + offset; }

// The player's place as a CopyId, or as one of the constants in CopyPanels.
int currentPlace() {
  // The dungeon is checked first, so a dungeon's own id wins even if its map is also listed as a
  // boss map.
  if (isInCopy()) return globalData.currentCopyId;
  if (MapTemplateList::isWorldBossMap(globalData.currentMapId)) return CopyPanels::WORLD_BOSS;
  return MapTemplateList::isJingyinBossMap(globalData.currentMapId) ? CopyPanels::ELITE_BOSS : CopyPanels::MAP;
}
}  // namespace

MapEnterController::MapEnterController(Display& display) : display_(display) {
  bus().addEventListener(GlobalEventType::scene_mapReady, &MapEnterController::mapInitComplete, this);
  bus().addEventListener(GlobalEventType::scene_showCopyInfo, &MapEnterController::showCopyInfo, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &MapEnterController::onConnectionLost, this);
}

MapEnterController::~MapEnterController() = default;

void MapEnterController::mapInitComplete() {
  sceneInfo().scenePlayerList.updateTotalShowCount();
  if (!CopyRules::canRider(globalData.currentCopyId)) sceneInfo().scenePlayerList.doRider(false);
  // Comes before the page and panel steps below, because it may close the page that is open
  // outside dungeons.
  runLeaveCopyTriggers();
  sceneInfo().afkInfo.clearAfkPath();
  if (isInCopy()) sceneInfo().afkInfo.initAfkPath();
  display_.skillPanel->isShowHangup(CopyRules::canHangup(globalData.currentCopyId));
  int here = currentPlace();
  auto& settings = CopyPanels::settings(here);
  display_.skillPanel->setLayer(settings.skills);
  display_.showTasks(here == CopyPanels::MAP);
  showExitBtn(!inTown() || isInCopy());  // before the panel is created, because the panel may set the time on the button
  showFollowPanel(here, static_cast<float>(settings.panelOffset));
  if (settings.entryRequest) serverSocket().send(settings.entryRequest);
  if (settings.flags & CopySettings::AutoFight) bus().dispatch(GlobalEventType::trigger_hangUp, true);
  // Only on an ordinary map; the data of the last dungeon is still there on boss maps.
  if (here == CopyPanels::MAP) models::copyInfo->clearCopy();
  if (isInCopy()) onCopyEntered(here);
  else copyPanels().openPendingPage();
  // A dungeon with the rule PublicMap keeps the activity icons, like a map outside.
  models::activityIcons->setShowing(!isInCopy() || CopyRules::has(here, CopyRules::PublicMap));
  showHideBtn(settings.flags & CopySettings::CanHidePlayers);
  bus().dispatch(GlobalEventType::scene_showSkillBtn, !inTown());
  bus().dispatch(GlobalEventType::scene_showQuickIcon, isInCopy());
  bus().dispatch(GlobalEventType::scene_showRightBtn, !isInCopy());
}

void MapEnterController::runLeaveCopyTriggers() {
  auto& self = selfInfo();
  if (globalData.welcomeState == NOT_WELCOMED_YET && self.level == 1) modules().open(GlobalEventType::scene_showWelcome);
  // Stores the new place and tests the old one in one step. Going from dungeon 7 to the map gives
  // true and stores the map's id; going from 7 to 8 stores 8 and returns below, with the triggers
  // kept for later.
  bool wasInCopy = std::exchange(globalData.lastCopyId, globalData.currentCopyId) > 0;
  if (isInCopy()) return;
  auto actions = std::exchange(self.outCopyTrigger, {});  // removed in any case, otherwise they would run after a later dungeon
  if (!wasInCopy || actions.empty()) return;
  copyPanels().openPageOutside({});  // it would be in the way of the quest
  triggers().handlerList(actions);
}

void MapEnterController::showFollowPanel(int here, float offset) {
  // The old panel is told about leaving while it still exists, so this comes before
  // removeFollowPanel. Between two dungeons it is replaced without this call.
  if (followPanel_ && !isInCopy()) {
    bus().dispatch(GlobalEventType::tutorial_hidePointer);
    followPanel_->onCopyLeft();
  }
  removeFollowPanel();
  followPanel_ = copyPanels().open(here);
  // Some places have no panel; followPanel_ then stays empty, and the other methods check for
  // that.
  if (!followPanel_) return;
  // In a window 720 high, an offset of 30 gives 720 - 110 - 30 = 580.
  followPanel_->y(app().windowSize().h - 110 - offset);
  layer().add(*followPanel_);
}

void MapEnterController::onConnectionLost() {
  removeFollowPanel();
  copyPanels().openPageOutside({});
}

void MapEnterController::removeFollowPanel() {
  // The member is emptied before the panel is disposed of, so nothing reached from dispose() can
  // find the old panel in it.
  auto panel = std::exchange(followPanel_, nullptr);
  if (panel) panel->dispose();
}

void MapEnterController::onCopyEntered(int copyId) {
  if (CopyRules::needGetTimeAndMonsterInfo(copyId)) {
    CommonMessageAdder::sendCopyKingInfo(copyId, models::copyInfo->getCopyInfo(copyId).mission);
    SceneMessageSender::sendCopyTimeInfo();
    SceneMessageSender::sendCopyMonsterInfo();
  }
  auto& self = selfInfo();
  // Players below level 51 get no offer, whatever the dungeon's rule.
  if (!CopyRules::has(copyId, CopyRules::OpensTribulationAfterwards) || self.level < TRIBULATION_OFFER_LEVEL) return;
  TriggerInfo next{.type = TriggerEventType::popup, .actionType = TriggerEventType::tryCopyDujiePanel};
  if (!contains(self.outCopyTrigger, next)) self.outCopyTrigger.push_back(next);  // the panel opens only once, even after several floors
}

void MapEnterController::showCopyInfo(bool shown) {
  // The main menu sends this event when its row opens or closes. Outside dungeons the panel stays
  // where it is.
  if (!followPanel_ || !isInCopy()) return;
  // Only detached, so the same panel returns with its state when the row closes.
  if (!shown) followPanel_->detach();
  else if (!followPanel_->parent()) layer().add(*followPanel_);
}

void MapEnterController::showExitBtn(bool shown) {
  if (!shown) {
    auto button = std::exchange(exitBtn_, nullptr);
    if (button) button->dispose();
    return;
  }
  // An existing button is used again when one dungeon or field map follows another.
  if (!exitBtn_) {
    exitBtn_ = make<ExitCopyBtn>();
    exitBtn_->position(fromCorner(EXIT_OFFSET));
    layer().add(*exitBtn_, 2);
  }
  // Clears the time left from the previous place; a panel opened afterwards may set a new one.
  exitBtn_->setTime(0);
}

void MapEnterController::showHideBtn(bool shown) {
  // After this check, hiding implies that a button exists, so it can be disposed of without
  // another test.
  if (shown == static_cast<bool>(showHideBtn_)) return;
  if (!shown) {
    auto button = std::exchange(showHideBtn_, nullptr);
    return button->dispose();
  }
  showHideBtn_ = make<ShowHideBtn>();
  showHideBtn_->position(fromCorner(SHOW_HIDE_OFFSET));
  layer().add(*showHideBtn_, 2);
}

void MapEnterController::setCopyTime(double seconds) {
  // A time that arrives while there is no button is dropped and is not applied to a later one.
  if (exitBtn_) exitBtn_->setTime(seconds);
}
