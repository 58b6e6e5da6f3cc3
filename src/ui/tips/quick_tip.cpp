#include "ui/tips/quick_tip.h"

#include <algorithm>

#include "core/events/scene.h"
#include "core/global_data.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "engine/app/app.h"
#include "engine/scene/sprite.h"
#include "ui/kit/palette.h"
#include "ui/kit/text/rich_label.h"
#include "ui/kit/windows/container_manager.h"

namespace {

constexpr int MAX_VISIBLE_MESSAGES = 3;  // as many more can wait
constexpr float RIGHT_MARGIN = 20, BOTTOM_MARGIN = 280, TEXT_MARGIN = 50;
constexpr int RISE_FRAMES = 90, FADE_FRAMES = 60, READ_FRAMES = 30;  // after READ_FRAMES, a message counts as read

class QuickTipText : public ImageView {
 public:
  const QuickTip::Kind kind;
  const std::string message;

  QuickTipText(std::string_view text, QuickTip::Kind aKind, float height) : kind(aKind), message(text) {
    float width = app().windowSize().w;
    auto label = make<RichLabel>(width - 2 * (RIGHT_MARGIN + TEXT_MARGIN), palette::ivory, 22);
    label->setText(text, Links::None);
    frame("bar/ui_bar15.png");
    anchor(0, 0);
    size(label->size().w + 2 * TEXT_MARGIN, label->size().h);  // no wider than the text, because a fight may be going on behind it
    // On a map, the message is at the right, because the hero is in the middle. Before entering the world, it is in the middle, because the
    // sides contain text.
    positionWithoutWindow_ = {selfInfo().level == 0 ? (width - size().w) / 2 : width - RIGHT_MARGIN - size().w, height};
    label->x((size().w - label->size().w) / 2);
    // Enough time to read five characters per second.
    stayFrames_ = std::max(RISE_FRAMES, static_cast<int>(label->size().w / 2 * label->size().h / RichLabel::LINE_HEIGHT));
    add(*label);
    cascadeOpacity(true);
    ticks().addTick(&QuickTipText::tick, this);
    bus().addEventListener(GlobalEventType::scene_reConnect, &QuickTipText::onLogout, this);
    bus().addEventListener(GlobalEventType::scene_worldEntered, &QuickTipText::dispose, this);
  }
  bool wasRead() const { return shownFrames_ > READ_FRAMES; }
  void updatePosition() {
    auto& lines = parent()->children();
    isWaiting_ = std::ranges::find(lines, this, &Ref<Node>::get) - lines.begin() >= MAX_VISIBLE_MESSAGES;
    visible(!isWaiting_ && layers().lowerRow.makeRoomFor(*this, LowerRow::OwnAction, positionWithoutWindow_));
    bool isAboveQuestion = visible() && !layers().lowerRow.isUsed() && y() > positionWithoutWindow_.y;
    if (isAboveQuestion) {
      positionWithoutWindow_.y = y();
      liftOthers();
    }
    isWaiting_ |= !visible() && layers().lowerRow.isUsed();
  }
  // Moves up the previous messages, so that this one does not cover them.
  void liftOthers() {
    auto& lines = parent()->children();
    for (auto at = std::ranges::find(lines, this, &Ref<Node>::get); at != lines.begin(); --at) {
      auto &line = static_cast<QuickTipText&>(**at), &above = static_cast<QuickTipText&>(**std::prev(at));
      // Overlaps by one pixel, because a message that is still rising moves up by this pixel later in the same frame.
      above.positionWithoutWindow_.y = std::max(above.positionWithoutWindow_.y, line.positionWithoutWindow_.y + line.size().h - 1);
    }
  }

 private:
  void onLogout() {
    stayFrames_ = RISE_FRAMES;
    if (wasRead() || isWaiting_) dispose();  // a new message stays, because it may say why the connection was closed
  }
  void tick() {
    updatePosition();
    if (!visible() || !onScene()) return;  // pauses while it is hidden, also behind the announcement of a new feature
    if (++shownFrames_ == stayFrames_ + FADE_FRAMES) return dispose();
    bool isFading = shownFrames_ >= stayFrames_;
    if (isFading && !parent()->children().back()->visible()) return dispose();  // makes room for a waiting message
    if (isFading) return opacity(255 * (stayFrames_ + FADE_FRAMES - shownFrames_) / FADE_FRAMES);
    if (shownFrames_ >= RISE_FRAMES) return;
    ++positionWithoutWindow_.y;
    liftOthers();
  }
  Point positionWithoutWindow_;
  int shownFrames_ = 0;
  int stayFrames_ = RISE_FRAMES;
  bool isWaiting_ = false;  // for its turn, or for room beside a window
};

// Removes a message that the new one may replace. Returns false if the new one will not be shown.
bool makeRoomFor(std::string_view text, QuickTip::Kind kind, const std::vector<Ref<Node>>& lines) {
  if (std::ssize(lines) < MAX_VISIBLE_MESSAGES) return true;
  auto textOf = [](auto& line) -> auto& { return static_cast<QuickTipText&>(*line).message; };
  auto isReplaceable = [&](auto& line) {
    bool isRepeated = textOf(line) == text || std::ranges::count(lines, textOf(line), textOf) > 1;
    return isRepeated || static_cast<QuickTipText&>(*line).kind == QuickTip::Gain;
  };
  auto replaced = std::ranges::find_if(lines, isReplaceable);
  if (replaced == lines.end() && static_cast<QuickTipText&>(*lines.front()).wasRead()) replaced = lines.begin();
  bool isFull = replaced == lines.end() && std::ssize(lines) == 2 * MAX_VISIBLE_MESSAGES;
  if (kind == QuickTip::Gain || isFull) return false;
  if (replaced != lines.end()) (*replaced)->dispose();
  return true;
}

}  // namespace

QuickTip::QuickTip() : container_(make<Node>()) { layers().tipContainer->add(*container_, LowerRow::ABOVE_POP_UPS_Z); }

bool QuickTip::show(std::string_view text, Kind kind) {
  if (text.empty() || !globalData.isShowQuickTip) return false;
  auto& lines = container_->children();
  if (!makeRoomFor(text, kind, lines)) return false;
  auto linesBelow = static_cast<float>(std::max<int64_t>(0, MAX_VISIBLE_MESSAGES - 1 - std::ssize(lines)));
  auto line = make<QuickTipText>(text, kind, BOTTOM_MARGIN + RichLabel::LINE_HEIGHT * linesBelow);
  container_->add(*line);
  line->updatePosition();
  if (line->visible()) line->liftOthers();
  return true;
}
