/*
 * Offers building blocks for a dungeon's panel: a kill count, a clock, automatic leaving and
 * repeated jobs. The show functions and leaveWhenCleared() subscribe to the dungeon data in copy_,
 * and each handler updates its own part. tick() drives the leave countdown and the jobs.
 */
#include "hud/copies/copy_follow_panel.h"

#include "core/events/copies.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/ticks.h"
#include "data/model/activities/activity_icon_list.h"
#include "data/model/copies/copy_info.h"
#include "data/model/system_date_info.h"
#include "engine/scene/label.h"
#include "hud/display.h"

// copy_ is bound once, so currentCopyId must already name this dungeon when the panel is created.
CopyFollowPanel::CopyFollowPanel(std::string_view layout) : View(layout), copy_(models::copyInfo->getCopyInfo(globalData.currentCopyId)) {
  ticks().addTick(&CopyFollowPanel::tick, this);
}

void CopyFollowPanel::showKills(std::string_view label) {
  killsLabel_ = label;
  copy_.addEventListener(GlobalEventType::playerInfo_copyMonster, &CopyFollowPanel::updateKills, this);
  updateKills();
}

void CopyFollowPanel::updateKills() { set(killsLabel_, int64_t{copy_.totalMonster} - copy_.leftMonster, "/", copy_.totalMonster); }

void CopyFollowPanel::showClock(std::string_view label, int redFrom) {
  clockLabel_ = label;
  // Must exist before the listener is added, because updateClock() dereferences clock_.
  clock_.emplace(at<Label>(label), CountDownLabel::Words, redFrom);
  copy_.addEventListener(GlobalEventType::playerInfo_copyTime, &CopyFollowPanel::updateClock, this);
  // The time may have arrived before this panel listened, so it is shown without waiting for the
  // next event.
  if (copy_.leftTime > 0) updateClock();
}

void CopyFollowPanel::updateClock() {
  showColour(clockLabel_, palette::brightLeaf);
  set(clockLabel_, models::systemDateInfo->secondsToDateString2(std::max(0, copy_.leftTime)));
  clock_->start(copy_.leftTime);
}

// Starts no countdown itself. It waits for the next monster event, so a count that is 0 at this
// point does not make the hero leave.
void CopyFollowPanel::leaveWhenCleared(int frames, Wait wait) {
  leaveDelayFrames_ = frames;
  wait_ = wait;
  copy_.addEventListener(GlobalEventType::playerInfo_copyMonster, &CopyFollowPanel::updateLeaveCountDown, this);
  models::copyInfo->addEventListener(GlobalEventType::playerInfo_copyShowZhuangPan, &CopyFollowPanel::onWheelShown, this);
}

// Ends the countdown, because the player leaves the dungeon as soon as the wheel of fortune has stopped.
void CopyFollowPanel::onWheelShown() { leaveFramesLeft_ = leaveDelayFrames_ = 0; }

// A new monster ends the countdown, because the number of monsters is also 0 before the first wave and between two waves.
void CopyFollowPanel::updateLeaveCountDown() {
  // Suppose the delay is 60 frames and 10 remain. Another event with no monsters sets it back to
  // 60 under Wait::Restarts, and otherwise leaves it at 10. After the wheel is shown the delay is
  // 0, so no countdown can start again.
  if (copy_.leftMonster > 0) leaveFramesLeft_ = 0;
  else if (leaveFramesLeft_ == 0 || wait_ == Wait::Restarts) leaveFramesLeft_ = leaveDelayFrames_;
}

// `frames` must not be 0, because tick() takes a remainder by it. A job for 30 frames first runs
// at frame 30, not at once.
void CopyFollowPanel::runEvery(int frames, std::function<void()> job) { jobs_.push_back({frames, std::move(job)}); }

void CopyFollowPanel::setCopyTime(double seconds) { globalManager.display->mapEnterController.setCopyTime(seconds); }

void CopyFollowPanel::showEventTime(std::initializer_list<int> iconIds) {
  copy_.addEventListener(GlobalEventType::playerInfo_copyTime, &CopyFollowPanel::updateCopyTime, this);
  // The first icon with time left of 0 or more wins, and later ones are not asked: -1, 40, 90
  // gives 40. A later copyTime event replaces this value with the dungeon's own time.
  for (int id : iconIds) {
    int64_t secondsLeft = models::activityIcons->getTemplate(id)->secondsLeft();
    if (secondsLeft >= 0) return setCopyTime(static_cast<double>(secondsLeft));
  }
}

void CopyFollowPanel::updateCopyTime() { setCopyTime(copy_.leftTime); }

void CopyFollowPanel::tick() {
  if (copy_.copyId != globalData.currentCopyId) return;  // the player has left; the panel is removed with the next map
  if (leaveFramesLeft_ > 0) {
    --leaveFramesLeft_;
    // Sent once for each countdown, because the counter is then 0 and the outer test fails in the
    // next frame.
    if (leaveFramesLeft_ == 0) SceneMessageSender::sendQuitCopy();
  }
  ++frameCount_;
  for (auto& job : jobs_)
    if (frameCount_ % job.frames == 0) job.run();
}
