#include "hud/pk_btn.h"

#include "core/events/player.h"
#include "core/events/scene.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/system_date_info.h"
#include "data/static/goods/color_type.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/world/map_template.h"
#include "data/static/world/pk_mode_type.h"
#include "ui/kit/palette.h"
#include "ui/kit/windows/alert.h"

static void askFor(int mode) { bus().dispatch(GlobalEventType::scene_changeMode, mode); }

static void beginPK() {
  askFor(PKmodeType::CLUB);
  // Tells the player if nobody can be attacked on this map.
  if (!MapTemplateList::canPK(globalData.currentMapId)) notice().tip(texts("scene.attackTips11"));
}

PkBtn::PkBtn() : View("pkBtn") {
  auto& button = at<Widget>("modeBtn");
  button.touchRoom(60, 52);
  button.onTouch([this](const Touch& touch) {
    if (touch.phase == Phase::Began) change();
  });
  modeUpdateHandler();
  selfInfo().addEventListener(GlobalEventType::playerInfo_modeUpdate, &PkBtn::modeUpdateHandler, this);
}

void PkBtn::modeUpdateHandler() {
  bool peace = selfInfo().pvpMode == PKmodeType::PEACE;
  set("modeLabel", peace ? texts("PkBtn.text4") : "PK");
  at<Widget>("modeLabel").tint(peace ? palette::brightLeaf : palette::brightVermilion);
}

void PkBtn::change() {
  auto& player = selfInfo();
  if (player.pvpMode == PKmodeType::PEACE) {
    if (player.level < NewModuleLevelConfig::pkModeLevel) return notice().tip(texts("PkBtn.text1"));
    Alert::ask(*this, {.text = texts("PkBtn.text2", ColorType::FALSE_COLOR_STR, ColorType::TRUE_COLOR_STR),
                       .noAlertKey = NoAlertUtils::PKMODE_CHANGE,
                       .onOk = beginPK});
    return;
  }
  int64_t now = (models::systemDateInfo->getSystemTime() + 999) / 1000, until = player.pvpChangeDate + GlobalData::changeModeCD;
  if (now < until) return notice().tip(texts("PkBtn.text3", until - now));
  askFor(PKmodeType::PEACE);
}
