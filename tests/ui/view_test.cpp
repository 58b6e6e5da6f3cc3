/*
 * Checks that a view built from a JSON layout fills, hides and wires its children by name. The
 * fixture registers one layout with a list, a label, a button, an image and a nested layout; the
 * tests build views from it and read the outcome back through the scene, the audio or the log.
 */
#include "ui/kit/view.h"

#include "core/paths.h"
#include "engine/scene/label.h"
#include "engine/scene/layouts.h"
#include "engine/scene/scroll.h"
#include "engine/scene/sprite.h"
#include "engine/services/services.h"
#include "tests/support/log_capture.h"
#include "tests/support/screen_test.h"
#include "ui/kit/controls/usable.h"

struct ViewTest : ScreenTest {
  ViewTest() {
    layouts().parse(paths::getUIJson("letterItem"), R"({"size": [300, 80], "children": [
      {"kind": "list", "name": "rows", "size": [300, 80]},
      {"kind": "label", "name": "title", "at": [10, 40]},
      {"kind": "button", "name": "openBtn", "at": [250, 40], "size": [20, 20], "text": "-"},
      {"kind": "image", "name": "gift", "at": [200, 40], "size": [30, 30]},
      {"kind": "layout", "name": "place", "at": [100, 0]}]})");
  }
};

// Uses the same layout as its parent, so a row has a list and a place of its own; they stay
// unfilled, because the constructor sets nothing but the title.
struct Row : View {
  explicit Row(int number) : View("letterItem") { set("title", "row ", number); }
};

TEST_F(ViewTest, FillsInTheChildrenOfItsLayout) {
  auto letter = make<View>("letterItem");
  scene().add(*letter);
  letter->set("title", "level ", 42, "!");
  letter->set("openBtn", "open");
  letter->show("gift", false);
  letter->put<Row>("place", 7);
  letter->fillList<Row>("rows", std::vector{1, 2, 3});
  // A second fill replaces the first: 3 rows, then 2, give a count of 2 and not 5.
  letter->fillList<Row>("rows", std::vector{4, 5});

  EXPECT_EQ(letter->size(), (Size{300, 80}));
  EXPECT_EQ(text("title"), "level 42!");
  EXPECT_EQ(text("openBtn"), "open");
  EXPECT_FALSE(widget("gift").enabled());
  EXPECT_EQ(text("place/title"), "row 7");
  EXPECT_EQ(letter->at<ListView>("rows").count(), 2);
}

TEST_F(ViewTest, TapsPlayASoundAndSmallButtonsHaveALargeTouchArea) {
  int taps = 0;
  auto letter = make<View>("letterItem");
  scene().add(*letter);
  letter->onTap("openBtn", [&] { ++taps; });
  letter->onTap("gift", [&] { ++taps; }, Click::Silent);
  finger.tap(widget("gift"));
  EXPECT_EQ(audio().lastEffect(), "");
  // The button is 20 wide and ends 10 from its centre, so this tap lands 10 outside its edge.
  finger.tap(widget("openBtn").windowRect().centre() + Point{20, 0});  // beside a small button
  EXPECT_EQ(taps, 2);
  EXPECT_EQ(audio().lastEffect(), "res/music/Sound1001.mp3");
}

TEST_F(ViewTest, AButtonGetsItsColourBackWhenItIsUsableAgain) {
  auto letter = make<View>("letterItem");
  auto& button = letter->at<Button>("openBtn");
  button.frame("btn/ui_tabBtn1_4.png");
  // Each state is set twice, because a repeated false must not store the replaced picture as the
  // one to restore.
  for (bool usable : {false, false, true, true}) {
    setUsable(button, usable);
    EXPECT_EQ(button.picture() == "btn/ui_tabBtn1_4.png", usable);
  }
}

TEST_F(ViewTest, AMissingChildIsLoggedAndInert) {
  LogCapture log;
  auto letter = make<View>("letterItem");
  letter->set("tilte", "typo");
  letter->onTap("noBtn", [] {});
  EXPECT_TRUE(log.has("tilte"));
  EXPECT_TRUE(log.has("noBtn"));
}
