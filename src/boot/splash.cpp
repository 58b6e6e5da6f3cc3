#include "boot/splash.h"

#include "engine/app.h"
#include "engine/files.h"
#include "engine/sprite.h"
#include "engine/text.h"

namespace {
constexpr const char* PICTURES[] = {"flash", "flash1"};
constexpr float FADE = 1, HOLD = 2;

std::string pathOf(const char* picture) { return format("res/%s.png", picture); }

void showFrom(size_t next, Scene& scene, const std::function<void()>& done) {
  while (next < std::size(PICTURES) && !files::exists(pathOf(PICTURES[next]))) ++next;
  if (next == std::size(PICTURES)) return done();
  auto picture = make<Sprite>();
  picture->file(pathOf(PICTURES[next]));
  auto [width, height] = app().windowSize();
  picture->position(width / 2, height / 2);
  picture->opacity(0);
  scene.add(*picture);
  picture->run(sequence(fadeIn(FADE), delay(HOLD), fadeOut(FADE), call([&scene, &shown = *picture, next, done] {
    shown.dispose();
    showFrom(next + 1, scene, done);
  })));
}
}  // namespace

void showSplash(Scene& scene, std::function<void()> done) { showFrom(0, scene, done); }
