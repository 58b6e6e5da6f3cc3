/*
 * Turns a tutorial step or a trigger into a pointer on the tip layer. Both entry points choose by
 * the kind number between a bubble, a finger or both, and the helpers build these in a container
 * made by createContainer(). That function removes the previous container first, so one pointer is
 * shown at a time. Callers measure y from the top, and the container's position is converted to
 * measure from the bottom.
 */
#include "features/tutorial/guide_tip_view.h"

#include "core/events/scene.h"
#include "core/events/tutorial.h"
#include "core/global_data.h"
#include "core/triggers.h"
#include "data/static/tasks/newly_guild_template.h"
#include "engine/app/app.h"
#include "features/tutorial/guide_yellow_board.h"
#include "features/tutorial/speech_bubble.h"
#include "features/tutorial/tutorial_parts.h"
#include "ui/kit/windows/container_manager.h"

namespace {
// The first four kinds show a speech bubble on this side of a point. With 50 added, they show a finger, too.
enum { belowRight = 1, aboveRight, belowLeft, aboveLeft, fingerOnly, flashAndFinger, withFinger = 50 };
constexpr float MAX_HINT_WIDTH = 200;

SpeechBubble::Side bubbleSide(int kind) {
  // Kind 2 gives right and above. A number outside the four bubble kinds, such as 0, falls through
  // to above left.
  return {.isRight = kind == belowRight || kind == aboveRight, .isAbove = kind != belowRight && kind != belowLeft};
}
}  // namespace

GuideTipView::GuideTipView() {
  bus().addEventListener(GlobalEventType::tutorial_hidePointer, &GuideTipView::hide, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &GuideTipView::hide, this);
  bus().addEventListener(GlobalEventType::tutorial_npcPanelShown, &GuideTipView::hideWhileNpcSpeaks, this);
}

void GuideTipView::showByTemplate(const NewlyGuildTemplateInfo& step, Rect target) {
  if (step.movieType < fingerOnly) showPop({target.x, target.y}, step.movieType, step.hint);
  else if (step.movieType == fingerOnly) showFinger(target);
  else if (step.movieType > withFinger) showPopAndFinger(target, step.movieType - withFinger, step.hint);
}

void GuideTipView::showByParam(const TriggerInfo& trigger) {
  auto [width, height] = app().windowSize();
  Point given{static_cast<float>(trigger.param(1)), static_cast<float>(trigger.param(2))};
  // The parameters refer to a screen of UI_WIDTH by UI_HEIGHT that is centred in the window: if
  // the window is 100 points wider, x moves by 50.
  Point centred = given + Point{(width - GlobalData::UI_WIDTH) / 2, (height - GlobalData::UI_HEIGHT) / 2};
  int kind = static_cast<int>(trigger.param(3));
  if (kind < fingerOnly) showPop(centred, kind, std::to_string(trigger.param(4)));
  if (kind == fingerOnly) showFinger({centred.x, centred.y, 0, 0});
  if (kind == flashAndFinger) {
    // This kind takes the position as given, without centring. Frame and finger use the same
    // point, so they meet.
    make<GuideYellowBoard>()->showTip(given);
    showFinger({given.x, given.y, 0, 0});
  }
}

void GuideTipView::hide() {
  if (container_) container_->dispose();
}

void GuideTipView::showPop(Point at, int kind, std::string_view text) {
  createContainer(at);
  container_->add(*make<SpeechBubble>(text, bubbleSide(kind), MAX_HINT_WIDTH));
}

void GuideTipView::showFinger(Rect target) {
  createContainer(target.centre());
  addHand(target);
}

void GuideTipView::showPopAndFinger(Rect target, int kind, std::string_view text) {
  constexpr float FINGER_DISTANCE = 30;
  showPop(target.centre(), kind, text);
  // The tail would end under the finger, so the bubble moves 30 points up or 60 down. This must
  // follow showPop(), which creates the container and the bubble.
  container_->at<Widget>("speechBubble").y(bubbleSide(kind).isAbove ? FINGER_DISTANCE : -2 * FINGER_DISTANCE);
  addHand(target);
}

// At the right edge of the window, the hand comes from the left. At an icon, it lies flat, so that the caption below can be read.
void GuideTipView::addHand(Rect target) {
  constexpr float HAND_WIDTH = 110, FLAT_TURN_DEGREES = -30;
  auto finger = addFinger(*container_, {});
  if (!finger) return;
  // With the target's centre at 900 in a window 960 wide, 900 + 110 exceeds 960, so the hand is
  // mirrored.
  float side = target.centre().x + HAND_WIDTH > app().windowSize().w ? -1 : 1;
  // Multiplies the scale that the finger already has, so that mirroring does not change its size.
  finger->scale(side * finger->scale().x, finger->scale().y);
  // A target that is taller than wide is taken for an icon with a caption. The turn is mirrored
  // along with the hand.
  if (target.h > target.w) finger->rotation(side * FLAT_TURN_DEGREES);
}

void GuideTipView::hideWhileNpcSpeaks(bool npcSpeaks) {
  // Remembered for later containers too: a pointer created while the NPC speaks stays invisible
  // until the dialogue ends.
  isVisible_ = !npcSpeaks;
  if (container_) container_->visible(isVisible_);
}

void GuideTipView::createContainer(Point at) {
  hide();
  auto container = make<Widget>();
  container->name("guidePointer");
  // A point 100 below the top of a window 640 high gets y = 540.
  container->position(at.x, app().windowSize().h - at.y);
  container->visible(isVisible_);
  layers().tipContainer->add(*container, TutorialLayer::pointer);
  container_ = container;
}
