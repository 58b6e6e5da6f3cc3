// Draws layouts into a picture as the client does, without the game. Several layouts, such as `container baggage`, are drawn one over
// the other:
//   preview PICTURE.png SCREEN...
#include <iostream>

#include "core/paths.h"
#include "engine/app/app.h"
#include "engine/draw/textures.h"
#include "engine/scene/layouts.h"
#include "engine/services/files.h"

int main(int count, char** arguments) {
  if (count < 3) {
    std::cerr << "preview PICTURE.png SCREEN...\n";
    return 1;
  }
  if (!app().start({.headless = true})) return 1;
  frames().setLooseFolder(paths::getUIPath());
  for (auto& file : files::list(paths::getUIPath()))
    if (file.ends_with(".json")) frames().add(paths::getUISource(file));
  auto scene = make<Scene>();
  auto ground = make<Layout>();
  ground->size(960, 640);
  ground->fill(Colour::hex(0x7C8E70));
  scene->add(*ground);
  for (int i = 2; i < count; ++i) {
    auto screen = layouts().make(paths::getUIJson(arguments[i]));
    screen->position((960 - screen->size().w) / 2, (640 - screen->size().h) / 2);
    scene->add(*screen);
  }
  app().showScene(*scene);
  app().runFrames(2);
  bool saved = app().savePicture(arguments[1]);
  app().stop();
  return saved ? 0 : 1;
}
