#include "ui/tips/scene_word_tip.h"

#include <algorithm>

#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "engine/app/app.h"
#include "ui/kit/palette.h"
#include "ui/kit/windows/container_manager.h"

namespace {
constexpr float WORD_FROM_BOTTOM = 146, HEIGHT = 50, LOW = 30, NARROWEST = 139, AROUND_WORD = 20;
constexpr double LEAST_SECONDS = 3;
}  // namespace

SceneWordTip::SceneWordTip() : bg_(make<ImageView>()), label_(make<Label>()) {
  bg_->frame("bar/ui_bar21.png");
  bg_->slice({70, 25, 1, 1});
  label_->fontSize(22);
  label_->tint(palette::ivory);
  bg_->add(*label_);
  bus().addEventListener(GlobalEventType::scene_reConnect, &SceneWordTip::hide, this);
}

void SceneWordTip::show(std::string_view key) { showText(descriptions(key)); }

void SceneWordTip::showText(std::string_view text) {
  if (text.empty()) return;
  label_->text(text);
  bg_->size(std::max(label_->size().w + 2 * AROUND_WORD, NARROWEST), HEIGHT);
  left_ = std::max(LEAST_SECONDS, label_->size().w / 22 / 5.0);  // enough time to read five characters per second
  waits_ = true;
  if (bg_->parent()) return;
  layers().tipContainer->add(*bg_, LowerRow::ABOVE_ALL);
  tick(0);
  ticks().addTick(&SceneWordTip::tick, this);
}

void SceneWordTip::showStill(std::string_view text) {
  constexpr double WITHOUT_FLICKER = 0.5;  // seconds
  showText(text);
  left_ = WITHOUT_FLICKER;
  waits_ = false;
  tick(0);
}

void SceneWordTip::tick(double seconds) {
  bg_->size(bg_->size().w, layers().lowerRow.isUsed() ? LOW : HEIGHT);
  bg_->visible(layers().lowerRow.place(*bg_, LowerRow::Event, {app().windowSize().w / 2, WORD_FROM_BOTTOM}));
  if (bg_->visible() || !waits_) left_ -= seconds;
  if (left_ < 0) hide();
}

void SceneWordTip::hide() {
  bg_->detach();
  ticks().removeTick(&SceneWordTip::tick, this);
}
