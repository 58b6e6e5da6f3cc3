/*
 * Draws one yes-or-no game setting as a sliding switch. The constructor shows the stored value at
 * once; each touch that begins on the hit area then flips it in the model and slides the knob.
 */
#include "features/settings/setting_item_toggle.h"

#include "core/texts.h"
#include "data/model/game_setting.h"

namespace {
constexpr float KNOB_OFF_X = 218, KNOB_ON_X = 247;
}

SettingItemToggle::SettingItemToggle(std::string_view key, std::string_view icon) : View("SettingItemToggle"), key_(key) {
  bool on = models::gameSetting->getValue(key_);
  showFrame("icon", icon);
  set("nameLabel", models::gameSetting->getDescribe(key_));
  set("nameLabel_Copy0", texts("ChaosItemView.text15"));
  set("nameLabel_Copy1", texts("common.btnlabel83"));
  show("boardBg", on);
  at<Widget>("slider").x(on ? KNOB_ON_X : KNOB_OFF_X);
  at<Widget>("hitArea").onTouch([this](const Touch& touch) {
    if (touch.phase == Phase::Began) toggle();
  });
}

void SettingItemToggle::toggle() {
  bool on = !models::gameSetting->getValue(key_);
  models::gameSetting->setValue(key_, on);
  show("boardBg", on);
  auto& knob = at<Widget>("slider");
  // A second touch can come within the 0.1 seconds of the last move, so that move is stopped
  // before the opposite one starts.
  knob.stopActions();
  knob.run(moveTo(0.1f, {on ? KNOB_ON_X : KNOB_OFF_X, knob.y()}));
}
