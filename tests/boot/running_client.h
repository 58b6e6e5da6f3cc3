#pragma once
// The client as `./play` starts it, but without a display, and with web replies that the test makes up.
#include <unistd.h>

#include "boot/game_scene.h"
#include "boot/update_view.h"
#include "engine/app/finger.h"
#include "engine/scene/label.h"
#include "engine/services/services.h"
#include "tests/support/screen_test.h"

class RunningClient {
 public:
  static constexpr int UPDATES_ITSELF = 9999999;  // the SDK id of builds that have no SDK and download their updates themselves

  explicit RunningClient(const std::string& userFolder, int sdkId = UPDATES_ITSELF, AppOptions options = {}) {
    testSdkBridge().id = sdkId;
    useSdkBridge(&testSdkBridge());
    options.headless = true;
    options.drawing = false;
    options.userFolder = userFolder;
    app().start(withResources(options));
    restart();
  }
  RunningClient(const RunningClient&) = delete;
  ~RunningClient() {
    app().stop();
    useSdkBridge(nullptr);
    testSdkBridge().id = idBefore_;
    EXPECT_EQ(Node::living(), 0) << "somebody still holds nodes";
  }

  static void restart() {
    gameRestart();
    app().frames(2);
    finger.tap(*app().scene()->find<Widget>("splash"));
  }
  static UpdateView* updateView() { return dynamic_cast<UpdateView*>(app().scene()->find("updateView")); }
  static bool entered() {
    return until([] { return globalManager.containerManager && !updateView(); });
  }
  static bool says(std::string_view words) {
    return until([&] { return updateView() && updateView()->at<Label>("tipLabel").text().find(words) != std::string::npos; });
  }
  static void tap(std::string_view name) { finger.tap(updateView()->at<Widget>(name)); }
  static void picture(const std::string& name) {  // saves a screenshot in the folder of screenPicture()
    std::filesystem::create_directories(buildFolder() / "pictures");
    EXPECT_TRUE(app().savePicture((buildFolder() / "pictures" / (name + ".png")).string()));
  }

  // Sleeps between the frames, because update packets are downloaded and unpacked in other threads.
  template <class Reached>
  static bool until(Reached reached) {
    for (int frames = 0; frames < 10000 && !reached(); ++frames) {
      app().frames(1);
      usleep(1000);
    }
    return reached();
  }

 private:
  int idBefore_ = testSdkBridge().id;  // for the tests that follow in this program
};
