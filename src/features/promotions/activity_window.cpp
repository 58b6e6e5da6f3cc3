#include "features/promotions/activity_window.h"

#include <algorithm>
#include <utility>

#include "core/events/player.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/system_date_info.h"
#include "engine/base/text.h"
#include "engine/scene/scroll.h"
#include "ui/kit/controls/list_rows.h"

namespace {
constexpr int TABS_IN_SIGHT = 8;
}

ActivityWindow::ActivityWindow(std::string_view timeCaption) : BasePanel("openPanel") {
  set("timeCaption", texts(timeCaption));
  showDaily([this] {
    if (current_) showHead(tabs_[*current_].kind);
  });
  selfInfo().moneyInfo.addEventListener(GlobalEventType::playerInfo_money, &ActivityWindow::followPayments, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_vip, &ActivityWindow::updatePage, this);
  followPayments();
}

// Updates the page when the player has bought or spent gold, because many gifts depend on that. Other changes of the player's money do not
// update the page: loot arrives all the time, and refilling the rows could interrupt a tap.
void ActivityWindow::followPayments() {
  auto& money = selfInfo().moneyInfo;
  if (std::pair told{money.chargeValue, money.payValue}; std::exchange(paid_, told) != told) updatePage();
}

void ActivityWindow::updatePage() {
  if (current_) tabs_[*current_].page->updateItem();
}

void ActivityWindow::showTitle(const std::string& picture) { View::picture("titleImg", paths::getUISource(picture)); }

void ActivityWindow::dispose() {
  for (auto& tab : tabs_)
    if (tab.page) tab.page->dispose();
  BasePanel::dispose();
}

TabButton& ActivityWindow::addTab(int kind, const std::string& label) {
  constexpr float TAB_WIDTH = 142;
  auto& list = at<ListView>("tabList");
  const Size slotSize{list.size().w, list.size().h / TABS_IN_SIGHT};
  auto button = make<TabButton>(label, TabButton::Side);
  button->name(filled("pageTab%s", kind));
  button->setWidth(TAB_WIDTH);
  button->position(slotSize.w / 2, slotSize.h / 2);
  button->onTouch([this, place = tabs_.size()](const Touch&) { setIndex(place); });
  auto slot = make<Layout>();
  slot->size(slotSize.w, slotSize.h);
  slot->add(*button);
  list.push(*slot);
  tabs_.push_back({kind, label, button.get()});
  show("emptyLabel", false);
  return *button;
}

void ActivityWindow::setIndex(size_t place) {
  if (place >= tabs_.size() || current_ == place) return;
  if (current_) {
    tabs_[*current_].button->setSelected(false);
    tabs_[*current_].page->detach();
  }
  current_ = place;
  auto& tab = tabs_[place];
  tab.button->setSelected(true);
  if (tab.page) tab.page->updateItem();
  else tab.page = getPanel(tab.kind);
  at<Widget>("pageLayer").add(*tab.page);
  tab.page->setScroll();
  set("pageTitle", tab.label);
  showHead(tab.kind);
}

bool ActivityWindow::select(int kind) {
  for (size_t place = tabs_.size(); place-- > 0;) {
    if (tabs_[place].kind != kind) continue;
    setIndex(place);
    scrollToRow(at<ListView>("tabList"), static_cast<int64_t>(place), tabs_.size(), TABS_IN_SIGHT);
    return true;
  }
  return false;
}

OpenPage* ActivityWindow::builtPage(int kind) const {
  auto found = std::ranges::find(tabs_, kind, &Tab::kind);
  return found == tabs_.end() ? nullptr : found->page.get();
}

void ActivityWindow::showTimeLeft(int64_t seconds, std::string_view over) {
  set("timeLabel", seconds > 0 ? models::systemDateInfo->secondsToDateString4(seconds) : texts(over));
}
