/*
 * Connects a MenuIcon with its picture on the screen. update() fetches the state and chooses
 * between countdown, claim caption and plain caption; updateDot() also runs by itself whenever the
 * red dots change.
 */
#include "hud/icons/menu_button.h"

#include "core/sounds.h"
#include "core/texts.h"
#include "data/model/system_date_info.h"
#include "engine/scene/label.h"

MenuButton::MenuButton(std::shared_ptr<MenuIcon> icon, Handler<> beforeOpening)
    : PopIconView(icon->picture, texts(icon->captionKey)), icon_(std::move(icon)) {
  name(icon_->name);
  onTap([this, beforeOpening] {
    sounds::playSound(sounds::BTN);
    // Must be set before updateDot(), so that an UntilTapped glow ends with this tap.
    icon_->tapped = true;
    updateDot();
    beforeOpening();
    icon_->open();
  });
  redDots().addEventListener(GlobalEventType::quickIcon_popData, &MenuButton::updateDot, this);
}

void MenuButton::update() {
  if (icon_->state) state_ = icon_->state();
  // Stops the countdown of the previous state, which would otherwise overwrite the new label.
  countDown_.stop();
  if (state_.secondsLeft > 0) {
    auto showTime = [this](int64_t secondsLeft) { setLabel(models::systemDateInfo->secondsToDateString8(secondsLeft)); };
    showTime(state_.secondsLeft);
    countDown_.start(static_cast<double>(state_.secondsLeft), showTime, [] { menuIcons().scheduleUpdate(); });
  } else {
    setLabel(state_.canClaim ? texts(icon_->claimCaptionKey) : "");
  }
  updateDot();
}

void MenuButton::updateDot() {
  setShowPop(redDots().any(icon_->dots));
  setEffect(glows());
}

bool MenuButton::glows() const {
  // A reward that can be claimed outranks the icon's own glow rule, but not during a countdown:
  // with 30 seconds left, the switch below decides.
  if (state_.canClaim && !state_.needsPayment && state_.secondsLeft <= 0) return true;
  switch (icon_->glow) {
    case MenuIcon::UntilTapped: return !icon_->tapped;
    case MenuIcon::Always: return true;
    case MenuIcon::WithDot: return redDots().any(icon_->dots);
    case MenuIcon::FromTwo: return redDots().count(icon_->dots.front().type) > 1;
    case MenuIcon::Never: break;
  }
  return false;
}
