#include "boot/play.h"

#include "boot/command_line.h"
#include "boot/install.h"
#include "boot/splash.h"
#include "boot/tour.h"
#include "core/game.h"
#include "core/module_type.h"
#include "core/modules.h"
#include "engine/app.h"
#include "engine/widget.h"
#include "ui/kit/install.h"

int play(const CommandLine& line) {
  if (!app().start(line.app)) return 1;
  int code;
  {
    auto scene = make<Scene>();
    app().show(*scene);
    Game game;
    showSplash(*scene, [&] {
      loadInterface(*scene, [&] {
        installGame(game, *scene);
        modules().open(ModuleType::startLib, 1);
      });
    });
    code = line.tour.empty() ? app().run() : Tour(line.tour).run();
  }
  app().stop();
  return code;
}
