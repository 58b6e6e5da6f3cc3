// Runs the builder of the resources on small sources, and checks the screens that the engine makes from its output.
#include <gtest/gtest.h>

#include <array>
#include <cstdio>
#include <filesystem>
#include <fstream>

#include "engine/scene/label.h"
#include "engine/scene/layouts.h"
#include "engine/scene/sprite.h"
#include "tests/support/folder.h"
#include "tests/support/headless.h"

namespace {

// Gives each test a small source tree of its own. A test writes sources there, runs the builder as
// a separate program, and looks at its output or at the files in res/. The builder and some inputs
// are named by relative paths, so the tests must run in the root folder of the repository.
class BuilderTest : public HeadlessTest {
 protected:
  // The folders come first, because neither writing nor copying a file creates them.
  BuilderTest() {
    for (const char* folder : {"assets/layouts", "assets/texts", "assets/sounds", "src"})
      std::filesystem::create_directories(folder_ / folder);
    frames().add("res/GameUI_vlmr/ui1.json");  // the pictures of the game
    writeSource("config.json", "{}");
    // The descriptions in the tests use looks such as "window" and "gold", so they need the real
    // definitions.
    std::filesystem::copy_file("assets/layouts/looks.json", folder_ / "assets/layouts/looks.json");
  }
  // Replaces an existing file. The stream is destroyed at the end of the statement, so the text is
  // on disk before a build starts.
  void writeSource(const std::string& path, std::string_view text) { std::ofstream(folder_ / ("assets/" + path)) << text; }

  // Returns the builder's output.
  std::string build() {
    // The builder gets the folders of the assets, the code and the output. 2>&1 adds its error
    // stream, so complaints are in the returned text too.
    const std::string command =
        "build/test/assets/builder " + (folder_ / "assets") + " " + (folder_ / "src") + " " + (folder_ / "res") + " 2>&1";
    FILE* out = popen(command.c_str(), "r");
    std::string output;
    // fgets() delivers at most 255 characters at a time, so a long line arrives in several parts,
    // which are simply joined.
    for (std::array<char, 256> part; std::fgets(part.data(), part.size(), out);) output += part.data();
    // Waits until the builder has ended, so its files are complete when build() returns. The exit
    // status is not used: tests look for complaints in the output.
    pclose(out);
    return output;
  }
  // Takes a description the whole way: source file, build, exported file, parsed layout, widget in
  // the scene. If nothing was exported, the text is empty, and the failed expectation shows what
  // the builder said.
  Ref<Widget> screen(const std::string& description) {
    writeSource("layouts/screen.json", description);
    const std::string output = build();
    std::ifstream file(folder_ / "res/GameUI_vlmr/screen.ExportJson");
    const std::string json{std::istreambuf_iterator<char>(file), {}};
    EXPECT_TRUE(layouts().parse("screen", json)) << output;
    auto made = layouts().make("screen");
    scene().add(*made);
    return made;
  }

  TestFolder folder_;
};

// Most kinds follow from the ends of the names, such as Btn and Label, and the text may follow
// after a colon. "item{1..4}" stands for four items, and # for the number of each, so the third
// holds value3Label with the text "3".
TEST_F(BuilderTest, MakesAScreenFromAFewNames) {
  auto window = screen(R"({ "look": "window", "title": "出售", "column": [
    { "name": "infoLabel", "text": "确定吗？" },
    { "row": ["cancelBtn: 取消", { "name": "okBtn", "look": "gold", "text": "出售", "w": 160 }], "gap": 20 },
    { "grid": [{ "name": "item{1..4}", "column": ["value#Label: #"] }], "columns": 2 } ] })");
  auto &cancel = window->at<Button>("cancelBtn"), &ok = window->at<Button>("okBtn");
  EXPECT_EQ(window->at<Label>("titleLabel").text(), "出售");
  EXPECT_EQ(ok.text(), "出售");
  EXPECT_EQ(ok.picture(), "btn/ui_tabBtn1_4.png");
  EXPECT_EQ(ok.size().w, 160);
  EXPECT_EQ(cancel.position().y, ok.position().y);
  // The distance between the left edges less the width of the first button is the gap of the row.
  EXPECT_EQ(ok.windowRect().x - cancel.windowRect().x - cancel.size().w, 20);
  // y grows upwards, so what is higher on the screen has the larger y. With two columns, item3
  // begins the second row, below item1.
  EXPECT_GT(window->at<Label>("infoLabel").position().y, ok.position().y);
  EXPECT_EQ(window->at<Label>("item3/value3Label").text(), "3");
  EXPECT_LT(window->at<Widget>("item3").position().y, window->at<Widget>("item1").position().y);
  // closeBtn is not in the description: like titleLabel, it comes from the look "window".
  for (const char* name : {"closeBtn", "cancelBtn", "okBtn", "item1", "item4"}) {
    const Rect inside = window->at<Widget>(name).windowRect();
    EXPECT_GE(inside.x, 0) << name;
    EXPECT_GE(inside.y, 0) << name;
    EXPECT_LE(inside.right(), window->size().w) << name;
    EXPECT_LE(inside.top(), window->size().h) << name;
  }
}

