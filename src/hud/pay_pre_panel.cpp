/*
 * Offers the first purchase, and its button replaces this pop-up with the recharge window.
 */
#include "hud/pay_pre_panel.h"

#include "ui/kit/prices/price_view.h"
#include "ui/kit/rewards/showcase.h"

PayPrePanel::PayPrePanel() : PopUp("payPrePanel") {
  showArt("bg", "outPic/ui_pay_Bg.png");
  showPicture("weapon", firstPurchaseWeapon());
  onTap("payBtn", [this] {
    dispose();
    openRecharge();
  });
}
