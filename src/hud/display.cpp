/*
 * Places the HUD widgets in the fixed UI layer and then passes events on: a new target goes to the
 * target portrait and the skill bar, the hero's state to the skill bar. Widgets are hidden by
 * detaching them, while the references in this object keep them alive. A tick decides from the
 * hero's state, the current copy and a frame counter whether the death panel must be open.
 */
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
void addAt(Point position, Node& widget, int z = 0) {
  widget.position(position);
  layers().fixUIContainer->add(widget, z);
}
// A widget that already has a parent is left where it is, so showing it twice does not add it
// twice.
void attach(Node& widget, bool shown, int z = 0) {
  if (!shown) widget.detach();
  else if (!widget.parent()) layers().fixUIContainer->add(widget, z);
}
// Can be null, which showRelivePanel tests. The pointer is fetched for each use and not kept,
// because the hero object can change.
SelfScenePlayerInfo* self() { return selfOnMap().get(); }
}  // namespace

Display::Display() {
  // The member widgets are constructed before this line, so their constructors cannot reach this
  // instance through globalManager.display.
  globalManager.display = this;
  auto [width, height] = app().windowSize();
  addAt({0, height - selfHeadView->size().h}, *selfHeadView, 2);
  addAt({2, height - 115}, *taskFollowView);
  addAt({}, *mainMenu);
  attach(*activityIconsView, true);
  addAt({width - 118, height - 208}, *quickIconContainer);
  addAt({102, height - 110}, *buffPanel);
  // Positioned separately from addAt, because the stored setting may keep it detached at first. It
  // then has its place when it is shown later.
  skillPanel->position(width - 228, 8);
  attach(*skillPanel, globalData.isShowSkillBtn, 2);

  auto& scene = sceneInfo();
  scene.addEventListener(GlobalEventType::scene_targetChange, &Display::changeTargetInfo, this);
  scene.addEventListener(GlobalEventType::scene_beforeClearData, &Display::leaveMap, this);
  scene.scenePlayerList.addEventListener(GlobalEventType::sceneInfo_selfInfo, &Display::onSelfAdded, this);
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
  // A false result means there is nothing to show for this target. The skill bar is told of the
  // target in either case.
  if (!targetHeadView->setTarget(target.get())) targetHeadView->detach();
  else if (!targetHeadView->parent()) selfHeadView->addTargetIcon(*targetHeadView);
  skillPanel->setTarget(target.get());
}

void Display::onSelfAdded() {
  // The listener belongs to the state of this one hero object, so it has to be added again for
  // each new one. The hero must already be on the map here.
  self()->stateInfo.addEventListener(GlobalEventType::playerInfo_clientState, &Display::clientStateUpdate, this);
}

void Display::clientStateUpdate() { skillPanel->clientStateUpdate(self()->stateInfo.getAfk()); }

// Keeps the death screen open while the player is dead, whatever has closed it. In a finished dungeon it appears only after a while, so
// that the player can read the result first. By then, the dungeon may have sent the player out.
void Display::showRelivePanel() {
  constexpr int DELAY_FRAMES = 600;  // after the result has been closed
  int copyId = globalData.currentCopyId;
  bool needsRevival = self() && self()->stateInfo.getIsDead() && CopyRules::showRelivePanel(copyId);
  bool isCopyOver = needsRevival && models::copyInfo->getCopyInfo(copyId).over;
  // The wait starts again whenever the hero is alive or the copy is not over. Frames with a page
  // open do not count: at 60 frames per second, the wait is ten seconds without a page.
  if (!isCopyOver) deadFrames_ = 0;
  else if (deadFrames_ < DELAY_FRAMES && !layers().hasPage()) ++deadFrames_;
  bool mustWait = isCopyOver && deadFrames_ < DELAY_FRAMES;
  // This runs on each tick while the hero is alive, so close() is mostly called with no panel
  // open. Testing the slot before open() avoids opening a second panel.
  if (!needsRevival || mustWait) relivePanel_.close();
  else if (!relivePanel_) relivePanel_.open();
}

void Display::leaveMap() {
  // Resets the bar directly instead of waiting for a state event from the hero. The portrait
  // returns too, in case a duel had hidden it.
  skillPanel->clientStateUpdate(false);
  showHeadView(true);
}