TEST_F(BuilderTest, GivesFreeSpaceToListsAndPanels) {
  auto page = screen(R"({ "size": [500, 300], "pad": 10, "gap": 10, "row": [
    { "w": 100, "column": ["letterList"] }, { "column": ["contentPanel", { "name": "foot", "h": 40, "row": [] }] } ] })");
  // The padding leaves 480 x 280 of the 500 x 300. The list gets the whole height. Beside its 100
  // points and the gap of 10, 370 remain for the panel. Its height is 280 - 40 for the foot - 8,
  // because the inner column has the default gap and does not inherit the 10.
  EXPECT_EQ(page->at<Widget>("letterList").size(), (Size{100, 280}));
  EXPECT_EQ(page->at<Widget>("contentPanel").size(), (Size{370, 232}));
  // The foot starts at 10 + 100 + 10 = 120, and its y is the padding at the bottom.
  EXPECT_EQ(page->at<Widget>("foot").position(), (Point{120, 10}));
}

TEST_F(BuilderTest, ReportsMistakesWithTheirPlace) {
  struct Case {
    const char *file, *text, *complaint;
  };
  for (const auto& [file, text, complaint] :
       {Case{"texts/b.txt", "a.text1 = x\n", "b.txt: line 1: a.text1 is already defined in a.txt"},
        Case{"texts/b.txt", "nonsense\n", "b.txt: line 1: neither"}, Case{"layouts/x.json", "{ \"row\": [", "x.json: "},
        Case{"config.json", "{\n\"host\": \"a\"\n\"ip\": \"b\" }", "at line 3"},
        Case{"layouts/x.json", R"({ "row": ["whatever"] })", "no kind follows from the name of \"whatever\""},
        Case{"layouts/x.json", R"({ "look": "nowhere" })", "x.json: there is no look \"nowhere\""},
        Case{"layouts/x.json", R"({ "size": [90, 9], "row": [{ "name": "a", "w": 50, "row": [] }, { "name": "b", "w": 50, "row": [] }] })",
             "\"b\" reaches 18 points beyond"}}) {
    writeSource("texts/a.txt", "a.text1 = y\n");
    writeSource(file, text);
    EXPECT_NE(build().find(complaint), std::string::npos) << complaint;
    // All cases share one folder, so the mistake is replaced by something valid before the next
    // case. Otherwise its complaint could appear there as well.
    writeSource(file, std::string_view(file).starts_with("texts") ? "" : "{ \"row\": [] }");
  }
}

// In the end the source has the same name and text as in the first build. The sound must exist
// nevertheless, whatever the failed build in between did with the earlier output.
TEST_F(BuilderTest, BuildsASoundAgainAfterAMistakeIsCorrected) {
  auto rename = [&](const char* from, const char* to) { std::filesystem::rename(folder_ / from, folder_ / to); };
  writeSource("sounds/1.txt", "wood A5\n");
  build();
  rename("assets/sounds/1.txt", "assets/sounds/2.txt");
  writeSource("sounds/2.txt", "wood H9\n");
  EXPECT_NE(build().find("2.txt: "), std::string::npos);
  rename("assets/sounds/2.txt", "assets/sounds/1.txt");
  writeSource("sounds/1.txt", "wood A5\n");
  build();
  EXPECT_TRUE(std::filesystem::exists(folder_ / "res/music/1.mp3"));
}

TEST_F(BuilderTest, DeletesTheOutputOfADeletedScreen) {
  writeSource("layouts/gone.json", R"({ "row": [] })");
  build();
  std::filesystem::remove(folder_ / "assets/layouts/gone.json");
  // The source is already gone here, so this shows that only the next build removes the output.
  EXPECT_TRUE(std::filesystem::exists(folder_ / "res/GameUI_vlmr/gone.ExportJson"));
  build();
  EXPECT_FALSE(std::filesystem::exists(folder_ / "res/GameUI_vlmr/gone.ExportJson"));
}

TEST_F(BuilderTest, DeletesNoFileOutsideItsOutputFolder) {
  const auto original = std::filesystem::absolute(folder_ / "original.png");
  std::ofstream(original) << "a picture";
  // No build has run yet, so the folder for the stamp must be created here.
  std::filesystem::create_directories(folder_ / "res");
  // Of the pictures that figures.stamp lists, the builder deletes those that it no longer makes, but none outside of res/. Older
  // versions also listed such pictures.
  std::ofstream(folder_ / "res/figures.stamp") << original.string() << " 1\n";
  build();
  EXPECT_TRUE(std::filesystem::exists(original));
}

}  // namespace
