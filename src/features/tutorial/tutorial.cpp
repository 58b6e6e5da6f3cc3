/*
 * Connects the tutorial's screens with the events that call for them. onTrigger() sends each known
 * action type to its screen, while the map and task events resume an interrupted step. tick()
 * watches the running step and finishes it as soon as nothing in the tutorial is waiting or open.
 */
#include "features/tutorial/tutorial.h"

#include "core/events/global.h"
#include "core/events/scene.h"
#include "core/events/tasks.h"
#include "core/events/tutorial.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/trigger_type.h"
#include "core/triggers.h"
#include "data/model/tasks/task_item_list.h"
#include "data/model/tasks/tutorial_info.h"
#include "data/static/world/map_template.h"
#include "engine/services/socket.h"

Tutorial::Tutorial() {
  bus().addEventListener(GlobalEventType::tutorial_trigger, &Tutorial::onTrigger, this);
  bus().addEventListener(GlobalEventType::scene_showWelcome, &Tutorial::showWelcome, this);
  bus().addEventListener(GlobalEventType::scene_worldEntered, &Tutorial::onWorldEntered, this);
  bus().addEventListener(GlobalEventType::scene_mapReady, &Tutorial::onMapReady, this);
  models::taskItemList->addEventListener(GlobalEventType::playerInfo_taskList, &Tutorial::onTasksReceived, this);
  ticks().addTick(&Tutorial::tick, this);
}

// An interrupted tutorial step resumes once both the map and the tasks are ready, but not in a dungeon, where it would cover the fight.
void Tutorial::onMapReady() {
  // Remembered for onTasksReceived(), because the map and the tasks may arrive in either order;
  // the later of the two resumes the step.
  isMapReady_ = true;
  if (!isInCopy()) models::tutorialInfo->resumeLesson();
}
void Tutorial::onTasksReceived() {
  if (isMapReady_ && globalData.firstUpdateTask && !isInCopy()) models::tutorialInfo->resumeLesson();
}

void Tutorial::tick() {
  auto& info = *models::tutorialInfo;
  // Each of these still belongs to the running step: a waiting trigger, the click guide, a
  // dialogue or the riding lesson.
  bool isBusy = triggers().isWaiting() || info.isClickGuideShown || guideNpcTalk_ || riderLesson_;
  // While the connection is down, the step stays open and is tried again on later ticks.
  if (info.isLessonRunning() && !isBusy && serverSocket().isConnected()) info.finishLesson();
}

void Tutorial::onTrigger(const TriggerInfo& trigger) {
  int first = static_cast<int>(trigger.param(1));
  switch (trigger.actionType) {
    case TriggerEventType::newGuide: return guideShow(first);
    case TriggerEventType::taskTip: return guideTip_.showByParam(trigger);
    case TriggerEventType::hideTaskTip: return guideTip_.hide();
    // The fourth parameter becomes the dialogue's end action, which decides what follows the last
    // line.
    case TriggerEventType::guideNpcTalk: return showTalk(first, static_cast<int>(trigger.param(4)));
    case TriggerEventType::guideNpcCopyTalk: return showCopyTalk(first);
    case TriggerEventType::acceptPet: return showAcceptView(companionOfGift(first));
    case TriggerEventType::guideRider: riderLesson_.open(first); return;
    case TriggerEventType::panelFlyToNpc: flyBanner_.open(first); return;
    default: return;
  }
}

void Tutorial::guideShow(int stepId) {
  bus().dispatch(GlobalEventType::global_closeChatPanel);  // the chat stays open beside dialogues and would cover what the tutorial shows
  // The container is reused for later steps and made anew only when there is none.
  if (!guideClickContainer_) guideClickContainer_ = make<GuideClickContainer>(guideTip_);
  guideClickContainer_->showTip(stepId);
}

void Tutorial::showTalk(int talkId, int endAction) {
  std::string script{descriptions(std::to_string(talkId))};
  // A second dialogue is ignored while one is open, and so is an id without text. That is why a
  // dialogue has to dispose of itself before it triggers the next one.
  if (guideNpcTalk_ || script.empty()) return;
  auto talk = make<GuideNpcTalkView>();
  guideNpcTalk_ = talk;
  talk->start(script, endAction);
}

void Tutorial::showCopyTalk(int talkId, CompanionKind::Kind companion) {
  std::string script{descriptions(std::to_string(talkId))};
  if (guideNpcCopyTalk_ || script.empty()) return;
  auto talk = make<GuideNpcCopyTalkView>();
  guideNpcCopyTalk_ = talk;
  // With CompanionKind::none, this shows nothing. The gift is in place before start() brings the
  // view onto the screen.
  talk->showAward(companion);
  talk->start(script);
}

// The callback is moved into the view, which takes it over together with the companion to show.
void Tutorial::showAcceptView(CompanionKind::Kind companion, std::function<void()> onClosed) {
  globalManager.uiClickContainer->addItem(*make<GuideAcceptView>(companion, std::move(onClosed)));
}
