#include "core/events/modules.h"
#include "core/global_manager.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/red_dots.h"
#include "data/static/hero/new_module_level_config.h"
#include "tests/support/screen_test.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

namespace {
int opened = 0;

struct Page : BasePanel {
  int page = 0;
  Page() : BasePanel("") {}
  void jumpToTab(int number) override { page = number; }
};
void installPages(Game& game) {
  opened = 0;
  for (auto [type, tab] : {std::pair<EventType<>, int>{ModuleType::bag, PanelTab::bag},
                           {ModuleType::skill, PanelTab::skill},
                           {ModuleType::lingmai, PanelTab::lingmai}})
    game.keep<PanelSlot<Page>>(type, [tab](Page& page) {
      ++opened;
      page.name("page" + std::to_string(tab));
      inTab(tab)(page);
    });
}
}  // namespace

struct TabbedWindowTest : ScreenTest {
  UIPanelContainer& window = *globalManager.uiPanelContainer;
  TabbedWindowTest() : ScreenTest({installPages}) {}
  std::string shown() { return window.getCurrentPanel() ? window.getCurrentPanel()->name() : ""; }
};

TEST_F(TabbedWindowTest, OpensAFeatureOnceAndKeepsItsPageBehindOtherTabs) {
  openPage(PanelTab::skill, 3);
  auto* skill = dynamic_cast<Page*>(window.getCurrentPanel());
  ASSERT_TRUE(skill);
  EXPECT_EQ(skill->page, 3);
  window.setIndex(1);
  EXPECT_EQ(shown(), "page101");
  EXPECT_FALSE(skill->parent());
  window.setIndex(3);
  EXPECT_EQ(window.getCurrentPanel(), skill);
  EXPECT_EQ(opened, 2);

  skill->dispose();  // if a page has closed itself, its tab opens a new one
  EXPECT_EQ(shown(), "");
  window.setIndex(3);
  EXPECT_EQ(shown(), "page103");
  window.setIndex(9);
  EXPECT_EQ(shown(), "");
  window.close();
  EXPECT_FALSE(scene().find("page103"));
}

TEST_F(TabbedWindowTest, ALockedTabCannotBeSelected) {
  openPage(PanelTab::bag);
  tap("tab4");
  EXPECT_EQ(shown(), "page101");
  selfInfo().level = NewModuleLevelConfig::lingmaiLevel;
  tap("tab4");
  EXPECT_EQ(shown(), "page105");
}

TEST_F(TabbedWindowTest, DotsFollowTheCountsOfTheirTab) {
  auto dots = [&] {
    std::string seen;
    for (int tab = 1; tab <= window.getTabCount(); ++tab) seen += widget("tab" + std::to_string(tab) + "/dot").enabled() ? '*' : '-';
    return seen;
  };
  redDots().set(PopType::achievement, 1);
  openPage(PanelTab::activity);
  EXPECT_EQ(dots(), "*---");
  redDots().set(PopType::copy3, 2);
  redDots().set(PopType::sign, 5);
  EXPECT_EQ(dots(), "**--");
  redDots().set(PopType::achievement, 0);
  EXPECT_EQ(dots(), "-*--");
}

TEST_F(TabbedWindowTest, OnlyThePageOfFriendsStaysOpenWhenTheMapChanges) {
  for (auto [tab, stays] : {std::pair{PanelTab::friend_, true}, std::pair{PanelTab::bag, false}}) {
    openPage(tab);
    window.changeSceneClose();
    EXPECT_EQ(window.parent() != nullptr, stays);
  }
}

TEST(TabbedWindowPicture, Looks) {
  screenPicture("window", {installPages}, [] { openPage(PanelTab::bag); });
  screenPicture("window_single", {installPages}, [] { openWindow({PanelTab::skill}); });
}
