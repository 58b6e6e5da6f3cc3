/*
 * Runs one window whose pages are created only when their tab is first selected. select() detaches
 * the old page and either shows the page the tab already has or asks the feature for it, which
 * then delivers it through addPanel(), at once or later. tabs_ holds the tabs with their pages and
 * current_ the selected one. close() disposes all of it, and closeThen() puts the player's
 * confirmation before that.
 */
#include "ui/kit/windows/ui_panel_container.h"

#include "core/events/icons.h"
#include "core/global_manager.h"
#include "core/sounds.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/red_dots.h"
#include "engine/app/touches.h"
#include "engine/base/find.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/tab_button.h"
#include "ui/panel_tab.h"

namespace {
constexpr Colour SHADE{0, 0, 0, 200};
constexpr int WINDOW_Z = 9;
}  // namespace

UIPanelContainer::UIPanelContainer() : View("container") {
  makeFullScreen(SHADE);
  onClose("closeBtn", [this] { closeThen(); });
  redDots().addEventListener(GlobalEventType::quickIcon_popData, &UIPanelContainer::updateDots, this);
}

// Whatever was open is closed first, so an empty group simply leaves the window closed.
void UIPanelContainer::initTabs(const PanelTab::Group& group, std::optional<PanelTab::Id> tab) {
  close();
  if (group.empty()) return;
  bool isSinglePage = group.size() == 1;
  bool hasTitle = isSinglePage && group[0] != PanelTab::box;
  show("single_bg", hasTitle);
  show("single_bg1", hasTitle);
  set("titleLabel", hasTitle ? PanelTab::getTabTitle(group[0]) : "");
  for (auto each : group) {
    auto& info = tabs_.emplace_back(TabPanelInfo{each, {}, {}});
    // Leaves before a button is made: a single page has no row of tabs, and the title set above
    // names it instead.
    if (isSinglePage) break;
    info.btn = make<TabButton>(PanelTab::getTabTitle(each));
    info.btn->name("tab" + std::to_string(tabs_.size()));
    // The buttons stand 173 apart: the first at x = 107, the second at 280.
    info.btn->position(173.0f * static_cast<float>(tabs_.size()) - 66, 602);
    info.btn->onTap([this, each] { onTabTapped(each); });
    content().add(*info.btn);
  }
  layers().panelContainer->add(*this, WINDOW_Z);
  touches().onWindowChange(*this, Touches::LATE_TOUCH_MS);
  updateDots();
  // close() has reset current_, so select() does not take the tab for the one already shown. If
  // `tab` is not in the group, no tab is selected.
  select(tab ? find(*tab) : &tabs_.front());
}

void UIPanelContainer::updateDots() {
  for (auto& info : tabs_)
    if (info.btn) info.btn->setShowPop(redDots().any(PanelTab::getDots({info.tab})));
}

void UIPanelContainer::onTabTapped(PanelTab::Id tab) {
  sounds::playSound(sounds::BTN);
  // Only taps pass this check, which also tells the player the reason for a refusal. setIndex()
  // and initTabs() select without it.
  if (PanelTab::getCanSelect(tab)) select(find(tab));
}

void UIPanelContainer::setIndex(int tabNumber) { select(findNth(tabs_, tabNumber)); }

// Selects a tab and shows its page. If there is no page yet, handleByTab() makes the feature create one and pass it to addPanel().
void UIPanelContainer::select(TabPanelInfo* info) {
  // True if the tab had a page that has been disposed since. Selecting the current tab again then
  // requests a new page instead of returning early.
  bool isClosed = info && info->panel && !info->findPanel();
  if (info && info->tab == current_ && !isClosed) return;
  if (TabPanelInfo* old = find(current_)) {
    if (old->btn) old->btn->setSelected(false);
    if (BasePanel* panel = old->findPanel()) panel->detach();
  }
  // Must be set before handleByTab(), because the feature may call addPanel() during that call,
  // and addPanel() shows only the page of the current tab.
  current_ = info ? info->tab : PanelTab::Id{};
  if (!info) return;
  if (info->btn) info->btn->setSelected(true);
  if (BasePanel* panel = info->findPanel()) showPage(info->tab, *panel);
  else PanelTab::handleByTab(info->tab);
}

void UIPanelContainer::addPanel(PanelTab::Id tab, BasePanel& panel) {
  TabPanelInfo* info = find(tab);
  if (!info) return;
  info->panel = panel;
  if (tab == current_) showPage(tab, panel);  // a page that comes too late is shown when its tab is selected again
}

void UIPanelContainer::showPage(PanelTab::Id tab, BasePanel& panel) {
  content().add(panel);
  panel.showTab(tab);
}

BasePanel* UIPanelContainer::getCurrentPanel() const {
  auto* info = findBy(tabs_, current_, &TabPanelInfo::tab);
  return info ? info->findPanel() : nullptr;
}

UIPanelContainer::TabPanelInfo* UIPanelContainer::find(PanelTab::Id tab) { return findBy(tabs_, tab, &TabPanelInfo::tab); }

void UIPanelContainer::close() {
  // The members are emptied before anything is disposed, so code that runs during the disposal
  // finds a window without tabs.
  auto tabs = std::exchange(tabs_, {});
  current_ = {};
  for (auto& info : tabs) {
    if (info.btn) info.btn->dispose();
    if (info.panel) info.panel->dispose();
  }
  detach();
}

void UIPanelContainer::closeThen(std::function<void()> next) {
  // confirmLeaving may run this later or not at all, so nothing is closed before the player has
  // agreed.
  auto closeAndContinue = [this, next = std::move(next)] {
    close();
    if (next) next();
  };
  if (confirmLeaving) confirmLeaving(closeAndContinue);
  else closeAndContinue();
}

void UIPanelContainer::changeSceneClose() {
  if (current_ != PanelTab::friend_) close();
}

void openWindow(const PanelTab::Group& group) {
  globalManager.uiPanelContainer->closeThen([group] { globalManager.uiPanelContainer->initTabs(group); });
}

void openPage(WindowPage target) {
  auto [tab, page] = target;
  if (tab == PanelTab::league && selfInfo().uniteId == 0) return openPage(PanelTab::leagueList);
  UIPanelContainer& window = *globalManager.uiPanelContainer;
  window.closeThen([=, &window] {
    window.initTabs(PanelTab::tabsInWindowOf(tab), tab);
    // There is no current page yet if the feature delivers it after initTabs() has returned. The
    // jump to the inner page is then skipped.
    if (BasePanel* panel = window.getCurrentPanel(); panel && page) panel->jumpToTab(page);
  });
}
