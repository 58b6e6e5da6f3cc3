/*
 * Runs a window in which a column of tabs picks one page at a time. A derived window calls addTab
 * for its tabs and then setIndex, which builds the page through getPanel or takes the kept one,
 * puts it on the page layer and has the header shown. The state is in tabs_ and currentIndex_.
 * Payment and VIP events reach the selected page alone, through updatePage; a page that was out of
 * view catches up when its tab is selected again.
 */
#include "features/promotions/activity_window.h"

#include <algorithm>
#include <utility>

#include "core/events/player.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/system_date_info.h"
#include "engine/base/find.h"
#include "engine/base/text.h"
#include "engine/scene/scroll.h"
#include "ui/kit/controls/list_rows.h"

namespace {
constexpr int VISIBLE_TAB_COUNT = 8;
}

ActivityWindow::ActivityWindow(std::string_view timeCaptionKey) : BasePanel("openPanel") {
  set("timeCaption", texts(timeCaptionKey));
  showDaily([this] {
    if (currentIndex_) showHeader(tabs_[*currentIndex_].kind);
  });
  selfInfo().moneyInfo.addEventListener(GlobalEventType::playerInfo_money, &ActivityWindow::refreshAfterPayment, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_vip, &ActivityWindow::updatePage, this);
  // No tab is selected yet, so this call only records the totals with which later events are
  // compared.
  refreshAfterPayment();
}

// Updates the page when the player has bought or spent gold, because many gifts depend on that. Other changes of the player's money do not
// update the page: loot arrives all the time, and refilling the rows could interrupt a tap.
void ActivityWindow::refreshAfterPayment() {
  auto& money = selfInfo().moneyInfo;
  Payments payments{.bought = money.chargeValue, .spent = money.payValue};
  if (payments == payments_) return;
  payments_ = payments;
  updatePage();
}

void ActivityWindow::updatePage() {
  if (currentIndex_) tabs_[*currentIndex_].page->updateItem();
}

void ActivityWindow::showTitle(const std::string& picture) { showArt("titleImg", picture); }

void ActivityWindow::dispose() {
  // Pages of unselected tabs are detached from the window, so they are disposed of through tabs_.
  // A tab that was never selected has no page.
  for (auto& tab : tabs_)
    if (tab.page) tab.page->dispose();
  BasePanel::dispose();
}

TabButton& ActivityWindow::addTab(int kind, const std::string& label) {
  constexpr float TAB_WIDTH = 142;
  auto& list = at<ListView>("tabList");
  const Size slotSize{list.size().w, list.size().h / VISIBLE_TAB_COUNT};
  auto button = make<TabButton>(label, TabButton::Side);
  button->name(formatText("pageTab%s", kind));
  button->setWidth(TAB_WIDTH);
  button->position(slotSize.w / 2, slotSize.h / 2);
  // The size before push_back is the index of the new tab, 0 for the first one, so the button must
  // be set up before the tab is stored.
  button->onTouch([this, index = tabs_.size()](const Touch&) { setIndex(index); });
  auto slot = make<Layout>();
  slot->size(slotSize.w, slotSize.h);
  slot->add(*button);
  list.push(*slot);
  tabs_.push_back({kind, label, button.get()});
  show("emptyLabel", false);
  return *button;
}

void ActivityWindow::setIndex(size_t index) {
  // An empty currentIndex_ equals no index, so the first selection of tab 0 passes.
  if (index >= tabs_.size() || currentIndex_ == index) return;
  if (currentIndex_) {
    tabs_[*currentIndex_].button->setSelected(false);
    tabs_[*currentIndex_].page->detach();
  }
  currentIndex_ = index;
  auto& tab = tabs_[index];
  tab.button->setSelected(true);
  // A kept page has missed the updates since it was detached. A new one gets no updateItem here,
  // so getPanel must return it already filled or waiting for its data.
  if (tab.page) tab.page->updateItem();
  else tab.page = getPanel(tab.kind);
  at<Widget>("pageLayer").add(*tab.page);
  tab.page->setScroll();
  set("pageTitle", tab.label);
  showHeader(tab.kind);
}

bool ActivityWindow::selectTabOfKind(int kind) {
  // Numbers count from 1, so 0 can mean that no tab was found. With the kinds 2, 5, 5 and a search
  // for 5, lastNumber becomes 3 and the tab with index 2 is selected.
  int lastNumber = 0;
  for (auto [number, tab] : numbered(tabs_))
    if (tab.kind == kind) lastNumber = number;
  if (lastNumber == 0) return false;
  setIndex(lastNumber - 1);
  // This also brings the tab into view if it was selected already and setIndex did nothing.
  scrollToRow(at<ListView>("tabList"), lastNumber - 1, tabs_.size(), VISIBLE_TAB_COUNT);
  return true;
}

OpenPage* ActivityWindow::findPage(int kind) const {
  auto* tab = findBy(tabs_, kind, &Tab::kind);
  return tab ? tab->page.get() : nullptr;
}

void ActivityWindow::showTimeLeft(int64_t seconds, std::string_view endedKey) {
  set("timeLabel", seconds > 0 ? models::systemDateInfo->secondsToDateString4(seconds) : texts(endedKey));
}
