#include "ui/tips/fight_change_tip.h"

#include <algorithm>

#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/paths.h"
#include "core/ticks.h"
#include "engine/app/app.h"
#include "ui/kit/windows/container_manager.h"

namespace {
constexpr int64_t ADD_TIME = 80;  // maximum number of frames for counting up
constexpr float FIGHT_TIP_Y = 84, ABOVE_OFFERS = 190;
constexpr float DIGIT = 18, RESTS_AT = 35, RISES_TO = 50;
constexpr float BADGE = 75;      // width of the badge at the left
constexpr float FADING = 0.85f;  // seconds

Ref<AtlasLabel> digits() { return make<AtlasLabel>(paths::getUISource("number/ui_number2.png"), 18, 28); }
}  // namespace

FightChangeTip::FightChangeTip()
    : band_(make<ImageView>()),
      badge_(make<Sprite>()),
      addImg_(make<Sprite>()),
      gain_(make<Node>()),
      valueLabel_(digits()),
      addLabel_(digits()) {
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
  badge_->stopActions();
  addImg_->stopActions();
  addImg_->enabled(false);
  addImg_->position(0, RESTS_AT - RISES_TO);
  badge_->opacity(0);
  badge_->run(fadeIn(FADING));
  enabled(true);
  size(BADGE + DIGIT * static_cast<float>(before.size() + gain.size() + 4), 40);
  anchor(BADGE / size().w, 0.5f);
  band_->size(size().w, size().h);
  band_->anchor(anchor().x, anchor().y);
  place();
  if (!parent()) layers().tipContainer->add(*this, LowerRow::ABOVE_ALL);
  ticks().addTick(&FightChangeTip::tick, this);
}

void FightChangeTip::place() {
  bool low = layers().lowerRow.isUsed();
  float digits = DIGIT * static_cast<float>(valueLabel_->text().size()), gained = DIGIT * static_cast<float>(addLabel_->text().size());
  scale(low ? 0.8f : 1.3f);
  visible(layers().lowerRow.place(*this, LowerRow::Deed, {app().windowSize().w / 2, layers().hasOffer() ? ABOVE_OFFERS : FIGHT_TIP_Y}));
  band_->visible(low);
  gain_->position(low ? Point{digits + 20, -addImg_->y()} : Point{digits - gained - 10, RISES_TO});
}

void FightChangeTip::tick() {
  if (!enabled()) return ticks().removeTick(&FightChangeTip::tick, this);
  place();
  if (!visible() || addedValue_ == addValue_) return;
  addedValue_ = std::min(addValue_, addedValue_ + (addValue_ + ADD_TIME - 1) / ADD_TIME);
  valueLabel_->text(std::to_string(oldValue_ + addedValue_));
  if (addedValue_ == addValue_) showAdded();
}

void FightChangeTip::showAdded() {
  addImg_->enabled(true);
  addImg_->opacity(0);
  addImg_->run(sequence(fadeIn(FADING), moveTo(0.75f, {}), delay(1.25f), fadeOut(FADING), call([this] { hide(); })));
  // The badge stays for a while, because counting up a small gain ends before the badge has faded in.
  badge_->run(sequence(delay(3), fadeOut(FADING)));
}
