/*
 * Waits for a swipe up and mounts the hero. tick() moves the finger and runs a countdown, which
 * taps shorten; a swipe skips it. Both ways end in mount(), which closes the window before it
 * sends the events to mount and, if an NPC was given, to walk there.
 */
#include "features/tutorial/guide_rider_view.h"

#include <cmath>

#include "core/events/player.h"
#include "core/events/trigger.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "engine/app/app.h"
#include "engine/app/touches.h"

GuideRiderView::GuideRiderView(int npcId) : PopUp("guideRiderView"), npcId_(npcId) {
  auto [width, height] = app().windowSize();
  // Needs the panel's own size, so it must come before the view grows to the whole window.
  content().position((width - size().w) / 2, (height - size().h) / 2);
  size(width, height);
  shade_->size(width, height);
  shade_->touchable(true);
  shade_->onTouch([this](const Touch& touch) { onShadeTouch(touch); });
  add(*shade_, -1);
  showArt("arrow", "outPic/guide_riderArrow.png", SourceStaticType::clearImmediately);
  set("textLabel", texts("GuideRiderView.text1"));
  // A hero who is already riding dismounts first.
  if (selfInfo().getIsHorse()) bus().dispatch(GlobalEventType::playerInfo_riderUpAndDown, false);
  finger_ = addFinger(*this, {});
  // Puts the finger in its place at once, not only on the first tick.
  tick(0);
  ticks().addTick(&GuideRiderView::tick, this);
}

void GuideRiderView::tick(double seconds) {
  constexpr double FINGER_RISE_PER_SECOND = 100;  // after one second, the finger starts again from below
  // The remainder makes the movement loop: 95 points plus 10 become 5.
  fingerRise_ = std::fmod(fingerRise_ + FINGER_RISE_PER_SECOND * seconds, FINGER_RISE_PER_SECOND);
  if (finger_) moveFinger(*finger_, {size().w / 2, size().h / 2 - 20 + static_cast<float>(fingerRise_)});
  // While something else covers the shade, the countdown stands still, but the finger keeps
  // moving.
  if (!touches().canReach(*shade_)) return;
  secondsUntilMount_ -= seconds;
  if (secondsUntilMount_ <= 0) mount();
}

void GuideRiderView::onShadeTouch(const Touch& touch) {
  constexpr float MIN_SWIPE_DISTANCE = 50;
  constexpr double SECONDS_SAVED_BY_TAP = 3;
  if (touch.phase != Phase::Ended && touch.phase != Phase::Cancelled) return;
  // Here y grows upwards, so only an upward swipe counts. Four taps use up the 12 seconds, and the
  // next tick mounts.
  if (touch.now.y - touch.start.y > MIN_SWIPE_DISTANCE) mount();
  else secondsUntilMount_ -= SECONDS_SAVED_BY_TAP;
}

void GuideRiderView::mount() {
  dispose();
  bus().dispatch(GlobalEventType::playerInfo_riderUpAndDown, true);
  if (npcId_ > 0) bus().dispatch(GlobalEventType::trigger_walkToNpc, npcId_);
}
