/*
 * Animates a frame by shrinking it a little with each frame drawn. start() sets the size and place
 * and registers tick(), which lowers twentieths_ until the frame fits the target and then stops,
 * or, for a flash, until it reaches 0 and the view disposes of itself.
 */
#include "features/tutorial/guide_yellow_board.h"

#include "core/ticks.h"
#include "engine/app/app.h"
#include "features/tutorial/tutorial_parts.h"
#include "ui/kit/windows/container_manager.h"

// 60 twentieths are three times the target's size, and 30 are one and a half times.
constexpr int TARGET_TWENTIETHS = 20, FIRST_TWENTIETHS = 60, FLASH_TWENTIETHS = 30;

GuideYellowBoard::GuideYellowBoard() {
  name("guideHighlight");
  frame("board/ui_guideFrame.png");
  slice({29, 29, 2, 2});
}

void GuideYellowBoard::show(Rect target) { start(target.centre(), {target.w, target.h}, FIRST_TWENTIETHS, false); }

void GuideYellowBoard::showTip(Point centre) { start(centre, {200, 200}, FLASH_TWENTIETHS, true); }

void GuideYellowBoard::start(Point centre, Size target, int twentieths, bool isFlash) {
  target_ = target;
  twentieths_ = twentieths;
  isAutoHide_ = isFlash;
  position(centre.x, app().windowSize().h - centre.y);
  updateSize();
  layers().tipContainer->add(*this, TutorialLayer::highlight);
  ticks().addTick(&GuideYellowBoard::tick, this);
}

void GuideYellowBoard::tick(double, int frames) {
  // The lower limit catches a tick that spans several frames: from 22, a step of 5 ends at exactly
  // 20, so the comparisons below still match.
  twentieths_ = std::max(twentieths_ - frames, isAutoHide_ ? 0 : TARGET_TWENTIETHS);
  if (twentieths_ == 0) return dispose();
  if (!isAutoHide_ && twentieths_ == TARGET_TWENTIETHS) ticks().removeTick(&GuideYellowBoard::tick, this);
  updateSize();
}

void GuideYellowBoard::updateSize() {
  float scale = static_cast<float>(twentieths_) / TARGET_TWENTIETHS;
  constexpr float GLOW_WIDTH = 12;  // points by which the picture is larger than the target, because its line lies inside a glow
  // A target 100 wide starts at 100 * 3 + 12 = 312 and ends at 112.
  size(target_.w * scale + GLOW_WIDTH, target_.h * scale + GLOW_WIDTH);
}
