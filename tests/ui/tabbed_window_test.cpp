/*
 * Checks the window that shows each feature as a page behind a tab. Simple test pages stand in for
 * the real panels: installPages() ties four module events to slots, and a slot makes its page when
 * the feature is opened. The page is then counted, named after its tab and placed in the window,
 * so a test can tell by the name which page is current and by the count whether one was made anew.
 */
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
// Shared by all tests in the process, so installPages() sets it back to 0 for each new game.
int openedCount = 0;

// Only remembers the inner page it was asked for, so that a test can read it back.
struct Page : BasePanel {
  int page = 0;
  Page() : BasePanel("") {}
  void jumpToTab(int number) override { page = number; }
};
void installPages(Game& game) {
  openedCount = 0;
  for (auto [type, tab] : {std::pair<BusEvent<>, PanelTab::Id>{ModuleType::bag, PanelTab::bag},
                           {ModuleType::skill, PanelTab::skill},
                           {ModuleType::lingmai, PanelTab::lingmai},
                           {ModuleType::activity, PanelTab::activity}})
    game.install<PanelSlot<Page>>(type, [tab](Page& page) {
      // Runs when a page is made, not when its tab is selected again. That is why going from skill
      // to bag and back gives a count of 2.
      ++openedCount;
      page.name("page" + std::to_string(tab));
      inTab(tab)(page);
    });
}
}  // namespace

struct TabbedWindowTest : ScreenTest {
  UIPanelContainer& window = *globalManager.uiPanelContainer;
  TabbedWindowTest() : ScreenTest({installPages}) {}
  std::string currentPage() { return window.getCurrentPanel() ? window.getCurrentPanel()->name() : ""; }
};

TEST_F(TabbedWindowTest, OpensAFeatureOnceAndKeepsItsPageBehindOtherTabs) {
  openPage(PanelTab::skill);
  auto* skill = window.getCurrentPanel();
  window.setIndex(1);
  EXPECT_EQ(currentPage(), "page101");
  // The page behind another tab is taken out of the window but stays alive. Selecting its tab
  // later must bring back the same object.
  EXPECT_FALSE(skill->parent());
  window.setIndex(3);
  EXPECT_EQ(window.getCurrentPanel(), skill);
  EXPECT_EQ(openedCount, 2);

  skill->dispose();  // if a page has closed itself, its tab opens a new one
  EXPECT_EQ(currentPage(), "");
  window.setIndex(3);
  EXPECT_EQ(currentPage(), "page103");
  // An index that opens nothing leaves the window without a current page, instead of keeping the
  // one before.
  window.setIndex(9);
  EXPECT_EQ(currentPage(), "");
  window.close();
  EXPECT_FALSE(has("page103"));
}

TEST_F(TabbedWindowTest, OpensAPageInsideATab) {
  openPage(DailyPage::quests);
  auto* daily = dynamic_cast<Page*>(window.getCurrentPanel());
  ASSERT_TRUE(daily);
  EXPECT_EQ(daily->page, DailyPage::quests);
}

TEST_F(TabbedWindowTest, ALockedTabCannotBeSelected) {
  openPage(PanelTab::bag);
  tap("tab4");
  EXPECT_EQ(currentPage(), "page101");
  // The level needed is enough by itself, and the open window must notice the change without being
  // opened again.
  selfInfo().level = NewModuleLevelConfig::lingmaiLevel;
  tap("tab4");
  EXPECT_EQ(currentPage(), "page105");
}

TEST_F(TabbedWindowTest, DotsFollowTheCountsOfTheirTab) {
  // Writes one character for each tab, a star where the dot is lit: "*---" means only the first of
  // four.
  auto dots = [&] {
    std::string seen;
    for (int tab = 1; tab <= window.getTabCount(); ++tab) seen += widget("tab" + std::to_string(tab) + "/dot").enabled() ? '*' : '-';
    return seen;
  };
  // Set before the window opens, to show that a new window reads the present counts. The later
  // changes reach a window that is already open.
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
  // installPages() has no page for friend_, which does not matter here: the check asks only
  // whether the window itself still has a parent.
  for (auto [tab, stays] : {std::pair{PanelTab::friend_, true}, std::pair{PanelTab::bag, false}}) {
    openPage(tab);
    window.changeSceneClose();
    EXPECT_EQ(window.parent() != nullptr, stays);
  }
}

TEST(TabbedWindowPicture, Looks) {
  checkScreenPicture("window", {installPages}, [] { openPage(PanelTab::bag); });
  checkScreenPicture("window_single", {installPages}, [] { openWindow({PanelTab::skill}); });
}
