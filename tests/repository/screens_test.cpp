// Every layout must have the children that its code asks for, and all its texts must be legible.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <regex>
#include <sstream>

#include "core/paths.h"
#include "engine/draw/textures.h"
#include "engine/scene/label.h"
#include "engine/scene/layouts.h"
#include "engine/scene/sprite.h"
#include "tests/support/headless.h"
#include "tests/support/legible.h"
#include "tests/support/log_capture.h"

namespace {

namespace fs = std::filesystem;

constexpr float OVER_THE_EDGE = 30;  // a close button overlaps the corner of its window

std::vector<std::string> screens() {
  std::vector<std::string> all;
  for (auto& entry : fs::directory_iterator(paths::getUIPath()))
    if (entry.path().extension() == ".ExportJson") all.push_back(entry.path().stem());
  return all;
}

// Returns the names of the children that reach beyond the edge of their screen.
std::string beyond(const Node& node, const Rect& screen) {
  std::string names;
  for (auto& child : node.children()) {
    if (child->name() == "windowShadow") continue;  // the shadow lies around the window
    Rect place = child->windowRect(), inside = place.intersection(screen);
    if (!place.empty() && (inside.w < place.w - OVER_THE_EDGE || inside.h < place.h - OVER_THE_EDGE)) names += child->name() + " ";
    names += beyond(*child, screen);
  }
  return names;
}

std::string sourceOf(const fs::path& file) {
  std::ostringstream text;
  text << std::ifstream(file).rdbuf();
  return text.str();
}

// Returns the first group of each match.
std::vector<std::string> found(const std::string& text, const char* pattern) {
  std::regex expression(pattern);
  std::vector<std::string> all;
  for (std::sregex_iterator match(text.begin(), text.end(), expression), end; match != end; ++match) all.push_back((*match)[1]);
  return all;
}

class WideTest : public HeadlessTest {
 protected:
  explicit WideTest(int width = 1280, int height = 720) : HeadlessTest({.width = width, .height = height}) {}
};

void expectLegible(Scene& scene) {
  frames().setLooseFolder(paths::getUIPath());
  frames().add(paths::getUISource("ui1.json"));
  LogCapture log;
  for (auto& name : screens()) {
    auto screen = layouts().make(paths::getUIJson(name));
    scene.add(*screen);
    screen->position((app().windowSize().w - screen->size().w) / 2, (app().windowSize().h - screen->size().h) / 2);
    EXPECT_EQ(findIllegibleTexts(*screen), "") << name;
    // A smaller layout that takes no touches is a part of another screen. Its children may reach beyond its edge.
    const bool board = screen->touchable() || screen->size().w >= 960;
    EXPECT_EQ(board ? beyond(*screen, screen->windowRect()) : "", "") << name;
    screen->dispose();
  }
  EXPECT_EQ(log.lines(), std::vector<std::string>());
}

}  // namespace

using ScreensTest = HeadlessTest;
using WideScreensTest = WideTest;

TEST_F(ScreensTest, AreCheckedForIllegibleTexts) {
  struct Case {
    const char *text, *complaint;
    Point at;
  };
  for (auto& [text, complaint, at] :
       {Case{"好", "", {480, 400}}, Case{"好", "is written over", {480, 310}}, Case{"好", "is cut off", {2, 300}},
        Case{"一二三四五六七八九十", "is wider than its button", {480, 500}}}) {
    auto board = make<Layout>();
    auto words = make<Label>(), more = make<Label>();
    words->text("字字字");
    words->position(480, 300);
    board->add(*words);
    more->text(text);
    if (std::string_view(complaint).ends_with("button")) {
      auto narrow = make<Button>();
      narrow->size(60, 40);
      narrow->position(at);
      narrow->text(text);
      board->add(*narrow);
    } else {
      more->position(at);
      board->add(*more);
    }
    scene().add(*board);
    std::string complaints = findIllegibleTexts(*board);
    EXPECT_EQ(complaints.empty(), !*complaint) << complaints;
    EXPECT_NE(complaints.find(complaint), complaints.npos) << complaints;
    board->dispose();
  }
}

TEST_F(ScreensTest, AreLegibleAndKeepWithinTheirWindows) { expectLegible(scene()); }
TEST_F(WideScreensTest, AreLegibleAndKeepWithinTheirWindows) { expectLegible(scene()); }

// If a panel let taps through, a tap on the goals of a dungeon would make the hero walk to the ground below them.
TEST_F(ScreensTest, LetNoTapThroughThePanelsOfDungeons) {
  auto letsThrough = [](auto& part) {
    auto* board = dynamic_cast<Widget*>(part.get());
    return board && board->picture().ends_with("hud.png") && !board->touchable();
  };
  for (auto& entry : fs::recursive_directory_iterator("src")) {
    if (entry.path().extension() != ".cpp") continue;
    for (auto& name : found(sourceOf(entry.path()), R"re(FollowPanel\("(\w+)")re")) {
      auto panel = layouts().make(paths::getUIJson(name));
      for (auto& child : panel->children()) {
        auto* part = dynamic_cast<Widget*>(child.get());
        EXPECT_TRUE((part && part->touchable()) || std::ranges::none_of(child->children(), letsThrough)) << name;
      }
    }
  }
}

TEST_F(ScreensTest, HaveEveryChildThatTheirCodeAsksFor) {
  // The name of a child is the first argument of most functions of View, or the second one of a function that gets the View.
  std::string functions = "at";
  for (auto& name : found(sourceOf("src/ui/kit/view.h"), R"re(\b([a-z]\w*)\(std::string_view)re")) functions += "|" + name;
  const std::string request = R"re((?:[^.>\w](?:)re" + functions + R"re()(?:<[\w<>:]+>)?\(|\w\(\*this, )"([A-Za-z][\w/]*)"[,)])re";

  std::vector<Ref<Widget>> allLayouts;
  for (auto& name : screens()) allLayouts.push_back(layouts().make(paths::getUIJson(name)));
  for (auto& entry : fs::recursive_directory_iterator("src")) {
    if (entry.path().extension() != ".cpp") continue;
    const std::string source = sourceOf(entry.path()), sourceAndHeader = source + sourceOf(fs::path(entry.path()).replace_extension(".h"));
    std::vector<Ref<Widget>> ownLayouts;
    for (auto& name : found(sourceAndHeader, R"re("(\w+)")re"))
      if (fs::exists(paths::getUIJson(name))) ownLayouts.push_back(layouts().make(paths::getUIJson(name)));
    const bool choosesItsLayout = !found(sourceAndHeader, R"re(: ([A-Z]\w*)\("\w+"[,)])re").empty();  // otherwise, another file does
    for (auto& child : found(source, request.c_str()))
      EXPECT_TRUE(std::ranges::any_of(choosesItsLayout ? ownLayouts : allLayouts,
                                      [&](auto& layout) { return layout->find(child) || layout->find(child + "1"); }))  // or a row of them
          << entry.path() << " asks for " << child;
  }
}
