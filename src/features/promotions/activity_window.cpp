#include "features/promotions/activity_window.h"

#include <algorithm>

#include "core/paths.h"
#include "core/texts.h"
#include "data/model/system_date_info.h"
#include "engine/base/text.h"
#include "engine/scene/scroll.h"

ActivityWindow::ActivityWindow(std::string_view timeCaption) : BasePanel("openPanel") { set("timeCaption", texts(timeCaption)); }

void ActivityWindow::showTitle(const std::string& picture) { View::picture("titleImg", paths::getUISource(picture)); }

void ActivityWindow::dispose() {
  for (auto& tab : tabs_)
    if (tab.page) tab.page->dispose();
  BasePanel::dispose();
}

TabButton& ActivityWindow::addTab(int kind, const std::string& label) {
  constexpr Size SLOT{156, 60};
  constexpr float TAB_WIDTH = 142, FREE_ABOVE = 8;  // the list would cut off the first one's edge and dot
  auto button = make<TabButton>(label, TabButton::Side);
  button->name(filled("pageTab%s", kind));
  button->setWidth(TAB_WIDTH);
  button->position(SLOT.w / 2, SLOT.h / 2);
  button->onTouch([this, place = tabs_.size()](const Touch&) { setIndex(place); });
  auto slot = make<Layout>();
  slot->size(SLOT.w, SLOT.h + (tabs_.empty() ? FREE_ABOVE : 0));
  slot->add(*button);
  at<ListView>("tabList").push(*slot);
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
  if (!tab.page) tab.page = getPanel(tab.kind);
  at<Widget>("pageLayer").add(*tab.page);
  tab.page->setScroll();
  set("pageTitle", tab.label);
  showHead(tab.kind);
}

bool ActivityWindow::select(int kind) {
  for (size_t place = tabs_.size(); place-- > 0;) {
    if (tabs_[place].kind != kind) continue;
    setIndex(place);
    if (place > 0) at<ListView>("tabList").jump(0, 100.f * static_cast<float>(place) / static_cast<float>(tabs_.size() - 1));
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
