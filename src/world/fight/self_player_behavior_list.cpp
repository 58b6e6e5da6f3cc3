/*
 * Handles gathering, picking up drops and running in fear for the local player. Gathering is
 * driven by events: a changed collect id on the player starts the progress bar and tells the
 * server, and the completed bar sends the actual collect message. The tick does the rest every 20
 * frames, with fear and awaited gathering before drops. The collect id exists both on the player
 * and here; the copy here tells which object was being gathered before the change.
 */
#include "world/fight/self_player_behavior_list.h"

#include <utility>

#include "core/events/global.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/copies/copy_rules.h"
#include "engine/base/chance.h"
#include "protocol/world.h"
#include "ui/kit/controls/base_progress_bar.h"
#include "ui/kit/windows/container_manager.h"
#include "world/actions/walk_tester.h"
#include "world/fight/attack_behavior_list.h"
#include "world/objects/scene_info.h"

using namespace GlobalEventType;

namespace {
constexpr int FRAMES_PER_ACTION = 20;   // between two pick-ups, and between two changes of direction during fear
constexpr int MAX_FEAR_DISTANCE = 100;  // in pixels, along each axis
}  // namespace

SelfPlayerBehaviorList::SelfPlayerBehaviorList(WalkTester& walkTester) : walkTester_(walkTester) {
  sceneInfo().scenePlayerList.addEventListener(sceneInfo_selfInfo, &SelfPlayerBehaviorList::onSelfEnter, this);
  sceneInfo().addEventListener(scene_beforeClearData, &SelfPlayerBehaviorList::onLeaveMap, this);
  bus().addEventListener(scene_stopJump, &SelfPlayerBehaviorList::stopJump, this);
  bus().addEventListener(progress_complete, &SelfPlayerBehaviorList::barComplete, this);
  ticks().addTick(&SelfPlayerBehaviorList::tick, this);
}

void SelfPlayerBehaviorList::onSelfEnter() {
  selfOnMap()->addEventListener(sceneInfo_collect, &SelfPlayerBehaviorList::collectUpdateHandler, this);
}

void SelfPlayerBehaviorList::onLeaveMap() {
  if (selfOnMap()) selfOnMap()->setCollectId(-1);
  collectId_ = -1;
  // Without a template, a progress bar that completes after the map was left has no effect in
  // barComplete.
  collectTemplate_ = nullptr;
  layers().hideProgressBar(BaseProgressBar::Ready);
}

void SelfPlayerBehaviorList::stopJump() {
  if (selfOnMap() && selfOnMap()->behaviors) selfOnMap()->behaviors->stopJump();
}

// Stops gathering the previous object, and begins with the one that the player has chosen. Objects of the player's own camp cannot be
// gathered.
void SelfPlayerBehaviorList::collectUpdateHandler() {
  // The old id must be read before it is replaced, since it decides whether a running gathering
  // has to be cancelled first.
  int previousId = std::exchange(collectId_, selfOnMap()->getCollectId());
  if (previousId != -1) {
    SceneMessageSender::sendCollectStart(0, 0);
    layers().hideProgressBar(BaseProgressBar::Collect);
  }
  auto object = sceneInfo().sceneCollectList.getCollect(collectId_);
  // A warState of 0 belongs to no camp: object 0 with player 0 may be gathered, but object 2 with
  // player 2 may not.
  if (!object || (object->warState != 0 && object->warState == selfOnMap()->warState)) {
    collectId_ = -1;
    return selfOnMap()->setCollectId(-1);
  }
  auto& row = object->getTemplate();
  collectTemplate_ = &row;
  layers().showProgressBar(row.collectTime, BaseProgressBar::Collect,
                           row.barDescript.empty() ? texts("scene.attackTips8") : row.barDescript);
  SceneMessageSender::sendCollectStart(collectId_, row.templateId);
}

void SelfPlayerBehaviorList::barComplete(ProgressType::Type type) {
  if (type != BaseProgressBar::Collect || !selfOnMap() || !collectTemplate_) return;
  auto& objects = sceneInfo().sceneCollectList;
  // The object can disappear while the bar is running. Then nothing is sent, and only a gathering
  // race shows a tip.
  bool isStillThere = static_cast<bool>(objects.getCollect(collectId_));
  if (isStillThere) {
    SceneMessageSender::sendPlayerCollect();
    objects.setCollectClientFlag(collectId_);
  } else if (CopyRules::has(globalData.currentCopyId, CopyRules::GatheringRace)) {
    notice().showTip(texts("scene.attackTips6"));
  }
  // The id is released before the walk to the next object of the same kind, so that choosing that
  // object starts from a clean state. collectTemplate_ stays set and is still needed for the walk.
  selfOnMap()->setCollectId(-1);
  if (collectTemplate_->canAFK) walkTester_.walkToCollectTemplate(collectTemplate_->templateId);
}

void SelfPlayerBehaviorList::tick() {
  if (!selfOnMap()) return;
  bool hadFear = std::exchange(hasFear_, selfOnMap()->buffInfo.getIsFear());
  // Also runs in the first tick with fear, because hadFear is still false then. From the second
  // tick on, the position stays fixed until the fear is over.
  if (!hadFear) fearStart_ = selfOnMap()->getPosition();
  ++frameCount_;
  if (frameCount_ % FRAMES_PER_ACTION != 0) return;
  if (hasFear_) runInFear();
  // Cleared before the call, so that an id which is set again during the call survives until the
  // next round.
  int awaitedCollectTemplateId = std::exchange(selfOnMap()->awaitedCollectTemplateId, 0);
  if (awaitedCollectTemplateId != 0) walkTester_.gatherNearestOrWait(awaitedCollectTemplateId);
  bool full = !models::goodsInfoList->getHasPos(1);
  // Comparing with the previous round shows the tip once when the bag becomes full, not every 20
  // frames.
  if (full && !bagWasFull_) notice().showTip(texts("scene.pickTips1"));  // from now on, most drops stay on the ground
  bagWasFull_ = full;
  if (selfOnMap()->stateInfo.getAfk()) return;  // auto-fight picks up drops itself
  if (auto drop = sceneInfo().sceneDropList.getNearlyCanPickItem(selfOnMap()->getPosition())) walkTester_.doDrop(*drop);
}

void SelfPlayerBehaviorList::runInFear() {
  Point away{static_cast<float>(chance::integer(-MAX_FEAR_DISTANCE, MAX_FEAR_DISTANCE)),
             static_cast<float>(chance::integer(-MAX_FEAR_DISTANCE, MAX_FEAR_DISTANCE))};
  // The goal is relative to the fixed fearStart_, not to the current position. Repeated runs
  // therefore do not add up, and each goal is within 100 pixels of the start along each axis.
  walkTester_.doWalk({globalData.currentMapId, fearStart_ + away}, 0, {}, true);
}
