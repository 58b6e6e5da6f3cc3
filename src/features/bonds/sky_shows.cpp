#include "features/bonds/sky_shows.h"

#include <algorithm>
#include <random>

#include "core/events/scene.h"
#include "core/paths.h"
#include "core/ticks.h"
#include "engine/app/app.h"
#include "engine/base/text.h"
#include "ui/kit/windows/container_manager.h"

namespace {
constexpr int RISING_FLOWERS = 1, FIRST_FIREWORK = 97;
// Flowers appear for FLOWERS_COME frames. After FLOWERS_STAY frames, all are gone.
constexpr int FLOWERS_AT_ONCE = 30, FLOWERS_COME = 100, FLOWERS_STAY = 600;
constexpr struct {
  int interval, bursts;
} FIREWORK_SHOWS[] = {{30, 3}, {30, 9}, {15, 20}};
constexpr uint32_t BURST_COLOURS[] = {0xDC143C, 0xFF359A, 0xFF00FF, 0x00CACA, 0x28FF28, 0xFFD700, 0xEE82EE,
                                      0x00FFFF, 0x9AFF02, 0xF9F900, 0xFF5809, 0xFF0080, 0x7CFC00, 0x00FA9A};

std::minstd_rand skyRandom;
float upTo(float most) { return std::uniform_real_distribution<float>(0, most)(skyRandom); }
int oneOf(int from, int to) { return std::uniform_int_distribution(from, to)(skyRandom); }

Colour shadeOf(Colour colour) {
  auto vary = [](int channel) { return static_cast<uint8_t>(std::clamp(channel + oneOf(-99, 100), 0, 255)); };
  return {vary(colour.r), vary(colour.g), vary(colour.b)};
}
}  // namespace

FlowerBehavior::FlowerBehavior(int kind) : kind_(kind) {
  name("flowerShow");
  for (int i = 0; i < FLOWERS_AT_ONCE; ++i) createRandomItem();
  ticks().addTick(&FlowerBehavior::tick, this);
}

void FlowerBehavior::createRandomItem() {
  constexpr float BAND = 200;
  bool rises = kind_ == RISING_FLOWERS;
  Size window = app().windowSize();
  auto image = make<Sprite>();
  image->file(paths::getUISource(filled("outPic/flower%s.png", (rises ? 0 : kind_ == 2 ? 2 : 4) + oneOf(1, 2))));
  image->position(upTo(window.w), rises ? upTo(BAND) : window.h - upTo(BAND));
  image->scale(0.3f + upTo(rises ? 0.5f : 0.3f));
  image->rotation(upTo(360));
  add(*image);
  flowers_.push_back({image, {upTo(4) - 2, rises ? upTo(8) : -upTo(8)}, upTo(rises ? 0.01f : 0.005f), upTo(2)});
}

bool FlowerBehavior::FollowItemInfo::tick() {
  Point place = image->position() + speed;
  image->position(place);
  image->scale(image->scale().x + scaleSpeed);
  image->rotation(image->rotation() + rotationSpeed);
  Size window = app().windowSize();
  return place.x >= 0 && place.x <= window.w && place.y <= window.h;
}

void FlowerBehavior::tick() {
  if (++age_ < FLOWERS_COME) createRandomItem();
  if (flowers_.empty() || age_ >= FLOWERS_STAY) return dispose();
  for (auto& flower : flowers_)
    if (!flower.tick()) flower.image->dispose();
  std::erase_if(flowers_, [](auto& flower) { return flower.image->disposed(); });
}

FireworkItemView::FireworkItemView(Colour colour, int time, int count, int delay) : time_(time), age_(-delay - 1) {
  name("fireworkBurst");
  int half = count / 2, quarter = half / 2;
  for (int i = 1; i <= count; ++i) {
    auto image = make<Sprite>();
    image->file(paths::getUISource("outPic/firework.png"));
    image->anchor(0, 0.5f);
    image->scale(0.01f, 1);
    image->tint(shadeOf(colour));
    auto holder = make<Node>();
    holder->rotation(static_cast<float>(360 * i / count + oneOf(-19, 20)));
    holder->add(*image);
    add(*holder);
    float speed = i < half ? std::max(static_cast<float>(std::abs(quarter - i)) / static_cast<float>(quarter) * 0.9f, 0.2f) : 1;
    rays_.push_back({image, speed, 0.7f + 0.1f * static_cast<float>(oneOf(1, 5))});
  }
  ticks().addTick(&FireworkItemView::tick, this);
}

// The rays grow for half of the time, then shrink and fade.
void FireworkItemView::tick() {
  if (++age_ <= 0) return;
  if (age_ > time_) return dispose();
  auto age = static_cast<float>(age_), half = static_cast<float>(time_ / 2), left = static_cast<float>(time_ - age_);
  bool grows = age < half;
  for (auto& ray : rays_) {
    offset_ += grows ? (half - age) / half * 0.07f * ray.speed + 0.03f : 0.2f * ray.speed;
    ray.image->x(offset_);
    ray.image->scale((grows ? age : left) * 0.015f * ray.speed * ray.length, 1);
    if (!grows) ray.image->opacity(static_cast<int>(left / half * 255));
  }
}

SkyShows::SkyShows() {
  bus().addEventListener(GlobalEventType::scene_flyflower, &SkyShows::flyflower, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &SkyShows::clear, this);
}

Node& SkyShows::sky() {
  constexpr int ABOVE_POP_UPS = 50;
  if (!sky_) {
    auto made = make<Node>();
    layers().tipContainer->add(*made, ABOVE_POP_UPS);
    sky_ = made;
  }
  return *sky_;
}

void SkyShows::flyflower(int kind) {
  if (flowers_) flowers_->dispose();
  if (kind >= FIRST_FIREWORK) return startFireworks(kind);
  burstsLeft_ = 0;
  auto flowers = make<FlowerBehavior>(kind);
  sky().add(*flowers);
  flowers_ = flowers;
}

void SkyShows::startFireworks(int kind) {
  if (kind - FIRST_FIREWORK >= std::ssize(FIREWORK_SHOWS) || (burstsLeft_ > 0 && kind < kind_)) return;
  auto& show = FIREWORK_SHOWS[kind - FIRST_FIREWORK];
  kind_ = kind;
  interval_ = show.interval;
  burstsLeft_ = show.bursts;
  untilBurst_ = 0;
  ticks().addTick(&SkyShows::tickFireworks, this);
}

void SkyShows::tickFireworks() {
  if (burstsLeft_ == 0) return ticks().removeTick(&SkyShows::tickFireworks, this);
  if (untilBurst_-- > 0) return;
  untilBurst_ = interval_;
  --burstsLeft_;
  burst();
}

void SkyShows::burst() {
  constexpr float MARGIN = 150;
  Colour colour = Colour::hex(BURST_COLOURS[oneOf(0, static_cast<int>(std::size(BURST_COLOURS)) - 1)]);
  Size window = app().windowSize();
  Point place{MARGIN + upTo(window.w - 2 * MARGIN), MARGIN + upTo(window.h - 2 * MARGIN)};
  for (auto& ring : {make<FireworkItemView>(colour, 120, 16, 0), make<FireworkItemView>(colour, 80, 8, 20)}) {
    ring->position(place);
    sky().add(*ring);
  }
}

void SkyShows::clear() {
  burstsLeft_ = 0;
  if (sky_) sky_->dispose();
}
