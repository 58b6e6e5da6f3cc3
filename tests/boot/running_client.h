#pragma once
// The client as `./play` starts it, but without a display, and with web replies that the test makes up.
#include <unistd.h>

#include "boot/game_scene.h"
#include "boot/update_view.h"
#include "core/game_config.h"
#include "engine/app/finger.h"
#include "engine/scene/label.h"
#include "engine/services/services.h"
#include "tests/support/screen_test.h"

class RunningClient {
 public:
  explicit RunningClient(const std::string& userFolder, int sdkId = SELF_UPDATING_SDK_ID, AppOptions options = {}) {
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
    EXPECT_EQ(Node::existingCount(), 0) << "somebody still holds nodes";
  }

  static void restart() {
    gameRestart();
    app().runFrames(2);
    finger.tap(*app().scene()->find<Widget>("splash"));
  }
  static UpdateView* updateView() { return dynamic_cast<UpdateView*>(app().scene()->find("updateView")); }
  static bool waitForGame() {
    return runUntil([] { return globalManager.containerManager && !updateView(); });
  }
  static bool waitForTip(std::string_view words) {
    return runUntil([&] { return updateView() && updateView()->at<Label>("tipLabel").text().find(words) != std::string::npos; });
  }
  static void tap(std::string_view name) { finger.tap(updateView()->at<Widget>(name)); }
  static void savePicture(const std::string& name) {  // in the folder of checkScreenPicture()
    std::filesystem::create_directories(buildFolder() / "pictures");
    EXPECT_TRUE(app().savePicture((buildFolder() / "pictures" / (name + ".png")).string()));
  }

  // Sleeps between the frames, because update packets are downloaded and unpacked in other threads.
  template <class IsDone>
  static bool runUntil(IsDone isDone) {
    for (int frames = 0; frames < 10000 && !isDone(); ++frames) {
      app().runFrames(1);
      usleep(1000);
    }
    return isDone();
  }

 private:
  int idBefore_ = testSdkBridge().id;  // for the tests that follow in this program
};
