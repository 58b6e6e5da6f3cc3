#include "world/fight/self_player_behavior_list.h"

#include <utility>

#include "core/events/global.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/copies/copy_id.h"
#include "engine/base/text.h"
#include "protocol/world.h"
#include "ui/kit/shared/base_progress_bar.h"
#include "ui/kit/windows/container_manager.h"
#include "world/actions/walk_tester.h"
#include "world/fight/attack_behavior_list.h"
#include "world/objects/scene_info.h"

using namespace GlobalEventType;

namespace {
constexpr int FRAMES_BETWEEN = 20;  // between two pick-ups, and between two changes of direction during fear
constexpr int FAR = 100;            // largest distance from the place where the fear began, in pixels along each axis

bool digsForTreasure() { return globalData.currentCopyId == CopyId::TANBAO; }
}  // namespace

SelfPlayerBehaviorList::SelfPlayerBehaviorList(WalkTester& walkTester) : walkTester_(walkTester) {
  sceneInfo().scenePlayerList.addEventListener(sceneInfo_selfInfo, &SelfPlayerBehaviorList::selfComplete, this);
  sceneInfo().addEventListener(scene_beforeClearData, &SelfPlayerBehaviorList::leaveMap, this);
  bus().addEventListener(scene_stopJump, &SelfPlayerBehaviorList::stopJump, this);
  bus().addEventListener(progress_complete, &SelfPlayerBehaviorList::barComplete, this);
  ticks().addTick(&SelfPlayerBehaviorList::tick, this);
}

void SelfPlayerBehaviorList::selfComplete() {
  selfOnMap()->addEventListener(sceneInfo_collect, &SelfPlayerBehaviorList::collectUpdateHandler, this);
}

void SelfPlayerBehaviorList::leaveMap() {
  if (selfOnMap()) selfOnMap()->setCollectId(-1);
  collectId_ = -1;
  gathers_ = nullptr;
  layers().hideProgressBar(BaseProgressBar::Ready);
}

void SelfPlayerBehaviorList::stopJump() {
  if (selfOnMap() && selfOnMap()->behaviors) selfOnMap()->behaviors->stopJump();
}

// Stops gathering the previous object, and begins with the one that the player has chosen. Objects of the player's own camp cannot be
// gathered.
void SelfPlayerBehaviorList::collectUpdateHandler() {
  if (std::exchange(collectId_, selfOnMap()->getCollectId()) != -1) {
    SceneMessageSender::sendCollectStart(0, 0);
    layers().hideProgressBar(BaseProgressBar::Collect);
  }
  auto object = sceneInfo().sceneCollectList.getCollect(collectId_);
  if (!object || (object->warState != 0 && object->warState == selfOnMap()->warState)) {
    collectId_ = -1;
    return selfOnMap()->setCollectId(-1);
  }
  auto& row = object->getTemplate();
  gathers_ = &row;
  layers().showProgressBar(row.collectTime, BaseProgressBar::Collect,
                           row.barDescript.empty() ? texts("scene.attackTips8") : row.barDescript);
  SceneMessageSender::sendCollectStart(collectId_, row.templateId);
}

void SelfPlayerBehaviorList::barComplete(int kind) {
  if (kind != BaseProgressBar::Collect || !selfOnMap() || !gathers_) return;
  auto& objects = sceneInfo().sceneCollectList;
  bool there = static_cast<bool>(objects.getCollect(collectId_));
  if (there) {
    SceneMessageSender::sendPlayerCollect();
    objects.setCollectClientFlag(collectId_);
  }
  if (digsForTreasure()) notice().tip(texts(there ? "scene.attackTips7" : "scene.attackTips6"));
  selfOnMap()->setCollectId(-1);
  if (gathers_->canAFK) walkTester_.walkToCollectTemplate(gathers_->templateId);
}

void SelfPlayerBehaviorList::tick() {
  if (!selfOnMap()) return;
  if (!std::exchange(fear_, selfOnMap()->buffInfo.getIsFear())) fearPlace_ = selfOnMap()->getPosition();
  if (++frameCount_ % FRAMES_BETWEEN != 0) return;
  if (fear_) runInFear();
  if (int kind = std::exchange(selfOnMap()->awaitedCollect, 0)) walkTester_.walkToNearestCollect(kind);
  bool full = !models::goodsInfoList->getHasPos(1);
  if (full && !bagWasFull_) notice().tip(texts("scene.pickTips1"));  // from now on, most drops stay on the ground
  bagWasFull_ = full;
  if (selfOnMap()->stateInfo.getAfk()) return;  // auto-fight picks up drops itself
  if (auto drop = sceneInfo().sceneDropList.getNearlyCanPickItem(selfOnMap()->getPosition())) walkTester_.doDrop(*drop);
}

void SelfPlayerBehaviorList::runInFear() {
  Point away{static_cast<float>(chance::whole(-FAR, FAR)), static_cast<float>(chance::whole(-FAR, FAR))};
  walkTester_.doWalk({globalData.currentMapId, fearPlace_ + away}, 0, {}, true);
}
