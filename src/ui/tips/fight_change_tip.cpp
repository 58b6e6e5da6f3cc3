/*
 * Shows a rise of the combat value: the number counts up from the old value, then the gain appears
 * and fades. show() resets the state and registers tick(), which places the tip anew on each call
 * and counts while the tip is visible. When the full value is reached, showAdded() starts the
 * closing animation, which ends with hide(). The enabled flag marks a running tip, and tick()
 * unregisters itself once it is cleared.
 */
#include "ui/tips/fight_change_tip.h"

#include <algorithm>

#include "core/events/scene.h"
#include "core/paths.h"
#include "core/ticks.h"
#include "engine/app/app.h"
#include "engine/base/divide.h"
#include "ui/kit/windows/container_manager.h"

namespace {
constexpr int64_t ADD_TIME = 80;  // frames in which the number counts up
constexpr float FIGHT_TIP_Y = 84, FIGHT_TIP_Y_ABOVE_OFFER = 198;
constexpr float DIGIT_WIDTH = 18, BADGE_WIDTH = 75, GAIN_START_Y = 35, GAIN_END_Y = 50;
constexpr float BADGE_HEIGHT = 40, BADGE_HEIGHT_WITH_GAIN = 84;
constexpr float FADE_SECONDS = 0.85f;

Ref<AtlasLabel> makeDigits() { return make<AtlasLabel>(paths::getUISource("number/ui_number2.png"), 18, 28); }
}  // namespace

FightChangeTip::FightChangeTip()
    : band_(make<ImageView>()),
      badge_(make<Sprite>()),
      addImg_(make<Sprite>()),
      gain_(make<Node>()),
      valueLabel_(makeDigits()),
      addLabel_(makeDigits()) {
  band_->frame("bar/ui_bar15.png");
  badge_->add(*band_, -1);
  badge_->frame("flag/ui_fightValue.png");
  badge_->anchor(1, 0.5f);
  badge_->cascadeOpacity(true);
  badge_->add(*valueLabel_);
  addImg_->frame("number/ui_addIcon.png");
  addImg_->cascadeOpacity(true);
  addLabel_->x(10);
  addImg_->add(*addLabel_);
  add(*badge_);
  gain_->add(*addImg_);
  add(*gain_);
  enabled(false);
  bus().addEventListener(GlobalEventType::scene_reConnect, &FightChangeTip::hide, this);
}

void FightChangeTip::show(int64_t oldValue, int64_t increase) {
  oldValue_ = oldValue;
  addValue_ = increase;
  addedValue_ = 0;
  auto before = std::to_string(oldValue), gain = std::to_string(increase);
  valueLabel_->text(before);
  addLabel_->text(gain);
  // The tip may still be running from an earlier change. Its old sequence would otherwise call
  // hide() in the middle of the new one.
  badge_->stopActions();
  addImg_->stopActions();
  addImg_->enabled(false);
  // Starts 15 below its resting place, from which moveTo later raises it to 0.
  addImg_->position(0, GAIN_START_Y - GAIN_END_Y);
  badge_->opacity(0);
  badge_->run(fadeIn(FADE_SECONDS));
  enabled(true);
  // For 1000 with a gain of 50, the width is 75 + 18 * (4 + 2 + 4) = 255.
  size(BADGE_WIDTH + DIGIT_WIDTH * static_cast<float>(before.size() + gain.size() + 4), BADGE_HEIGHT);
  band_->size(size().w, size().h);
  band_->anchor(BADGE_WIDTH / size().w, 0.5f);
  // Needs the new texts and the new width, so it follows them.
  updatePosition();
  if (!parent()) layers().tipContainer->add(*this, LowerRow::ABOVE_POP_UPS_Z);
  ticks().addTick(&FightChangeTip::tick, this);
}

void FightChangeTip::updatePosition() {
  bool isInLowerRow = layers().lowerRow.isUsed();
  float valueWidth = DIGIT_WIDTH * static_cast<float>(valueLabel_->text().size());
  float gainWidth = DIGIT_WIDTH * static_cast<float>(addLabel_->text().size());
  // The gain rises above the badge, but stands beside it if there is little room, as below the bar of a boss that is about to strike.
  bool isGainBeside = isInLowerRow || layers().lowerRow.isHoldingBackNews();
  scale(isInLowerRow ? 0.8f : 1.3f);
  size(size().w, isGainBeside ? BADGE_HEIGHT : BADGE_HEIGHT_WITH_GAIN);
  // Keeps the middle of the badge on the tip's position at either height: 20 / 40 = 0.5 without
  // room for the gain above, 20 / 84 with it.
  anchor(BADGE_WIDTH / size().w, BADGE_HEIGHT / 2 / size().h);
  float y = layers().hasOffer() ? FIGHT_TIP_Y_ABOVE_OFFER : FIGHT_TIP_Y;
  visible(layers().lowerRow.makeRoomFor(*this, LowerRow::OwnAction, {app().windowSize().w / 2, y}));
  band_->visible(isInLowerRow);
  // Beside the badge, the opposite y cancels the rise of addImg_, so the gain stays on one line.
  gain_->position(isGainBeside ? Point{valueWidth + 20, -addImg_->y()} : Point{valueWidth - gainWidth - 10, GAIN_END_Y});
}

void FightChangeTip::tick() {
  if (!enabled()) return ticks().removeTick(&FightChangeTip::tick, this);
  updatePosition();
  // Counting waits while the tip has no room, so the player does not miss it. The second condition
  // keeps showAdded() from starting again on later ticks.
  if (!visible() || addedValue_ == addValue_) return;
  // Rounding up makes each step at least 1 and keeps the count within ADD_TIME ticks: a gain of
  // 200 rises by 3 and takes 67 ticks, the last step being cut to 2.
  addedValue_ = std::min(addValue_, addedValue_ + divideUp(addValue_, ADD_TIME));
  valueLabel_->text(std::to_string(oldValue_ + addedValue_));
  if (addedValue_ == addValue_) showAdded();
}

void FightChangeTip::showAdded() {
  addImg_->enabled(true);
  addImg_->opacity(0);
  // The sequence takes 0.85 + 0.75 + 1.25 + 0.85 = 3.7 seconds until hide() is called.
  addImg_->run(sequence(fadeIn(FADE_SECONDS), moveTo(0.75f, {}), delay(1.25f), fadeOut(FADE_SECONDS), call([this] { hide(); })));
  // The badge stays for a while, because counting up a small gain ends before the badge has faded in.
  badge_->run(sequence(delay(3), fadeOut(FADE_SECONDS)));
}
