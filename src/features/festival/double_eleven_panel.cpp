/*
 * Manages the tabs of the festival window and the lifetime of their pages. pagesOfToday lists what
 * is open now, and refreshTabs compares that list with pages_, carries over the views already
 * built and rebuilds the tab column if something changed. setTabIndex attaches one page at a time,
 * so pages_ is what keeps the others alive.
 */
#include "features/festival/double_eleven_panel.h"

#include <algorithm>
#include <utility>

#include "core/texts.h"
#include "data/model/red_dots.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/activities/festival_template.h"
#include "engine/base/find.h"
#include "features/festival/card_flip.h"
#include "features/festival/discount_shop.h"
#include "features/festival/double_eleven_info.h"
#include "features/festival/flash_sale.h"
#include "features/festival/group_buy.h"
#include "features/festival/recharge_tiers.h"
#include "features/festival/spending_rank.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/controls/red_dot.h"

// Also identifies the page whose tab gets the red dot.
constexpr std::string_view TIERS_PAGE_KEY = "DoubleElevenPanel.text6";

// Gives each page type a plain function of the same signature, so a Page can be listed without
// building its view.
template <class Kind>
static Ref<View> buildPage() {
  return make<Kind>();
}

DoubleElevenPanel::DoubleElevenPanel() : PopUp("doubleElevenPanel") {
  constexpr float HELP_WIDTH = 480;
  showArt("background", "outPic/doubleEleven.png");
  onHelpTap(*this, "helpBtn", "10035", HELP_WIDTH);
  showDaily([this] { refreshTabs(); });
  bus().addEventListener(GlobalEventType::doubleElevenJump, &DoubleElevenPanel::jumpToTab, this);
}

std::vector<DoubleElevenPanel::Page> DoubleElevenPanel::pagesOfToday() {
  std::vector<Page> pages;
  if (models::consumenGiftInfo->doubleEleven) {
    pages = {{"DoubleElevenPanel.text1", buildPage<DoubleElevenViewOne>},
             {"DoubleElevenPanel.text2", buildPage<DoubleElevenViewTwo>},
             {"DoubleElevenPanel.text3", buildPage<DoubleElevenViewThree>},
             {"DoubleElevenPanel.text4", buildPage<DoubleElevenFour>}};
    if (festivalDay() <= DoubleElevenSixTemplateInfo::DAYS) pages.push_back({TIERS_PAGE_KEY, buildPage<DoubleElevenSix>});
  }
  if (models::consumenGiftInfo->consumRank) pages.push_back({"DoubleElevenPanel.text5", buildPage<DoubleElevenFive>});
  return pages;
}

void DoubleElevenPanel::refreshTabs() {
  auto pages = pagesOfToday();
  // If no page is left, the old pages stay and say that their events are over.
  if (pages.empty() || std::ranges::equal(pages, pages_, {}, &Page::key, &Page::key)) return;
  // Points into pages_ and is compared with oldPage below, so pages_ must not change before the
  // loop is done.
  auto* selectedPage = tabs_ ? findNth(pages_, tabs_->selectedNumber()) : nullptr;
  int selectedTab = 1;
  for (auto [tab, page] : numbered(pages)) {
    auto* oldPage = findBy(pages_, page.key, &Page::key);
    if (!oldPage) continue;
    // Moving the view out leaves the old entry empty. The loop after this one therefore disposes
    // only the views of pages that have closed.
    page.view = std::exchange(oldPage->view, {});
    // The selection follows the page, not the number. When the tiers page closes, the ranking page
    // moves from tab 6 to tab 5 and stays selected. If the selected page itself has closed, tab 1
    // is chosen.
    if (oldPage == selectedPage) selectedTab = tab;
  }
  for (auto& page : pages_)
    if (page.view) page.view->dispose();
  pages_ = std::move(pages);
  showTabs(selectedTab);
}

void DoubleElevenPanel::showTabs(int selectedTab) {
  constexpr float TAB_WIDTH = 142;
  std::vector<std::string> labels;
  for (auto& page : pages_) labels.push_back(texts(page.key));
  clearArea(at<Widget>("tabs"));
  tabs_ = &put<TabGroup>("tabs", TabGroup::Column);
  tabs_->setData(labels, [this](int tabNumber) { setTabIndex(tabNumber); }, selectedTab, TAB_WIDTH);
  for (auto [tab, page] : numbered(pages_))
    if (page.key == TIERS_PAGE_KEY) addRedDot(tabs_->button(tab), {PopType::doubleEleven});
}

// Pages that are not selected are detached from the window, so they have to be disposed here.
void DoubleElevenPanel::dispose() {
  for (auto& page : pages_)
    if (page.view) page.view->dispose();
  PopUp::dispose();
}

void DoubleElevenPanel::jumpToTab(int tabNumber) {
  // Ignores numbers without a page. This also protects tabs_, which is null only while pages_ is
  // empty.
  if (findNth(pages_, tabNumber)) tabs_->setIndex(tabNumber);
}

void DoubleElevenPanel::setTabIndex(int tabNumber) {
  // Detached, not disposed, so that a page keeps its state until it is selected again.
  for (auto& page : pages_)
    if (page.view) page.view->detach();
  auto& page = pages_[tabNumber - 1];
  if (!page.view) page.view = page.build();
  at<Widget>("pageLayer").add(*page.view);
}
