#include "features/tutorial/guide_yellow_board.h"

#include "core/ticks.h"
#include "engine/app/app.h"
#include "features/tutorial/pieces.h"
#include "ui/kit/windows/container_manager.h"

constexpr int FITTING = 20;

GuideYellowBoard::GuideYellowBoard() {
  name("guideHighlight");
  frame("board/ui_guideFrame.png");
  slice({29, 29, 2, 2});
}

void GuideYellowBoard::show(Rect target) { start(target.centre(), {target.w, target.h}, 3 * FITTING, false); }

void GuideYellowBoard::showTip(Point at) { start(at, {200, 200}, 30, true); }

void GuideYellowBoard::start(Point centre, Size target, int count, bool autoHide) {
  target_ = target;
  count_ = count;
  isAutoHide_ = autoHide;
  position(centre.x, app().windowSize().h - centre.y);
  resize();
  layers().tipContainer->add(*this, TutorialLayer::highlight);
  ticks().addTick(&GuideYellowBoard::tick, this);
}

void GuideYellowBoard::tick(double, int frames) {
  count_ = std::max(count_ - frames, isAutoHide_ ? 0 : FITTING);
  if (count_ == 0) return dispose();
  if (!isAutoHide_ && count_ == FITTING) ticks().removeTick(&GuideYellowBoard::tick, this);
  resize();
}

void GuideYellowBoard::resize() {
  float share = static_cast<float>(count_) / FITTING;
  constexpr float GLOW = 12;  // points by which the picture is larger than the target, because its line lies inside a glow
  size(target_.w * share + GLOW, target_.h * share + GLOW);
}
