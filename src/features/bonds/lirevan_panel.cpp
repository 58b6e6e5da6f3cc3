/*
 * Shows the player's marriage on the wheel page that the oath page also uses. The constructor
 * picks the pictures and text keys, ties the buttons to other panels and listens to the two values
 * the page depends on, the marriage and the player's points. Changes in either lead to update(),
 * which redraws the page from the models, so the page keeps no copy of its own.
 */
#include "features/bonds/lirevan_panel.h"

#include "core/events/bonds.h"
#include "core/events/player.h"
#include "core/global_manager.h"
#include "core/modules.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/marry_info.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/people/bond_templates.h"
#include "data/static/people/bond_wheel.h"
#include "engine/base/divide.h"
#include "features/bonds/marry_ring_tip.h"
#include "ui/kit/prices/discount_badge.h"
#include "ui/tips/tips_manager.h"

using namespace GlobalEventType;

LirevanPanel::LirevanPanel()
    : WheelPanel({.background = "outPic/lirevanBg.png",
                  .nodeLayout = "lirevanItem",
                  .lapFrame = "icon/ui_HeartIcon.png",
                  .description = "10023",
                  .stageKeys = "LirevanPanel.text",
                  .pointsKey = "LirevanPanel.text17",
                  .costKey = "LirevanPanel.text23",
                  .topLevelKey = "LirevanPanel.text14",
                  .missingPointsKey = "LirevanPanel.text15"}) {
  // The layout is shared with OathPanel and contains the oath's picture too, which has no place
  // here.
  show("oathImage", false);
  showArt("peishi_btn", "outPic/ui_peishiIcon.png");
  set("desLayer/getBtn", texts("LirevanPanel.text20"));
  set("flowerBtn", texts("LirevanPanel.text12"));
  onTap("desLayer/getBtn", [] { modules().open(scene_showSendMarryPanel); });
  // The choice between divorce and proposal is made at the tap, so it agrees with the model even
  // if the marriage has changed since the page was built.
  onTap("giveUpBtn", [] { modules().open(models::marryInfo->isMarried() ? scene_showMarryBreakPanel : scene_showSendMarryPanel); });
  onTap("flowerBtn", [] { modules().open(scene_showSendFlowerPanel, std::nullopt); });
  onTap("peishi_btn", [] { modules().open(scene_showPeiShiPanel); });
  onTap("ringsImg", showRing);
  // The request goes out only if checkUpgrade() accepts the current level and points. The page is
  // not changed here; it follows the model's events.
  onTap("atrrLayer/getBtn", [this] {
    if (checkUpgrade(models::marryInfo->marryLevel, selfInfo().qinmidu)) BondMessageSender::sendLRUpLevel();
  });
  models::marryInfo->addEventListener(playerInfo_marryUpdate, &LirevanPanel::update, this);
  selfInfo().addEventListener(playerInfo_qinmiduUpdate, &LirevanPanel::update, this);
  showDaily([this] { update(); });
}

// The ring, the accessories button and the discount are set before the early return, because they
// must also be right for a player without a ring. Such a player sees a grey default ring and the
// description in place of the wheel.
void LirevanPanel::update() {
  auto& marriage = *models::marryInfo;
  auto* ring = allTemplates::marryTemplateList->getTemplate(marriage.marryType);
  showArt("ringsImg", ring ? "outPic/" + ring->iconPath : "outPic/marry_ring1.png");
  showGrey("ringsImg", !ring);
  show("peishi_btn", marriage.marryType > 0 && shownStage(marriage.marryLevel) > 0);
  showRingDiscount();
  if (marriage.marryType <= 0) return showDescription();

  // The level is capped, so the wheel is never asked to show one above the last.
  showWheel(std::min(marriage.marryLevel, BondWheel::MAX_LEVEL), selfInfo().qinmidu);
  set("giveUpBtn", texts(marriage.isMarried() ? "LirevanPanel.text18" : "LirevanPanel.text20"));
  showFrame("giveUpBtn", marriage.isMarried() ? "btn/quiet.png" : "btn/ui_tabBtn1_3.png");
  set("otherLabel", marriage.isMarried() ? texts(Word::partnerColon) + marriage.marryName : texts("LirevanPanel.text21"));
}

// Shows the current price of the best ring, in tenths of its full price.
void LirevanPanel::showRingDiscount() {
  // Grades rise with quality, so the highest number is the best ring.
  auto* ring = allTemplates::marryTemplateList->getTemplate(BondGradeInfo::GRADES);
  // The test for a price above 0 also protects the division below. A married player gets no badge
  // value, since there is no ring to buy.
  bool isDiscounted = ring && ring->price > 0 && models::consumenGiftInfo->marryFree && !models::marryInfo->isMarried();
  // Rounded up: a fee of 4100 against a price of 9999 gives 41000 / 9999, about 4.1, and so 5
  // tenths. The fee is widened before the multiplication to keep it from overflowing an int.
  // Without a discount the value is 0.
  int64_t tenths = isDiscounted ? divideUp(int64_t{ring->fee} * 10, ring->price) : 0;
  for (auto* badge : {"desLayer/marryfeeImage", "giveUpBtn/marryfeeImage"}) showDiscount(*this, badge, tenths);
}

// Static because it reads nothing but shared models, which lets the constructor pass it directly
// as a tap handler.
void LirevanPanel::showRing() {
  auto& marriage = *models::marryInfo;
  if (auto* ring = allTemplates::marryTemplateList->getTemplate(marriage.marryType)) globalManager.tipsManager->open<MarryRingTip>(*ring);
  else notice().showTip(texts(marriage.marryLevel < NewModuleLevelConfig::lirevanLevel ? "RoleDisplayView.text12" : "LirevanPanel.text30"));
}
