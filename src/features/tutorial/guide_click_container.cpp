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
#include "features/tutorial/pieces.h"
#include "ui/kit/windows/container_manager.h"

// Touches are ignored for this many milliseconds after a step has appeared, so that a double tap does not skip it.
constexpr int64_t SECOND_TAP = 300;

GuideClickContainer::GuideClickContainer(GuideTipView& pointer) : pointer_(pointer) {
  name("clickGuide");
  for (auto& mask : masks_) add(*(mask = makeShade()));
  touchable(true);
  onTap([this] { touch(); });
  bus().addEventListener(GlobalEventType::scene_reConnect, &GuideClickContainer::close, this);
  bus().addEventListener(GlobalEventType::tutorial_connectionLost, &GuideClickContainer::close, this);
}

void GuideClickContainer::showTip(int stepId) {
  ticks().removeTick(&GuideClickContainer::tick, this);
  info_ = allTemplates::newlyGuildTemplateList->getTemplate(stepId);
  if (!info_) return close();
  shownAt_ = timeMs();
  models::tutorialInfo->isClickGuideShown = true;
  Rect target = GuideAction::targetOf(*info_, size());
  bool hasTarget = info_->w != 0 || info_->h != 0, pauses = info_->callbackType == GuideAction::PAUSE;
  darkenAround(target);
  for (auto& mask : masks_) mask->visible(hasTarget);
  layers().tipContainer->add(*this, TutorialLayer::overlay);
  hideHighlight();
  if (pauses) {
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
  info_ = nullptr;
  detach();
}

void GuideClickContainer::darkenAround(Rect target) {
  constexpr float ROUNDED = 3;  // the gap in the dark area is this many points smaller on each side, because the frame has rounded corners
  if (target.w > 2 * ROUNDED && target.h > 2 * ROUNDED)
    target = {target.x + ROUNDED, target.y + ROUNDED, target.w - 2 * ROUNDED, target.h - 2 * ROUNDED};
  auto [width, height] = size();
  float top = height - target.y, bottom = top - target.h, right = target.x + target.w;
  const Rect bands[] = {
      {0, top, width, target.y}, {0, bottom, target.x, target.h}, {0, 0, width, bottom}, {right, bottom, width - right, target.h}};
  for (size_t i = 0; i < masks_.size(); ++i) {
    masks_[i]->position(bands[i].x, bands[i].y);
    masks_[i]->size(std::max(0.f, bands[i].w), std::max(0.f, bands[i].h));
  }
}

void GuideClickContainer::hideHighlight() {
  if (yellowBoard_) yellowBoard_->dispose();
}

void GuideClickContainer::touch() {
  sounds::playSound(sounds::BTN);
  if (!info_) return close();
  if (info_->callbackType == GuideAction::PAUSE || timeMs() - shownAt_ < SECOND_TAP) return;
  auto& step = *info_;
  GuideAction::perform(step);
  if (info_ == &step) goOn(step);  // the action may have ended the guide or started another
}

void GuideClickContainer::tick(double seconds) {
  timeCount_ -= seconds * 1000;
  if (timeCount_ <= 0) goOn(*info_);
}

void GuideClickContainer::goOn(const NewlyGuildTemplateInfo& done) {
  if (done.nextId > 0) showTip(done.nextId);
  else close();
}
