/*
 * Shows the weapon of the first purchase; the button closes the pop-up, then opens the recharge.
 */
#include "ui/kit/shared/pay_pre_panel.h"

#include "ui/kit/shared/price_view.h"
#include "ui/kit/shared/showcase.h"

PayPrePanel::PayPrePanel() : PopUp("payPrePanel") {
  showArt("bg", "outPic/ui_pay_Bg.png");
  showPicture("weapon", firstPurchaseWeapon());
  onTap("payBtn", [this] {
    dispose();
    openRecharge();
  });
}
