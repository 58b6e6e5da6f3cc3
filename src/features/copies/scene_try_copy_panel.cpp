#include "features/copies/scene_try_copy_panel.h"

#include "core/events/guide.h"
#include "core/events/player.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "hud/copies/copy_pages.h"
#include "ui/kit/controls/red_dot.h"
#include "ui/kit/windows/tab_button.h"
#include "ui/kit/windows/tab_group.h"

namespace {
struct HubTab {
  int page;
  const char* label;
  int level;
  int dot, dotPart = 0;
};
constexpr HubTab HUB_TABS[] = {
    {CopyPage::expedition, "SceneTryCopyPanel.text1", NewModuleLevelConfig::expeditionLevel, PopType::copy3},
    {CopyPage::demons, "SceneTryCopyPanel.text2", NewModuleLevelConfig::xiangmoLevel, PopType::copy2},
    {CopyPage::purgatory, "SceneTryCopyPanel.text3", NewModuleLevelConfig::lianyuLevel, PopType::copy4},
    {CopyPage::material, "SceneTryCopyPanel.text4", NewModuleLevelConfig::materialLevel, PopType::copy1},
    {CopyPage::guard, "SceneTryCopyPanel.text5", NewModuleLevelConfig::defenedLevel, PopType::copy5, 0},
    {CopyPage::mineSweeper, "SceneTryCopyPanel.text6", NewModuleLevelConfig::mineSweeperLevel, PopType::copy5, 1},
    {CopyPage::spiritRealm, "SceneTryCopyPanel.text7", NewModuleLevelConfig::lingJingLevel, PopType::copy5, 2},
};
}  // namespace

SceneTryCopyPanel::SceneTryCopyPanel() : BasePanel("copyHub"), tabGroup_(put<TabGroup>("tabs", TabGroup::Column)) {
  std::vector<std::string> labels;
  for (auto& tab : HUB_TABS) labels.push_back(texts(tab.label));
  tabGroup_.setData(labels, [this](int page) { setTabIndex(page); });
  for (auto& tab : HUB_TABS) {
    tabGroup_.button(tab.page).name(filled("copyTab%s", tab.page));
    addRedDot(tabGroup_.button(tab.page), {{tab.dot, tab.dotPart}});
  }

  bus().addEventListener(GlobalEventType::newly_copyTab, &SceneTryCopyPanel::jumpToTab, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &SceneTryCopyPanel::updateLevel, this);
  updateLevel();
}

void SceneTryCopyPanel::jumpToTab(int page) { tabGroup_.setIndex(page); }

// A page that is left stays as it is, and keeps listening.
void SceneTryCopyPanel::setTabIndex(int page) {
  for (auto& [number, view] : pages_) view->detach();
  if (!copyPages().has(page)) return;
  auto& view = pages_[page];
  if (!view) view = copyPages().build(page);
  at<Widget>("pageArea").add(*view);
}

void SceneTryCopyPanel::updateLevel() {
  for (auto& tab : HUB_TABS) tabGroup_.setTabEnable(tab.page, selfInfo().level >= tab.level && copyPages().has(tab.page));
}

void SceneTryCopyPanel::dispose() {
  for (auto& [number, view] : std::exchange(pages_, {})) view->dispose();
  sweepAwards_.reset();
  BasePanel::dispose();
}
