#include "ui/tips/quick_tip.h"

#include <algorithm>

#include "core/events/scene.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "engine/app/app.h"
#include "engine/scene/sprite.h"
#include "ui/kit/palette.h"
#include "ui/kit/text/rich_label.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/loading_view.h"

namespace {

constexpr int MOST = 3, LAYER = 10;
constexpr float FROM_RIGHT = 20, FROM_BOTTOM = 280, AROUND_TEXT = 50;
constexpr float POWER = 230;                          // which stands at the left of a window's lower edge
constexpr int RISES = 90, FADES = 60, JUST_NOW = 30;  // frames

class QuickTipText : public ImageView {
 public:
  const QuickTip::Kind kind;
  const std::string words;

  QuickTipText(std::string_view text, QuickTip::Kind aKind, float row) : kind(aKind), words(text), row_(row) {
    auto label = make<RichLabel>(app().windowSize().w - 2 * (FROM_RIGHT + AROUND_TEXT), palette::ivory, 22);
    label->setText(text, Links::None);
    frame("bar/ui_bar15.png");
    anchor(0, 0);
    size(label->size().w + 2 * AROUND_TEXT, label->size().h);  // no wider: there is a fight behind it, or a price
    position(-size().w, row);
    label->x((size().w - label->size().w) / 2);
    stays_ =
        std::max(RISES, static_cast<int>(label->size().w / 2 * label->size().h / RichLabel::LINE));  // time to read five signs a second
    add(*label);
    cascadeOpacity(true);
    ticks().addTick(&QuickTipText::tick, this);
    bus().addEventListener(GlobalEventType::scene_reConnect, &QuickTipText::loggedOut, this);
    bus().addEventListener(GlobalEventType::scene_worldEntered, &QuickTipText::dispose, this);
  }
  bool wasRead() const { return count_ > JUST_NOW; }
  // All of a window but its lower edge is to be read or pressed: there the lines stand side by side. False: it waits for room.
  bool place() {
    bool low = layers().hasWindow();
    if (low && !low_) return low_ = findRoom();
    if (!low && low_) position(-size().w, row_ + static_cast<float>(std::min(count_, RISES)));
    low_ = low;
    return true;
  }
  // The lines before it, which it never covers.
  void liftOthers() {
    if (layers().hasWindow()) return;
    auto& lines = parent()->children();
    for (auto at = std::ranges::find(lines, this, &Ref<Node>::get); at != lines.begin(); --at) {
      auto &line = static_cast<QuickTipText&>(**at), &above = static_cast<QuickTipText&>(**std::prev(at));
      above.y(std::max(above.y(), line.y() + line.size().h - 1));  // it leaves that last point in this frame if it still rises
    }
  }

 private:
  void loggedOut() {
    stays_ = RISES;
    if (wasRead()) dispose();  // else it may tell why
  }
  void tick() {
    visible(!LoadingView::isUp() && layers().fixUIContainer->parent() && place());
    if (!visible() || !onScene()) return;  // it waits to be read, also behind the announcement of a feature or a scene of the story
    if (++count_ == stays_ + FADES) return dispose();
    if (count_ >= stays_ && !parent()->children().back()->visible()) return dispose();  // another one waits for its place
    if (count_ >= stays_) return opacity(255 * (stays_ + FADES - count_) / FADES);
    if (count_ >= RISES || low_) return;
    y(y() + 1);
    liftOthers();
  }
  bool findRoom() {
    Rect place{-size().w, -FROM_BOTTOM, size().w, size().h};
    auto& lines = parent()->children();
    auto inTheWay = [&](auto& line) {
      Rect both = place.cut({line->x(), line->y(), line->size().w, line->size().h});
      return line != this && both.h > 0 && both.w > AROUND_TEXT + 1;
    };
    for (auto other = lines.begin(); (other = std::ranges::find_if(lines, inTheWay)) != lines.end();) {
      place.x = (*other)->x() + AROUND_TEXT - place.w;
      if (place.x + parent()->x() < POWER) return false;
    }
    position(place.x, place.y);
    return true;
  }
  const float row_;
  int count_ = 0, stays_ = RISES;
  bool low_ = false;
};

}  // namespace

QuickTip::QuickTip() : container_(make<Node>()) {
  container_->position(app().windowSize().w - FROM_RIGHT, FROM_BOTTOM);
  layers().tipContainer->add(*container_, LAYER);
}

bool QuickTip::show(std::string_view text, Kind kind) {
  if (text.empty() || !globalData.isShowQuickTip) return false;
  auto& lines = container_->children();
  if (std::ssize(lines) >= MOST) {
    auto saying = [](auto& line) -> auto& { return static_cast<QuickTipText&>(*line).words; };
    auto isSpare = [&](auto& line) {
      bool repeated = saying(line) == text || std::ranges::count(lines, saying(line), saying) > 1;
      return repeated || static_cast<QuickTipText&>(*line).kind == Gain;
    };
    auto spare = std::ranges::find_if(lines, isSpare);
    bool waits = layers().hasWindow() && std::ssize(lines) < 2 * MOST;
    if (spare == lines.end() && !waits && static_cast<QuickTipText&>(*lines.front()).wasRead()) spare = lines.begin();
    if (kind == Gain || (spare == lines.end() && !waits)) return false;
    if (spare != lines.end()) Ref<Node>(*spare)->dispose();
  }
  auto line = make<QuickTipText>(text, kind, RichLabel::LINE * static_cast<float>(std::max(0, MOST - 1 - static_cast<int>(lines.size()))));
  // Over a map the middle belongs to the hero; on the way in, the sides hold what there is to read.
  if (selfInfo().level == 0) line->x((app().windowSize().w - line->size().w) / 2 - container_->x());
  container_->add(*line);
  line->visible(line->place());
  line->liftOthers();
  return true;
}
