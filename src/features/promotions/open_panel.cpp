/*
 * Builds the window of the new-server activities, with a tab for each listed show type that has a
 * label. getPanel() makes the page for a show type, and showHeader() fits the title, background,
 * button and remaining time to it. Progress events update the page concerned. The tabs are built
 * only once, in the constructor, so a change of the templates or of the day closes the window
 * instead of rebuilding it.
 */
#include "features/promotions/open_panel.h"

#include "core/events/promotions.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/activities/open_info.h"
#include "data/model/red_dots.h"
#include "data/model/server_clock.h"
#include "data/model/system_date_info.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/activities/activity_period.h"
#include "data/static/activities/open_pages.h"
#include "engine/base/text.h"
#include "features/promotions/combined_wheel.h"
#include "features/promotions/exchange_page.h"
#include "features/promotions/gift_pages.h"
#include "features/promotions/goal_pages.h"
#include "features/promotions/growth_plan_page.h"
#include "features/promotions/race_page.h"
#include "features/promotions/red_packet_page.h"
#include "features/promotions/shop_pages.h"
#include "ui/kit/controls/red_dot.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/windows/ui_panel_container.h"

// Returns the text key of a tab's label, or an empty string for a show type without a page. The labels are "OpenPanel.text2" to "text23",
// "text30" and "text31".
static std::string tabLabelKey(int showType) {
  using namespace OpenPageType;
  constexpr int FIRST_LATER_PAGE = 21;
  if (showType == recharge) return Word::rechargeEvents;
  if (showType <= playerGoal) return formatText("OpenPanel.text%s", showType - 1);
  if (showType < FIRST_LATER_PAGE) return "";
  // The offsets bridge gaps in the numbering: 21 becomes "text17". Types after growthPlan skip
  // ahead, past "text24" and "text28", which this window uses for its title and for a period
  // without end.
  return formatText("OpenPanel.text%s", showType <= growthPlan ? showType - 4 : showType + 2);
}

// These shops count down to midnight instead of to the end of a template's period.
static bool isDailySale(int showType) { return showType == OpenPageType::discountShop || showType == OpenPageType::specialSale; }

OpenPanel::OpenPanel() : ActivityWindow("OpenPanel.text24") {
  auto& info = *models::openInfo;
  // The list is updated before its rows and types are read, so that the tabs and the stored rows
  // describe the same state.
  info.updateList();
  // The rows and the day are remembered so that closeIfOutdated() can tell a real change from a
  // repeated message.
  shownRows_ = info.getRows();
  shownDay_ = serverMidnight();
  info.addEventListener(GlobalEventType::playerInfo_openInfo, &OpenPanel::onProgress, this);
  info.addEventListener(GlobalEventType::playerInfo_openTemplate, &OpenPanel::closeIfOutdated, this);
  showArt("raceBackground", "outPic/ui_newRankBg.png");
  onTap("rechargeBtn", openRecharge);
  for (int showType : info.typeList) {
    std::string key = tabLabelKey(showType);
    // Besides leaving out an unlabelled tab, this keeps types without a page away from getPanel(),
    // which has no fallback for them.
    if (key.empty()) continue;
    auto& tab = addTab(showType, texts(key));
    tab.setShowGift(isDailySale(showType));
    addRedDot(tab, {Dot{PopType::open, showType}});
  }
  setIndex(0);
}

// If the requested type has no tab at present, the first tab opens instead.
void OpenPanel::jumpToTab(int showType) {
  if (!selectTabOfKind(showType)) setIndex(0);
}

Ref<OpenPage> OpenPanel::getPanel(int showType) {
  using namespace OpenPageType;
  switch (showType) {
    case recharge: return make<OpenView1>();
    case spending: return make<OpenView5>();
    case stageGoals: return make<OpenView8>();
    case discountShop: return make<DiscountShopView>(LimitedShop::newServerDiscounts);
    case specialSale: return make<DiscountShopView>(LimitedShop::newServerSpecials);
    case OpenPageType::exchange: return make<OpenView7>(OpenView7::ofNewServer);
    case playerGoal: return make<OpenView9>();
    case prestigeTitle: return make<OpenView11>();
    case growthPlan: return make<OpenView12>();
    case wheel: return make<CombinedActive2>();
    case redPackets: return make<OpenView19>();
  }
  // The remaining types belong to companions and are looked up as stage pages first, then as
  // races. The last lookup is dereferenced unchecked, so a new type with a label needs a case
  // above or an entry in the companion table.
  if (auto* pages = companionPages(&CompanionPages::stages, showType)) return make<OpenView2>(*pages);
  return make<OpenView6>(*companionPages(&CompanionPages::race, showType));
}

void OpenPanel::showHeader(int showType) {
  showTitle(formatText("outPic/open%s_title.png", showType));
  show("raceBackground", companionPages(&CompanionPages::race, showType) != nullptr);
  show("rechargeBtn", isDailySale(showType));
  showTime(showType);
}

// Daily sales end at midnight and red packets at a time kept in their own model. Other pages use
// the period of their first row, or a default period if they have no rows.
void OpenPanel::showTime(int showType) {
  constexpr std::string_view ENDED_KEY = Synonym::eventOver;
  if (isDailySale(showType)) return showTimeLeft(secondsToMidnight(), ENDED_KEY);
  if (showType == OpenPageType::redPackets) return showTimeLeft(secondsUntil(models::consumenGiftInfo->redBagEndTime), ENDED_KEY);
  auto rows = models::openInfo->getInfoByShowType(showType);
  auto period = rows.empty() ? ActivityPeriod{} : rows.front()->period();
  // The text for an endless period appears only while the period is running. Otherwise the
  // countdown is used, with its text for an ended event.
  if (period.secondsLeft(serverCalendar()) > 0 && period.isEndless()) set("timeLabel", texts("OpenPanel.text28"));
  else showTimeLeft(period.secondsLeft(serverCalendar()), ENDED_KEY);
}

// Does nothing if the event carries no id, if the id is unknown, or if the row's page is not
// found.
void OpenPanel::onProgress(std::optional<int> id) {
  auto* row = id ? models::openInfo->getTempInfoById(*id) : nullptr;
  if (auto* page = row ? findPage(row->showType) : nullptr) page->updateItem();
}

// The day is compared as well as the rows, because daily sales and countdowns go stale at midnight
// even if the templates stay the same.
void OpenPanel::closeIfOutdated() {
  if (models::openInfo->getRows() != shownRows_ || serverMidnight() != shownDay_) globalManager.uiPanelContainer->close();
}
