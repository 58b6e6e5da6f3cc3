/*
 * Scatters the petals over the given area once, then moves each of them a little on every tick. A
 * petal that passes zero on either axis comes in again at the opposite edge, so the same sprites
 * are used forever.
 */
#include "boot/login/petals.h"

#include <cmath>

#include "core/ticks.h"
#include "engine/base/chance.h"

constexpr int PETAL_COUNT = 18;

Petals::Petals(Size sky) : sky_(sky) {
  auto between = [](double from, double to) { return static_cast<float>(from + (to - from) * chance::fraction()); };
  for (int i = 0; i < PETAL_COUNT; ++i) {
    auto picture = make<Sprite>();
    // Every third petal, six of the eighteen, gets the second picture.
    picture->frame(i % 3 ? "icon/petal1.png" : "icon/petal2.png");
    picture->position(between(0, sky.w), between(0, sky.h));
    add(*picture);
    petals_.push_back({picture.get(), between(0.4, 1.1), between(0.2, 0.8)});
  }
  ticks().addTick(&Petals::tick, this);
}

void Petals::tick() {
  ++framesFalling_;
  for (auto& petal : petals_) {
    auto [x, y] = petal.picture->position();
    x -= petal.speed;
    // The sway can outweigh the drift: at speed 0.4 the drift is 0.2, so a sway of 0.8 turns the
    // petal back for a while.
    y -= petal.speed * 0.5f + petal.sway * std::sin(framesFalling_ * 0.03f * petal.speed);
    petal.picture->position(x < 0 ? sky_.w : x, y < 0 ? sky_.h : y);
  }
}
