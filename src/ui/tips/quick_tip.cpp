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

namespace {

constexpr int MOST = 3;  // messages visible at a time; as many more can wait
constexpr float FROM_RIGHT = 20, FROM_BOTTOM = 280, AROUND_TEXT = 50;
constexpr int RISES = 90, FADES = 60, JUST_NOW = 30;  // in frames; a message counts as read when it has been visible for JUST_NOW

class QuickTipText : public ImageView {
 public:
  const QuickTip::Kind kind;
  const std::string words;

  QuickTipText(std::string_view text, QuickTip::Kind aKind, float height) : kind(aKind), words(text) {
    float width = app().windowSize().w;
    auto label = make<RichLabel>(width - 2 * (FROM_RIGHT + AROUND_TEXT), palette::ivory, 22);
    label->setText(text, Links::None);
    frame("bar/ui_bar15.png");
    anchor(0, 0);
    size(label->size().w + 2 * AROUND_TEXT, label->size().h);  // no wider than the text, because a fight may be going on behind it
    // On a map, the message is at the right, because the hero is in the middle. Before entering the world, it is in the middle, because the
    // sides contain text.
    spot_ = {selfInfo().level == 0 ? (width - size().w) / 2 : width - FROM_RIGHT - size().w, height};
    label->x((size().w - label->size().w) / 2);
    // Enough time to read five characters per second.
    stays_ = std::max(RISES, static_cast<int>(label->size().w / 2 * label->size().h / RichLabel::LINE));
    add(*label);
    cascadeOpacity(true);
    ticks().addTick(&QuickTipText::tick, this);
    bus().addEventListener(GlobalEventType::scene_reConnect, &QuickTipText::loggedOut, this);
    bus().addEventListener(GlobalEventType::scene_worldEntered, &QuickTipText::dispose, this);
  }
  bool wasRead() const { return count_ > JUST_NOW; }
  void place() {
    auto& lines = parent()->children();
    waits_ = std::ranges::find(lines, this, &Ref<Node>::get) - lines.begin() >= MOST;
    visible(!waits_ && layers().lowerRow.place(*this, LowerRow::Deed, spot_));
    waits_ |= !visible() && layers().lowerRow.isUsed();
  }
  // Moves up the previous messages, so that this one does not cover them.
  void liftOthers() {
    auto& lines = parent()->children();
    for (auto at = std::ranges::find(lines, this, &Ref<Node>::get); at != lines.begin(); --at) {
      auto &line = static_cast<QuickTipText&>(**at), &above = static_cast<QuickTipText&>(**std::prev(at));
      // One pixel less than the height, because an upper line that is still rising moves by that pixel later in this frame.
      above.spot_.y = std::max(above.spot_.y, line.spot_.y + line.size().h - 1);
    }
  }

 private:
  void loggedOut() {
    stays_ = RISES;
    if (wasRead() || waits_) dispose();  // a new message stays, because it may say why the connection was closed
  }
  void tick() {
    place();
    if (!visible() || !onScene()) return;  // pauses while it is hidden, also behind the announcement of a new feature
    if (++count_ == stays_ + FADES) return dispose();
    if (count_ >= stays_ && !parent()->children().back()->visible()) return dispose();  // makes room for a waiting message
    if (count_ >= stays_) return opacity(255 * (stays_ + FADES - count_) / FADES);
    if (count_ >= RISES) return;
    ++spot_.y;
    liftOthers();
  }
  Point spot_;  // position while no window is open
  int count_ = 0, stays_ = RISES;
  bool waits_ = false;  // waits for its turn, or for room beside a window
};

}  // namespace

QuickTip::QuickTip() : container_(make<Node>()) { layers().tipContainer->add(*container_, LowerRow::ABOVE_ALL); }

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
    if (spare == lines.end() && static_cast<QuickTipText&>(*lines.front()).wasRead()) spare = lines.begin();
    if (kind == Gain || (spare == lines.end() && std::ssize(lines) == 2 * MOST)) return false;
    if (spare != lines.end()) Ref<Node>(*spare)->dispose();
  }
  auto above = static_cast<float>(std::max<int64_t>(0, MOST - 1 - std::ssize(lines)));
  auto line = make<QuickTipText>(text, kind, FROM_BOTTOM + RichLabel::LINE * above);
  container_->add(*line);
  line->place();
  if (line->visible()) line->liftOthers();
  return true;
}
