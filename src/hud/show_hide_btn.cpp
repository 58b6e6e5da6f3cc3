/*
 * Flips the showOtherPlayer setting on a tap, and redraws its picture on the setting's event
 * rather than in the tap handler.
 */
#include "hud/show_hide_btn.h"

#include "core/events/settings.h"
#include "core/notice.h"
#include "core/sounds.h"
#include "core/texts.h"
#include "data/model/game_setting.h"

ShowHideBtn::ShowHideBtn() {
  name("showHideBtn");
  touchable(true);
  onTap([this] { toggle(); });
  // The listener below hears only later changes, so the first picture is set here.
  updateHideShowBtnState();
  models::gameSetting->addEventListener(GlobalEventType::setting_otherPlayer, &ShowHideBtn::updateHideShowBtnState, this);
}

void ShowHideBtn::updateHideShowBtnState() {
  frame(models::gameSetting->showOtherPlayer ? "icon/ui_copyShowIcon.png" : "icon/ui_copyHideIcon.png");
}

void ShowHideBtn::toggle() {
  sounds::playSound(sounds::BTN);
  // Worked out once, so that the setting and the tip agree.
  bool shown = !models::gameSetting->showOtherPlayer;
  models::gameSetting->setValue("showOtherPlayer", shown);
  notice().showTip(texts(shown ? "ShowHideBtn.text3" : "ShowHideBtn.text5") + texts("ShowHideBtn.text2") + texts("ShowHideBtn.text4"));
}
