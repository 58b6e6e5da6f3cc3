/*
 * Rebuilds the kill counter from pictures at each kill event and then lets it swell briefly.
 * setNum() discards the old children, adds the new ones and starts swell() as a frame tick, which
 * removes itself when done.
 */
#include "hud/copies/combo_kill_view.h"

#include "core/events/scene.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "engine/scene/label.h"
#include "ui/kit/palette.h"

namespace {
constexpr int SWELL_FRAMES = 20;
constexpr float LAST_DIGIT_RIGHT = -50, DIGIT_OVERLAP = 10, CAPTION_Y = -50;
}  // namespace

ComboKillView::ComboKillView() { bus().addEventListener(GlobalEventType::scene_comboKill, &ComboKillView::setNum, this); }

void ComboKillView::setNum(int count) {
  while (!children().empty()) Ref<Node>(children().back())->dispose();
  // A count of 0 leaves the view empty.
  if (count <= 0) return;
  addPicture("flag/kill_icon.png");
  auto caption = make<RimLabel>();
  caption->text(texts("ComboKillView.text1"));
  caption->fontSize(20);
  caption->tint(palette::brightGold);
  caption->y(CAPTION_Y);
  add(*caption);
  // Places digits from last to first, so 305 adds 5, 0, 3. With digits 40 wide, their right edges
  // lie at -50, -80 and -110, each overlapping its neighbour by 10.
  for (float right = LAST_DIGIT_RIGHT; count > 0; count /= 10) {
    Sprite& digit = addPicture(formatText("flag/kill_num%s.png", count % 10));
    digit.x(right - digit.size().w / 2);
    right -= digit.size().w - DIGIT_OVERLAP;
  }
  swellFramesLeft_ = SWELL_FRAMES;
  ticks().addTick(&ComboKillView::swell, this);
}

Sprite& ComboKillView::addPicture(std::string_view frame) {
  auto picture = make<Sprite>();
  picture->frame(frame);
  add(*picture);
  return *picture;
}

// The counter grows during the first half of the frames, and shrinks during the second.
void ComboKillView::swell() {
  // The step rises from 1 to 10 and falls again, so the scale peaks at 1.5; the last frame sets
  // exactly 1.
  int step = std::min(swellFramesLeft_, SWELL_FRAMES + 1 - swellFramesLeft_);
  --swellFramesLeft_;
  scale(swellFramesLeft_ == 0 ? 1 : 1 + static_cast<float>(step) / SWELL_FRAMES);
  if (swellFramesLeft_ == 0) ticks().removeTick(&ComboKillView::swell, this);
}
