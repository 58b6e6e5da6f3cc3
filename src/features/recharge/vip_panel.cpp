/*
 * Lets the player leaf through the VIP levels, with one set of contents shared by the pages.
 * Turning a page, the event scene_vipPanelSetValue and changes of the player's level or recharge
 * total all end in showPage(), which fills the shared view and the progress for the level of that
 * page.
 */
#include "features/recharge/vip_panel.h"

#include <algorithm>

#include "core/events/player.h"
#include "core/events/recharge.h"
#include "core/modules.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/welfare/vip_template.h"
#include "engine/scene/scroll.h"
#include "features/recharge/vip_des_view.h"
#include "features/recharge/vip_progress.h"
#include "ui/kit/people/vip_icon_view.h"
#include "ui/kit/prices/price_view.h"

VipPanel::VipPanel()
    : PopUp("VipPanel"), vipIcon_(put<VipIconView>("vipIconLayer")), pages_(at<PageView>("pageView")), benefits_(make<VipDesView>()) {
  set("titleLabel", texts("VipPanel.text1"));
  showArt("totalWorthBg", "outPic/vip_totalWorthBg.png");
  pages_.pages(static_cast<int>(allTemplates::vipTemplateList->getTemplates().size()));
  pages_.addShared(*benefits_);
  pages_.onTurn([this](int pageIndex) { showPage(pageIndex); });
  onTap("leftBtn", [this] { pages_.prev(); });
  onTap("rightBtn", [this] { pages_.next(); });
  onTap("rechargeBtn", [this] {
    dispose();
    openRecharge();
  });
  // The icon ignores touches so that a tap on it reaches the layer, which has the handler.
  vipIcon_.touchable(false);
  onTap("vipIconLayer", [] { modules().open(GlobalEventType::scene_showVipTipsView, selfInfo().vipLevel); });
  closeOnMapChange();
  selfInfo().addEventListener(GlobalEventType::playerInfo_vip, &VipPanel::vipUpdateHandler, this);
  selfInfo().moneyInfo.addEventListener(GlobalEventType::playerRechargeInfo_update, &VipPanel::vipUpdateHandler, this);
  bus().addEventListener(GlobalEventType::scene_vipPanelSetValue, &VipPanel::setValue, this);
  vipUpdateHandler();
}

void VipPanel::vipUpdateHandler() {
  vipIcon_.setLevel(selfInfo().vipLevel);
  // Page indices start at 0 and levels at 1, so the player's level used as an index opens the next
  // level: at level 3, index 3 shows level 4. At the highest level setValue() falls back to the
  // last page.
  setValue(selfInfo().vipLevel);
}

void VipPanel::setValue(int pageIndex) {
  // The outer max comes last on purpose: without pages the upper bound is -1, and the result is
  // still 0.
  pageIndex = std::max(0, std::min(pageIndex, pages_.pages() - 1));
  pages_.page(pageIndex);
  // The contents are refreshed here as well, since the page may already be the current one while
  // the player's data has changed.
  showPage(pageIndex);
}

void VipPanel::showPage(int pageIndex) {
  auto& levels = *allTemplates::vipTemplateList;
  auto* shown = levels.getTemplate(pageIndex + 1);
  // A player at the highest level sees the finished progress on each page, not only on the last.
  showVipProgress(*this, selfInfo().vipLevel < levels.maxLevel() ? shown : nullptr);
  if (!shown) return;
  benefits_->setLevel(*shown);
  set("totalWorthLabel", texts("VipPanel.text2", shown->totalWorth));
}
