#include "ui/tips/fight_change_tip.h"

#include <algorithm>

#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/paths.h"
#include "core/ticks.h"
#include "engine/app/app.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/loading_view.h"

namespace {
constexpr int FIGHT_TIP_LAYER = 99;
constexpr int64_t ADD_TIME = 80;   // frames to count up, at most
constexpr float FIGHT_TIP_Y = 84;  // below what a dialog shows
constexpr float DIGIT = 18, RESTS_AT = 35, RISES_TO = 50;
constexpr float FADING = 0.85f;  // seconds

Ref<AtlasLabel> digits() { return make<AtlasLabel>(paths::getUISource("number/ui_number2.png"), 18, 28); }
}  // namespace

FightChangeTip::FightChangeTip() : badge_(make<Sprite>()), addImg_(make<Sprite>()), valueLabel_(digits()), addLabel_(digits()) {
  badge_->frame("flag/ui_fightValue.png");
  badge_->anchor(1, 0.5f);
  badge_->cascadeOpacity(true);
  badge_->add(*valueLabel_);
  addImg_->frame("number/ui_addIcon.png");
  addImg_->cascadeOpacity(true);
  addLabel_->x(10);
  addImg_->add(*addLabel_);
  add(*badge_);
  add(*addImg_);
  scale(1.3f);
  position(app().windowSize().w / 2, FIGHT_TIP_Y);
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
  badge_->stopActions();
  addImg_->stopActions();
  addImg_->enabled(false);
  addImg_->position(DIGIT * (static_cast<float>(before.size()) - static_cast<float>(gain.size())) - 10, RESTS_AT);
  badge_->opacity(0);
  badge_->run(fadeIn(FADING));
  enabled(true);
  if (!parent()) layers().tipContainer->add(*this, FIGHT_TIP_LAYER);
  ticks().addTick(&FightChangeTip::tick, this);
}

void FightChangeTip::tick() {
  if (!enabled()) return ticks().removeTick(&FightChangeTip::tick, this);
  visible(!LoadingView::isUp() && layers().fixUIContainer->parent());  // a scene of the story has its caption there
  if (!visible() || addedValue_ == addValue_) return;
  addedValue_ = std::min(addValue_, addedValue_ + (addValue_ + ADD_TIME - 1) / ADD_TIME);
  valueLabel_->text(std::to_string(oldValue_ + addedValue_));
  if (addedValue_ == addValue_) showAdded();
}

void FightChangeTip::showAdded() {
  addImg_->enabled(true);
  addImg_->opacity(0);
  addImg_->run(sequence(fadeIn(FADING), moveTo(0.75f, {addImg_->x(), RISES_TO}), delay(1.25f), fadeOut(FADING), call([this] { hide(); })));
  badge_->run(sequence(delay(3), fadeOut(FADING)));  // a small gain is counted before the badge has come
}
