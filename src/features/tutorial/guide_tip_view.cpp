#include "features/tutorial/guide_tip_view.h"

#include "core/events/scene.h"
#include "core/events/tutorial.h"
#include "core/global_data.h"
#include "core/triggers.h"
#include "data/static/tasks/newly_guild_template.h"
#include "engine/app/app.h"
#include "features/tutorial/guide_yellow_board.h"
#include "features/tutorial/pieces.h"
#include "features/tutorial/speech_bubble.h"
#include "ui/kit/windows/container_manager.h"

namespace {
// Kinds of pointers. 1 to 4 show a speech bubble below right, above right, below left or above left of a point. 51 to 54 add a finger.
constexpr int FINGER_ONLY = 5, FLASH_AND_FINGER = 6, WITH_FINGER = 50;
constexpr float WIDEST_HINT = 200;
}  // namespace

GuideTipView::GuideTipView() {
  bus().addEventListener(GlobalEventType::tutorial_hidePointer, &GuideTipView::hide, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &GuideTipView::hide, this);
  bus().addEventListener(GlobalEventType::tutorial_npcPanelShown, &GuideTipView::makeRoomForNpc, this);
}

void GuideTipView::showByTemplate(const NewlyGuildTemplateInfo& step, Rect target) {
  if (step.movieType < FINGER_ONLY) showPop({target.x, target.y}, step.movieType, step.hint);
  else if (step.movieType == FINGER_ONLY) showFinger(target.centre());
  else if (step.movieType > WITH_FINGER) showPopAndFinger(target.centre(), step.movieType - WITH_FINGER, step.hint);
}

void GuideTipView::showByParam(const TriggerInfo& trigger) {
  auto [width, height] = app().windowSize();
  Point given{static_cast<float>(trigger.param(1)), static_cast<float>(trigger.param(2))};
  Point centred = given + Point{(width - GlobalData::UI_WIDTH) / 2, (height - GlobalData::UI_HEIGHT) / 2};
  int kind = static_cast<int>(trigger.param(3));
  if (kind < FINGER_ONLY) showPop(centred, kind, std::to_string(trigger.param(4)));
  if (kind == FINGER_ONLY) showFinger(centred);
  if (kind == FLASH_AND_FINGER) {
    make<GuideYellowBoard>()->showTip(given);
    showFinger(given);
  }
}

void GuideTipView::hide() {
  if (container_) container_->dispose();
}

void GuideTipView::showPop(Point at, int direction, std::string_view text) {
  begin(at);
  container_->add(
      *make<SpeechBubble>(text, SpeechBubble::Side{direction == 1 || direction == 2, direction != 1 && direction != 3}, WIDEST_HINT));
}

void GuideTipView::showFinger(Point at) {
  begin(at);
  addFinger(*container_, {});
}

void GuideTipView::showPopAndFinger(Point at, int direction, std::string_view text) {
  constexpr float CLEAR_OF_FINGER = 30;
  showPop(at, direction, text);
  container_->at<Widget>("speechBubble").y(direction == 1 || direction == 3 ? -2 * CLEAR_OF_FINGER : CLEAR_OF_FINGER);
  addFinger(*container_, {});
}

void GuideTipView::makeRoomForNpc(bool speaks) {
  visible_ = !speaks;
  if (container_) container_->visible(visible_);
}

void GuideTipView::begin(Point at) {
  hide();
  auto container = make<Widget>();
  container->name("guidePointer");
  container->position(at.x, app().windowSize().h - at.y);
  container->visible(visible_);
  layers().tipContainer->add(*container, TutorialLayer::pointer);
  container_ = container;
}
