#pragma once
// For tests of screens, without a display or a server. A test opens a screen as in the game, taps its widgets and reads its texts.
//
//   struct SettingsTest : ScreenTest { SettingsTest() : ScreenTest({installSettings}) {} };
//   TEST_F(SettingsTest, ...) { modules().open(ModuleType::setting); tap("musicToggle/hitArea"); EXPECT_EQ(text("nameLabel"), "..."); }
//   TEST(SettingsPicture, ...) { checkScreenPicture("settings", {installSettings}, [] { modules().open(ModuleType::setting); }); }
#include <filesystem>
#include <functional>
#include <iostream>
#include <vector>

#include "core/game.h"
#include "core/global_manager.h"
#include "core/paths.h"
#include "data/models.h"
#include "data/static/table/table_loader.h"
#include "engine/base/log.h"
#include "engine/scene/scroll.h"
#include "engine/scene/sprite.h"
#include "tests/support/headless.h"
#include "tests/support/legible.h"
#include "ui/install.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/ui_click_container.h"

using Install = void (*)(Game&);

inline std::filesystem::path buildFolder() {  // the parent of the folder tests/ with the test programs
  return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
}

inline AppOptions withResources(AppOptions options = {}) {
  options.dataFolder = buildFolder().parent_path().parent_path();
  return options;
}

// Fails the test if a child of a layout, a picture or a text is missing. In the game, that is only logged.
class MissingPartsCheck {
 public:
  MissingPartsCheck() {
    resetLogOnce();
    setLogSink([](std::string_view line) {
      for (auto complaint :
           {"No child", "Child of another kind", "No layout", "Broken layout", "no picture", "no sheet", "-------------语言包中未找到"})
        EXPECT_FALSE(line.starts_with(complaint)) << line;
      std::cerr << line << '\n';
    });
  }
  ~MissingPartsCheck() { setLogSink({}); }
};

inline void closeAllScreens() {  // call this before the Game is destroyed, because the screens use it
  layers().closeAllWindows();
  app().scene()->dispose();
}

class ScreenTest : public HeadlessTest {
 protected:
  explicit ScreenTest(const std::vector<Install>& features = {}, AppOptions options = {}) : HeadlessTest(withResources(options)) {
    bool loaded = false;
    loadInterface(scene(), [&] { loaded = true; });
    app().runUntil([&] { return loaded; });
    installModels(game_);
    installKit(game_, scene());
    for (Install install : features) install(game_);
  }

  ~ScreenTest() override { closeAllScreens(); }

  // Finds a widget by name, anywhere on the screen. The test fails if there is none.
  Widget& widget(std::string_view path) {
    auto* found = scene().find<Widget>(path);
    EXPECT_TRUE(found) << "no " << path << " on the screen";
    return found ? *found : scene();
  }
  bool has(std::string_view path) { return scene().find(path) != nullptr; }  // even if it is disabled
  bool isShown(std::string_view path) {                                      // there, and neither it nor a parent is disabled
    for (const Node* node = scene().find(path); node; node = node->parent())
      if (auto* each = dynamic_cast<const Widget*>(node); each && !each->enabled()) return false;
    return has(path);
  }
  std::string text(std::string_view path) { return widget(path).text(); }
  void tap(std::string_view path) {
    app().runFrames(1);
    finger.tap(widget(path));
    app().runFrames(1);
  }

 private:
  MissingPartsCheck missingPartsCheck_;
  Game game_;
};

// Names the illegible texts on all open screens; "" = none. Checks each screen by itself, because one may cover another.
inline std::string findIllegibleTexts() {
  std::string complaints;
  for (const Node* layer : {layers().fixUIContainer.get(), layers().panelContainer.get(), layers().tipContainer.get(),
                            static_cast<Node*>(globalManager.uiClickContainer)})
    for (auto& screen : layer->children())
      if (screen.get() != globalManager.uiClickContainer) complaints += findIllegibleTexts(*screen);
  return complaints;
}

// Opens a screen in the smallest and in a wide window, checks its texts, and saves pictures of it in build/test/pictures. Do not call it
// in a ScreenTest, because it starts the game itself.
inline void checkScreenPicture(const std::string& name, const std::vector<Install>& features, const std::function<void()>& open) {
  struct Screen : ScreenTest {
    Screen(const std::vector<Install>& all, int width, int height) : ScreenTest(all, {.width = width, .height = height}) {}
    void TestBody() override {}
  };
  constexpr int FRAMES = 60;  // enough for pictures to load and short animations to end
  std::filesystem::create_directories(buildFolder() / "pictures");
  for (auto [width, height] : {std::pair{960, 640}, std::pair{1280, 720}}) {
    Screen screen(features, width, height);
    auto backdrop = make<Sprite>();
    backdrop->file(paths::getUISource("outPic/start_bg.png"));
    backdrop->position(app().windowSize().w / 2, app().windowSize().h / 2);
    layers().mapContainer->add(*backdrop);
    open();
    app().runFrames(FRAMES);
    EXPECT_EQ(findIllegibleTexts(), "") << name;
    EXPECT_TRUE(app().savePicture((buildFolder() / "pictures" / (name + "_" + std::to_string(width) + ".png")).string()));
  }
}
