/*
 * Makes one tab for each entry of copyPages() and builds a page's view the first time its tab is
 * chosen. tabPages_ translates between tab numbers, which count from 1, and page ids, and its
 * order must stay that of the captions. Views stay in pages_ while hidden, so switching back is
 * cheap, but dispose() has to release them itself.
 */
#include "features/copies/scene_try_copy_panel.h"

#include <algorithm>

#include "core/events/guide.h"
#include "core/events/player.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "engine/base/find.h"
#include "hud/copies/copy_pages.h"
#include "ui/kit/controls/red_dot.h"
#include "ui/kit/windows/tab_button.h"
#include "ui/kit/windows/tab_group.h"

SceneTryCopyPanel::SceneTryCopyPanel() : BasePanel("copyHub"), tabGroup_(put<TabGroup>("tabs", TabGroup::Column)) {
  std::vector<std::string> captions;
  for (auto& [page, entry] : copyPages().all()) {
    tabPages_.push_back(page);
    captions.push_back(texts(entry.tab.captionKey));
  }
  // The callback looks the page up in tabPages_, so the loop above has to fill that first.
  tabGroup_.setData(captions, [this](int tabNumber) { showPage(tabPages_[tabNumber - 1]); });
  for (auto [number, page] : numbered(tabPages_)) {
    TabButton& button = tabGroup_.button(number);
    button.name(formatText("copyTab%s", page));
    addRedDot(button, {copyPages().all().at(page).tab.dot});
  }

  bus().addEventListener(GlobalEventType::newly_copyTab, &SceneTryCopyPanel::jumpToTab, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &SceneTryCopyPanel::updateLevel, this);
  updateLevel();
}

// A page without a tab is ignored. A page at index 2 of tabPages_ is tab 3.
void SceneTryCopyPanel::jumpToTab(int page) {
  if (auto tab = std::ranges::find(tabPages_, page); tab != tabPages_.end())
    tabGroup_.setIndex(static_cast<int>(tab - tabPages_.begin()) + 1);
}

// The previous page is only detached: it keeps its state and its listeners.
void SceneTryCopyPanel::showPage(CopyPage::Page page) {
  for (auto& [number, view] : pages_) view->detach();
  // The lookup inserts an empty entry for a page that is new, and the reference lets build() fill
  // it in place.
  auto& view = pages_[page];
  if (!view) view = copyPages().all().at(page).build();
  at<Widget>("pageArea").add(*view);
}

// Runs again on each level event, so a tab opens as soon as the player reaches its level.
void SceneTryCopyPanel::updateLevel() {
  for (auto [number, page] : numbered(tabPages_)) tabGroup_.setTabEnable(number, selfInfo().level >= copyPages().all().at(page).tab.level);
}

// Hidden pages are no longer children of this window, so each is disposed of by hand. The map is
// moved out first, so pages_ is already empty if disposing of a page leads back here.
void SceneTryCopyPanel::dispose() {
  auto pages = std::exchange(pages_, {});
  for (auto& [number, view] : pages) view->dispose();
  sweepAwards_.reset();
  BasePanel::dispose();
}
