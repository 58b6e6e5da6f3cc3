// Tabs inside a panel, drop-down lists and scroll bars.
#include "tests/support/screen_test.h"
#include "ui/kit/controls/combo_box.h"
#include "ui/kit/controls/scroll_bar.h"
#include "ui/kit/windows/tab_button.h"
#include "ui/kit/windows/tab_group.h"

using TabsTest = ScreenTest;

TEST_F(TabsTest, DisabledTabsTakeNoSpaceAndOneTabIsAlwaysSelected) {
  std::vector<int> selected;
  auto tabs = make<TabGroup>();
  scene().add(*tabs);
  tabs->position(100, 300);
  // The last argument selects tab 2 from the start, and the callback reports that before any tap.
  tabs->setData({"a", "b", "c", "d"}, [&](int tabNumber) { selected.push_back(tabNumber); }, 2);
  EXPECT_EQ(selected, std::vector{2});
  const float secondX = tabs->button(2).x();
  // The selection falls back to tab 1, which is reported too. Tab 3 moves into the gap, and its
  // second tap reports nothing because it is already selected: 2, 1, 3.
  tabs->setTabEnable(2, false);  // the selected one
  EXPECT_EQ(tabs->button(3).x(), secondX);
  finger.tap(tabs->button(3));
  finger.tap(tabs->button(3));
  EXPECT_EQ(selected, (std::vector{2, 1, 3}));
}

TEST_F(TabsTest, AComboBoxReportsTheRowFromTheBottomAndZeroForATapOutside) {
  std::string selected;
  auto open = [&](Owner& owner) {
    // Each choice adds a digit: the tap at height 130 gives 1, the one at 210 gives 3, and the one
    // outside gives 0.
    ComboBox::open(owner, {"low", "middle", "high"}, 120, {100, 100}, [&](int row) { selected += std::to_string(row); });
    app().runFrames(1);
  };
  Owner owner;
  open(owner);
  finger.tap({160, 130});
  open(owner);
  finger.tap({160, 210});
  open(owner);
  finger.tap({500, 500});
  EXPECT_EQ(selected, "130");
  {
    // The list is still open when its owner goes out of scope, and has to disappear with it.
    Owner gone;
    open(gone);
  }
  app().runFrames(2);
  EXPECT_EQ(finger.widgetAt({500, 500}), finger.widgetAt({160, 130}));  // nothing covers the scene
}

TEST_F(TabsTest, TheScrollBarShowsThePositionInTheList) {
  auto list = make<ScrollView>();
  list->position(100, 50);
  list->size(200, 300);
  scene().add(*list);
  auto slider = make<ScrollBar>(*list);
  scene().add(*slider);
  EXPECT_FALSE(slider->enabled());
  list->innerSize(200, 900);
  // y grows upwards, so 0 percent is the upper end. With a bar 100 high, 50 percent would give 50
  // + 0.5 * 200 = 150.
  for (auto [percent, share] : {std::pair{0.0f, 1.0f}, {50.0f, 0.5f}, {100.0f, 0.0f}}) {
    list->scrollToPercent(0, percent);
    app().runFrames(1);
    EXPECT_TRUE(slider->enabled());
    EXPECT_NEAR(slider->y(), 50 + share * (300 - slider->size().h), 1);
  }
}

TEST(TabsPicture, Looks) {
  // A list closes with its owner, so this one must outlive the lambda for the picture to show the
  // list.
  static Owner nobody;
  checkScreenPicture("tabs", {}, [] {
    float x = 120;
    for (auto direction : {TabGroup::Column, TabGroup::WideColumn, TabGroup::HighColumn}) {
      auto tabs = make<TabGroup>(direction);
      tabs->position(x, 560);
      tabs->setData({"全部", "装备", "材料"}, {});
      tabs->button(3).setShowPop(true);
      app().scene()->add(*tabs, 20);
      x += 180;
    }
    ComboBox::open(nobody, {"在线", "今日", "全部"}, 120, {700, 400}, {});
  });
}
