/*
 * Closes the shops that were not asked for, then opens the one that was.
 */
#include "features/shop/shop_module.h"

#include "core/global_manager.h"
#include "ui/kit/windows/ui_panel_container.h"

void ShopModule::configure(int page) {
  globalManager.uiPanelContainer->close();
  if (page != MYSTICAL) mystical_.close();
  if (page != VIP_MALL) vipMall_.close();
  if (page == MYSTICAL || page == VIP_MALL) store_.close();

  // For example, 3 selects a store tab, 9 and 10 open the malls, and 11 is looked up as goods.
  if (page == MYSTICAL) mystical_.open();
  else if (page == VIP_MALL) vipMall_.open();
  else if (page > LAST_PAGE) store_.open().showGoods(page);
  else store_.open().setIndex(page);
}
