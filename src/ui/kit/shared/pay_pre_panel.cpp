#include "ui/kit/shared/pay_pre_panel.h"

#include "core/global_manager.h"
#include "core/paths.h"
#include "ui/kit/shared/price_view.h"
#include "ui/kit/shared/showcase.h"
#include "ui/kit/windows/ui_click_container.h"

void PayPrePanel::open() { globalManager.uiClickContainer->addItem(*make<PayPrePanel>()); }

PayPrePanel::PayPrePanel() : PopUp("payPrePanel") {
  picture("bg", paths::getUISource("outPic/ui_pay_Bg.png"));
  picture("weapon", weaponOfCareer());
  onTap("payBtn", [this] {
    dispose();
    openRecharge();
  });
}
