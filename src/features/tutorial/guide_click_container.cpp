/*
 * Runs a chain of tutorial steps, linked by nextId. showTip() loads a step and lays out the
 * shades, pointer and frame; a tap then leads through performStep() to the action and on to the
 * next step. A pause has no target and moves on by tick() instead. While info_ is set, a step is
 * running, and the shared flag isClickGuideShown holds back the announcements of new features.
 */
#include "features/tutorial/guide_click_container.h"

#include "core/events/scene.h"
#include "core/events/tutorial.h"
#include "core/sounds.h"
#include "core/ticks.h"
#include "data/model/tasks/tutorial_info.h"
#include "data/static/tasks/newly_guild_template.h"
#include "engine/app/app.h"
#include "features/tutorial/guide_actions.h"
#include "features/tutorial/guide_tip_view.h"
#include "features/tutorial/guide_yellow_board.h"
#include "features/tutorial/tutorial_parts.h"
#include "ui/kit/windows/container_manager.h"

constexpr int64_t DOUBLE_TAP_MS = 300;  // after a step has appeared, taps are ignored for this time

GuideClickContainer::GuideClickContainer(GuideTipView& pointer) : pointer_(pointer) {
  name("clickGuide");
  for (auto& mask : masks_) {
    mask = makeShade();
    add(*mask);
  }
  touchable(true);
  onTap([this] { performStep(); });
  bus().addEventListener(GlobalEventType::scene_reConnect, &GuideClickContainer::close, this);
  bus().addEventListener(GlobalEventType::tutorial_connectionLost, &GuideClickContainer::close, this);
}

void GuideClickContainer::showTip(int stepId) {
  // Ends the countdown of an earlier pause, which would otherwise skip the new step.
  ticks().removeTick(&GuideClickContainer::tick, this);
  info_ = allTemplates::newlyGuildTemplateList->getTemplate(stepId);
  if (!info_) return close();
  shownAtMs_ = timeMs();
  models::tutorialInfo->isClickGuideShown = true;
  Rect target = GuideAction::tapArea(*info_, size());
  // A step without width and height only shows the pointer, with neither shades nor frame.
  bool hasTarget = info_->w != 0 || info_->h != 0;
  darkenAround(target);
  for (auto& mask : masks_) mask->visible(hasTarget);
  layers().tipContainer->add(*this, TutorialLayer::overlay);
  hideHighlight();
  if (info_->callbackType == GuideAction::PAUSE) {
    timeCount_ = info_->argument;
    ticks().addTick(&GuideClickContainer::tick, this);
    return pointer_.hide();
  }
  pointer_.showByTemplate(*info_, target);
  if (!hasTarget) return;
  auto highlight = make<GuideYellowBoard>();
  highlight->show(target);
  yellowBoard_ = highlight;
}

void GuideClickContainer::close() {
  models::tutorialInfo->isClickGuideShown = false;
  ticks().removeTick(&GuideClickContainer::tick, this);
  hideHighlight();
  pointer_.hide();
  // Tells performStep(), if its action has led here, that no next step may follow.
  info_ = nullptr;
  detach();
}

void GuideClickContainer::darkenAround(Rect target) {
  constexpr float CORNER_SIZE = 3;  // the gap in the dark area is smaller by this on each side, because the frame has rounded corners
  if (target.w > 2 * CORNER_SIZE && target.h > 2 * CORNER_SIZE)
    target = {target.x + CORNER_SIZE, target.y + CORNER_SIZE, target.w - 2 * CORNER_SIZE, target.h - 2 * CORNER_SIZE};
  auto [width, height] = size();
  // The target is measured from the top, but the shades from the bottom. In a window 600 high, a
  // gap at y 103 with height 44 reaches from 453 up to 497.
  float top = height - target.y;
  float bottom = top - target.h;
  float right = target.x + target.w;
  const Rect bands[] = {
      {0, top, width, target.y}, {0, bottom, target.x, target.h}, {0, 0, width, bottom}, {right, bottom, width - right, target.h}};
  for (size_t i = 0; i < masks_.size(); ++i) {
    masks_[i]->position(bands[i].x, bands[i].y);
    // A target that reaches beyond the window would give a shade a negative size.
    masks_[i]->size(std::max(0.f, bands[i].w), std::max(0.f, bands[i].h));
  }
}

void GuideClickContainer::hideHighlight() {
  if (yellowBoard_) yellowBoard_->dispose();
}

void GuideClickContainer::performStep() {
  sounds::playSound(sounds::BTN);
  if (!info_) return close();
  // A pause cannot be shortened by tapping.
  if (info_->callbackType == GuideAction::PAUSE || timeMs() - shownAtMs_ < DOUBLE_TAP_MS) return;
  auto& step = *info_;
  GuideAction::perform(step);
  if (info_ == &step) showNextStep(step);  // the action may have ended the guide or started another
}

void GuideClickContainer::tick(double seconds) {
  timeCount_ -= seconds * 1000;
  // Either way on from here removes this tick: showTip() at its start, or close().
  if (timeCount_ <= 0) showNextStep(*info_);
}

void GuideClickContainer::showNextStep(const NewlyGuildTemplateInfo& finished) {
  if (finished.nextId > 0) showTip(finished.nextId);
  else close();
}
