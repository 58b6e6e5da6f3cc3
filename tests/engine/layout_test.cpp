#include "engine/scene/edit_box.h"
#include "engine/scene/label.h"
#include "engine/scene/layouts.h"
#include "engine/scene/scroll.h"
#include "engine/scene/sprite.h"
#include "tests/support/headless.h"
#include "tests/support/log_capture.h"

namespace {
class LayoutTest : public HeadlessTest {
 protected:
  ~LayoutTest() override { layouts().forget("test"); }
  Ref<Widget> makeLayout(std::string_view json) {
    EXPECT_TRUE(layouts().parse("test", json));
    return layouts().make("test");
  }
  LogCapture log;
};

TEST_F(LayoutTest, EachKeySetsItsProperty) {
  auto root = makeLayout(R"({ "size": [470, 300], "colour": "#10203040", "clip": true, "children": [
    { "kind": "image", "name": "background", "at": [235, 150], "size": [470, 300], "touch": true },
    { "kind": "rim", "name": "title", "text": "确定", "font": 22, "colour": "#F6EBD3", "align": "centre", "box": [200, 0] },
    { "kind": "button", "name": "okBtn", "size": [130, 50], "text": "好", "enabled": false },
    { "kind": "edit", "name": "input", "size": [100, 30], "max": 5, "hint": "名字", "text": "甲" },
    { "kind": "pages", "name": "pages", "size": [100, 30], "children": [{}, {}] },
    { "kind": "list", "name": "list", "at": [0, 0], "size": [100, 100], "gap": 5, "children": [{ "size": [9, 9] }] } ] })");
  EXPECT_EQ(log.lines(), std::vector<std::string>{});
  EXPECT_EQ(root->size(), (Size{470, 300}));
  EXPECT_EQ(dynamic_cast<Layout&>(*root).fill(), (Colour{0x10, 0x20, 0x30, 0x40}));
  EXPECT_EQ(root->at<ImageView>("background").windowRect(), (Rect{0, 0, 470, 300}));
  EXPECT_TRUE(root->at<ImageView>("background").touchable());
  EXPECT_EQ(root->at<RimLabel>("title").fontSize(), 22);
  EXPECT_EQ(root->at<RimLabel>("title").tint(), Colour::hex(0xF6EBD3));
  EXPECT_EQ(root->at<Button>("okBtn").text(), "好");
  EXPECT_FALSE(root->at<Button>("okBtn").enabled());
  EXPECT_EQ(root->at<EditBox>("input").text(), "甲");
  EXPECT_EQ(root->at<EditBox>("input").hint(), "名字");
  EXPECT_EQ(root->at<PageView>("pages").pages(), 2);
  EXPECT_EQ(root->at<ListView>("list").count(), 1);
}

TEST_F(LayoutTest, EachCopyIsIndependent) {
  makeLayout(R"({ "children": [{ "name": "a" }] })")->at<Widget>("a").name("b");
  EXPECT_NE(layouts().make("test")->find("a"), nullptr);
}

TEST_F(LayoutTest, ContainersPlaceTheirChildren) {
  struct Case {
    std::string container;
    Size size;
    std::vector<Point> places;
  };
  for (const Case& c : {Case{R"("kind": "row", "gap": 5, "pad": 2)", {54, 24}, {{2, 7}, {17, 2}, {42, 7}}},
                        Case{R"("kind": "column", "gap": [0, 5], "align": "right")", {20, 50}, {{10, 40}, {0, 15}, {10, 0}}},
                        Case{R"("kind": "grid", "columns": 2, "gap": 5)", {35, 35}, {{0, 20}, {15, 15}, {0, 0}}},
                        Case{R"("kind": "row", "size": [100, 40])", {100, 40}, {{0, 15}, {10, 10}, {30, 15}}}}) {
    auto root = makeLayout("{" + c.container +
                           R"(, "children": [{ "size": [10, 10] }, { "kind": "image", "size": [20, 20] }, { "size": [10, 10] }] })");
    EXPECT_EQ(root->size(), c.size) << c.container;
    for (size_t i = 0; i < 3; ++i) {
      Rect place = root->children()[i]->windowRect();
      EXPECT_EQ((Point{place.x, place.y}), c.places[i]) << c.container << " child " << i;
    }
  }
  EXPECT_EQ(makeLayout(R"({ "kind": "row", "children": [{ "size": [10, 10], "at": [3, -2] }] })")->children()[0]->position(),
            (Point{3, -2}));
}

TEST_F(LayoutTest, FaultsAreLoggedAndTheRestIsBuilt) {
  auto root = makeLayout(R"({ "kind": "boat", "size": "big", "sails": 3, "children": [{ "name": "a" }] })");
  EXPECT_NE(root->find("a"), nullptr);
  EXPECT_EQ(log.lines(), (std::vector<std::string>{"Layout test: unknown kind boat", "Layout test: unknown size \"big\"",
                                                   "Layout test: unknown key sails"}));
  EXPECT_FALSE(layouts().parse("test", "[1, 2"));
  EXPECT_EQ(layouts().make("res/missing.json")->size(), Size{});
  EXPECT_EQ(log.lines().back(), "No layout res/missing.json");
}
}  // namespace
