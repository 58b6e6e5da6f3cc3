#include "hud/display.h"

#include "core/events/hud.h"
#include "core/events/player.h"
#include "core/events/scene.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/ticks.h"
#include "data/model/copies/copy_info.h"
#include "data/static/copies/copy_rules.h"
#include "engine/app/app.h"
#include "ui/kit/windows/container_manager.h"
#include "world/objects/scene_info.h"

namespace {
void place(Node& piece, Point at, int z = 0) {
  piece.position(at);
  layers().fixUIContainer->add(piece, z);
}
void attach(Node& piece, bool shown, int z = 0) {
  if (!shown) piece.detach();
  else if (!piece.parent()) layers().fixUIContainer->add(piece, z);
}
SelfScenePlayerInfo* self() { return selfOnMap().get(); }
}  // namespace

Display::Display() {
  globalManager.display = this;
  auto [width, height] = app().windowSize();
  place(*selfHeadView, {0, height - selfHeadView->size().h}, 2);
  place(*taskFollowView, {2, height - 115});
  place(*mainMenu, {});
  attach(*activityIconsView, true);
  place(*quickIconContainer, {width - 118, height - 208});
  place(*buffPanel, {102, height - 110});
  skillPanel->position(width - 228, 8);
  attach(*skillPanel, globalData.isShowSkillBtn, 2);

  auto& scene = sceneInfo();
  scene.addEventListener(GlobalEventType::scene_targetChange, &Display::changeTargetInfo, this);
  scene.addEventListener(GlobalEventType::scene_beforeClearData, &Display::leaveMap, this);
  scene.scenePlayerList.addEventListener(GlobalEventType::sceneInfo_selfInfo, &Display::selfComplete, this);
  bus().addEventListener(GlobalEventType::scene_showSkillBtn, &Display::showSkillBtn, this);
  bus().addEventListener(GlobalEventType::scene_showBuffPanel, &Display::showBuffPanel, this);
  ticks().addTick(&Display::showRelivePanel, this);
}

Display::~Display() { globalManager.display = nullptr; }

void Display::showHeadView(bool shown) { attach(*selfHeadView, shown, 2); }
void Display::showBuffPanel() { attach(*buffPanel, true); }
void Display::showTasks(bool shown) { attach(*taskFollowView, shown); }

void Display::showSkillBtn(bool shown) {
  globalData.isShowSkillBtn = shown;
  if (!shown) skillPanel->isShowSkillPlan(false);
  attach(*skillPanel, shown, 2);
}

void Display::changeTargetInfo() {
  auto target = sceneInfo().getCurrentSelectObjInfo();
  if (!targetHeadView->setTarget(target.get())) targetHeadView->detach();
  else if (!targetHeadView->parent()) selfHeadView->addTargetIcon(*targetHeadView);
  mainMenu->makeRoomForTarget(targetHeadView->parent() != nullptr);
  skillPanel->setTarget(target.get());
}

void Display::selfComplete() {
  self()->stateInfo.addEventListener(GlobalEventType::playerInfo_clientState, &Display::clientStateUpdate, this);
}

void Display::clientStateUpdate() { skillPanel->clientStateUpdate(self()->stateInfo.getAfk()); }

// Keeps the death screen open while the player is dead, whatever has closed it. In a finished dungeon it appears only after a while, so
// that the player can read the result first. By then, the dungeon may have sent the player out.
void Display::showRelivePanel() {
  constexpr int PATIENCE = 600;  // frames after the result has been closed
  int copyId = globalData.currentCopyId;
  bool fallen = self() && self()->stateInfo.getIsDead() && CopyRules::showRelivePanel(copyId);
  bool over = fallen && models::copyInfo->getCopyInfo(copyId).over;
  if (!over) lies_ = 0;
  else if (lies_ < PATIENCE && !layers().hasPage()) ++lies_;
  if (!fallen || (over && lies_ < PATIENCE)) relivePanel_.close();
  else if (!relivePanel_) relivePanel_.open();
}

void Display::leaveMap() {
  skillPanel->clientStateUpdate(false);
  showHeadView(true);
}
