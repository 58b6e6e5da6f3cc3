#pragma once
// The program's root scene and its start-up sequence. The game loads and updates behind the splash screen; if the splash ends first, a
// progress view is shown until the login screen opens.
#include <optional>
#include <string>

#include "boot/game_update.h"
#include "core/game.h"
#include "engine/scene/widget.h"

class UpdateView;

class GameScene : public Scene {
 public:
  explicit GameScene(std::string_view server = {});  // address of the only server to offer; "" = all servers of this build
  ~GameScene() override;
  void dispose() override;

 private:
  void start();
  void initSdk();
  void stopWaitingForSdk();
  void enterGame();
  void installParts();
  void openLogin();

  Ref<UpdateView> updateView_;
  std::optional<GameUpdate> update_;
  std::optional<Game> game_;
  bool isSplashOver_ = false, isSceneryLoaded_ = false;
};

void gameRestart(std::string_view server = {});  // ends the running game, if any, and starts again with the splash screen
