/*
 * Shows the player's oath on the wheel page shared with marriage. The constructor supplies the
 * oath's pictures and texts, ties the buttons to the oath pop-ups and the garden, and listens to
 * the oath model. update() then draws either the description or the wheel, depending on whether
 * the player has a token.
 */
#include "features/bonds/oath_panel.h"

#include "core/events/bonds.h"
#include "core/modules.h"
#include "core/texts.h"
#include "data/model/people/oath_info.h"
#include "features/bonds/oath_pop_ups.h"
#include "protocol/bonds.h"

using namespace GlobalEventType;

OathPanel::OathPanel()
    : WheelPanel({.background = "outPic/oathBg.png",
                  .nodeLayout = "oathItem",
                  .lapFrame = "icon/ui_oath.png",
                  .description = "10030",
                  .stageKeys = "OathPanel.text",
                  .pointsKey = "OathPanel.text18",
                  .costKey = "OathPanel.text17",
                  .topLevelKey = "OathPanel.text14",
                  .missingPointsKey = "OathPanel.text15"}) {
  // These two widgets of the shared layout belong to the marriage page.
  for (auto* ofMarriage : {"peishi_btn", "ringsImg"}) show(ofMarriage, false);
  showArt("oathImage", "outPic/oath_Image.png");
  set("desLayer/getBtn", texts("OathPanel.text13"));
  set("flowerBtn", texts("OathPanel.text12"));
  onTap("desLayer/getBtn", [] { modules().open(scene_showSendOathPanel); });
  // One button serves both directions, leaving the oath or proposing one; which applies is decided
  // at the tap.
  onTap("giveUpBtn", [] { modules().open(models::oathInfo->isSworn() ? scene_showOathBreakPanel : scene_showSendOathPanel); });
  onTap("flowerBtn", [] { modules().open(showTaoYuanPanel); });
  onTap("oathImage", [] { showOathTokenTip(models::oathInfo->oathType); });
  onTap("atrrLayer/getBtn", [this] {
    if (checkUpgrade(models::oathInfo->oathLevel, models::oathInfo->oathValue)) BondMessageSender::sendOathUpLevel();
  });
  models::oathInfo->addEventListener(playerInfo_oathUpdate, &OathPanel::update, this);
  // The listener reports later changes only, so the page is drawn once here from what the model
  // already holds.
  update();
  // Asks the server for the garden's data, which the page itself does not wait for.
  CommonMessageAdder::sendTaoYuanInfo();
}

void OathPanel::update() {
  auto& oath = *models::oathInfo;
  show("oathImage", oath.oathType > 0);
  // Without a token there is no wheel to draw, so the rest of the method can rely on having one.
  if (oath.oathType <= 0) return showDescription();
  showWheel(oath.oathLevel, oath.oathValue);
  set("giveUpBtn", texts(oath.isSworn() ? "OathPanel.text19" : "OathPanel.text20"));
  showFrame("giveUpBtn", oath.isSworn() ? "btn/quiet.png" : "btn/ui_tabBtn1_3.png");
  set("otherLabel", oath.isSworn() ? oath.oathName : "");
}
