#include "boot/play.h"

#include "boot/command_line.h"
#include "boot/game_scene.h"
#include "engine/app/app.h"

int play(const CommandLine& line) {
  if (!app().start(line.app)) return 1;
  gameRestart(line.server);
  int code = app().run();
  app().stop();
  return code;
}
