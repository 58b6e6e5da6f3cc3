#pragma once
// The scene of the whole program, and the way from its first picture to the login screen: the game loads and updates itself
// while the splash is on show, and a view tells how far it is when the splash is over first.
#include <optional>
#include <string>

#include "boot/game_update.h"
#include "core/game.h"
#include "engine/scene/widget.h"

class UpdateView;

class GameScene : public Scene {
 public:
  explicit GameScene(std::string_view server = {});  // instead of those of the build
  ~GameScene() override;
  void dispose() override;

 private:
  void start();
  void initSdk();
  void leaveSdkWait();
  void enterGame();
  void handOver();
  void openLogin();

  Ref<UpdateView> updateView_;
  std::optional<GameUpdate> update_;
  std::optional<Game> game_;
  bool splashOver_ = false, sceneryThere_ = false;
};

void gameRestart(std::string_view server = {});  // ends the game that runs, if any, and starts from the splash
