/*
 * Plays the start pictures as a chain: showNextFlash() finds the next picture that loads, animates
 * it, and the end of its animation calls showNextFlash() again. When no picture is left, or at a
 * tap, finish() removes the cover and calls `done`.
 */
#include "boot/splash.h"

#include <algorithm>

#include "engine/app/app.h"
#include "engine/scene/sprite.h"
#include "engine/services/files.h"

namespace {
constexpr const char* PICTURES[] = {"res/flash.png", "res/flash1.png"};
constexpr float FADE_SECONDS = 1, HOLD_SECONDS = 2;
constexpr int SPLASH_Z = 100;

// Shows the start pictures one after the other on a dark cover. A tap skips them.
class Splash : public Layout {
 public:
  explicit Splash(std::function<void()> done) : done_(std::move(done)) {
    name("splash");
    size(app().windowSize().w, app().windowSize().h);
    fill(Colour::hex(0));
    touchable(true);
    onTap([this] { finish(); });
  }

  void showNextFlash() {
    auto picture = make<Sprite>();
    // next_ moves on even after a picture that loads, so the next call starts behind it. A missing
    // picture costs no time.
    for (; next_ < std::size(PICTURES) && !picture->shownFrame(); ++next_) {
      if (files::exists(PICTURES[next_])) picture->file(PICTURES[next_]);
      textures().release(PICTURES[next_]);  // so that the texture is freed with the sprite
    }
    if (!picture->shownFrame()) return finish();
    picture->position(size().w / 2, size().h / 2);
    // Enlarges a narrow picture to the window's width but never shrinks one: 800 in a window of
    // 1600 is doubled, 2000 stays as it is.
    picture->scale(std::max(1.f, size().w / picture->size().w));
    picture->opacity(0);
    add(*picture);
    // Each picture takes 1 + 2 + 1 = 4 seconds.
    picture->run(sequence(fadeIn(FADE_SECONDS), delay(HOLD_SECONDS), fadeOut(FADE_SECONDS), call([this, &shown = *picture] {
                            shown.dispose();
                            showNextFlash();
                          })));
  }

 private:
  void finish() {
    dispose();
    done_();
  }

  std::function<void()> done_;
  size_t next_ = 0;
};
}  // namespace

void showSplash(Scene& scene, std::function<void()> done) {
  auto splash = make<Splash>(std::move(done));
  scene.add(*splash, SPLASH_Z);
  splash->showNextFlash();
}
