/*
 * Shows one line of text that every new text replaces, and removes it when its time is up.
 * showText sets the text, the width and the reading time, and registers tick only if the line is
 * not on screen yet. From then on tick finds a place for the line in each frame, counts down
 * secondsLeft_ and finally calls hide, which undoes both steps.
 */
#include "ui/tips/scene_word_tip.h"

#include <algorithm>

#include "core/events/scene.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "engine/app/app.h"
#include "ui/kit/palette.h"
#include "ui/kit/windows/container_manager.h"

namespace {
constexpr float BOTTOM_DISTANCE = 146, DISTANCE_BELOW_CAST_BAR = 102, HEIGHT = 50, LOWER_ROW_HEIGHT = 30, MIN_WIDTH = 139, SIDE_MARGIN = 20;
constexpr double MIN_SECONDS = 3;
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
  bg_->size(std::max(label_->size().w + 2 * SIDE_MARGIN, MIN_WIDTH), HEIGHT);
  // One character is taken to be as wide as the font size of 22: a label 440 wide has 20
  // characters and stays 4 seconds. Below a width of 330 the minimum of 3 seconds applies.
  secondsLeft_ = std::max(MIN_SECONDS, label_->size().w / 22 / 5.0);  // enough time to read five characters per second
  pausesWhileHidden_ = true;
  // If the line is already attached, tick is registered too, so the new text and time are enough.
  if (bg_->parent()) return;
  layers().tipContainer->add(*bg_, LowerRow::ABOVE_POP_UPS_Z);
  tick(0);
  ticks().addTick(&SceneWordTip::tick, this);
}

void SceneWordTip::showForThisFrame(std::string_view text) {
  constexpr double HIDE_DELAY_SECONDS = 0.5;  // prevents flicker
  showText(text);
  // These two assignments must follow showText, which sets the reading time and the pausing for an
  // ordinary message.
  secondsLeft_ = HIDE_DELAY_SECONDS;
  pausesWhileHidden_ = false;
  tick(0);
}

void SceneWordTip::tick(double seconds) {
  bg_->size(bg_->size().w, layers().lowerRow.isUsed() ? LOWER_ROW_HEIGHT : HEIGHT);
  float y = layers().hasProgressBar(BaseProgressBar::Ready) ? DISTANCE_BELOW_CAST_BAR : BOTTOM_DISTANCE;
  bg_->visible(layers().lowerRow.makeRoomFor(*bg_, LowerRow::Event, {app().windowSize().w / 2, y}));
  // An ordinary message keeps its reading time while there is no room for it. A text shown per
  // frame runs out even while hidden, because its state may have ended.
  if (bg_->visible() || !pausesWhileHidden_) secondsLeft_ -= seconds;
  if (secondsLeft_ < 0) hide();
}

void SceneWordTip::hide() {
  bg_->detach();
  ticks().removeTick(&SceneWordTip::tick, this);
}
