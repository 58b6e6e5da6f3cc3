/*
 * Toggles the hero between peace and club mode and labels the button with the current state. A
 * touch only sends a request over the bus; the label changes when the player info reports the new
 * mode. Leaving peace needs a minimum level and a confirmation, while the way back needs the
 * cooldown to be over.
 */
#include "hud/pk_btn.h"

#include "core/events/player.h"
#include "core/events/scene.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/goods/color_type.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/world/map_template.h"
#include "data/static/world/pk_mode_type.h"
#include "engine/base/divide.h"
#include "ui/kit/palette.h"
#include "ui/kit/windows/alert.h"

static void requestMode(PKmodeType::Mode mode) { bus().dispatch(GlobalEventType::scene_changeMode, mode); }

static void startPK() {
  // The request goes out even where fights are impossible; the tip merely follows it.
  requestMode(PKmodeType::CLUB);
  // Tells the player if nobody can be attacked on this map.
  if (!MapTemplateList::canPK(globalData.currentMapId)) notice().showTip(texts(Word::noFightsHere));
}

PkBtn::PkBtn() : View("pkBtn") {
  auto& button = at<Widget>("modeBtn");
  button.minTouchSize(60, 52);
  button.onTouch([this](const Touch& touch) {
    if (touch.phase == Phase::Began) switchMode();
  });
  modeUpdateHandler();
  selfInfo().addEventListener(GlobalEventType::playerInfo_modeUpdate, &PkBtn::modeUpdateHandler, this);
}

void PkBtn::modeUpdateHandler() {
  // Every mode other than peace is shown as "PK", not just the club mode requested here.
  bool isPeaceful = selfInfo().pvpMode == PKmodeType::PEACE;
  set("modeLabel", isPeaceful ? texts("PkBtn.text4") : "PK");
  showColour("modeLabel", isPeaceful ? palette::brightLeaf : palette::brightVermilion);
}

void PkBtn::switchMode() {
  auto& player = selfInfo();
  if (player.pvpMode == PKmodeType::PEACE) {
    if (player.level < NewModuleLevelConfig::pkModeLevel) return notice().showTip(texts("PkBtn.text1"));
    Alert::ask(*this, {.text = texts("PkBtn.text2", ColorType::FALSE_COLOR_STR, ColorType::TRUE_COLOR_STR),
                       .noAlertKey = NoAlertUtils::PKMODE_CHANGE,
                       .onOk = startPK});
    return;
  }
  // With a change date of 1000, a cooldown of 60 and a clock at 1045, 15 seconds are left. Zero or
  // less lets the request through.
  int64_t secondsLeft = player.pvpChangeDate + GlobalData::changeModeCD - serverTimeRoundedUp();
  if (secondsLeft > 0) return notice().showTip(texts("PkBtn.text3", secondsLeft));
  requestMode(PKmodeType::PEACE);
}
