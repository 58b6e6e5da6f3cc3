/*
 * Plays flower and firework shows on a layer above the pop-ups, started by a scene event that
 * carries the kind of show. Kinds from SkyShow::smallFirework upwards become a series of bursts,
 * counted down in burstsLeft_; lower kinds become one FlowerBehavior. Flowers and firework rings
 * animate themselves frame by frame and dispose of themselves at the end. A reconnect stops
 * everything by clearing the counter and disposing of the layer.
 */
#include "features/bonds/sky_shows.h"

#include <algorithm>

#include "core/events/scene.h"
#include "core/paths.h"
#include "core/ticks.h"
#include "engine/app/app.h"
#include "engine/base/chance.h"
#include "engine/base/find.h"
#include "engine/base/text.h"
#include "ui/kit/windows/container_manager.h"

namespace {
constexpr int INITIAL_FLOWER_COUNT = 30, FLOWER_SPAWN_FRAMES = 100, FLOWER_SHOW_FRAMES = 600;
// One row for each firework kind, in the order of the kinds from SkyShow::smallFirework. The first
// row means 3 bursts, 31 frames apart, the first of them at once.
constexpr struct {
  int burstIntervalFrames, burstCount;
} FIREWORK_SHOWS[] = {{31, 3}, {31, 9}, {16, 20}};
constexpr uint32_t BURST_COLOURS[] = {0xDC143C, 0xFF359A, 0xFF00FF, 0x00CACA, 0x28FF28, 0xFFD700, 0xEE82EE,
                                      0x00FFFF, 0x9AFF02, 0xF9F900, 0xFF5809, 0xFF0080, 0x7CFC00, 0x00FA9A};

float randomUpTo(float max) { return max * static_cast<float>(chance::fraction()); }
int randomBetween(int min, int max) { return static_cast<int>(chance::integer(min, max)); }

// Two pictures for each kind of flowers.
int randomFlowerPicture(int kind) {
  int firstPicture = 5;
  if (kind == SkyShow::flowers) firstPicture = 1;
  else if (kind == SkyShow::oathFlowers) firstPicture = 3;
  return randomBetween(firstPicture, firstPicture + 1);
}

Colour varyColour(Colour colour) {
  // Clamping comes before the cast because uint8_t would wrap: 220 + 50 gives 255 here, but would
  // become 14 without the clamp.
  auto vary = [](int channel) { return static_cast<uint8_t>(std::clamp(channel + randomBetween(-99, 100), 0, 255)); };
  return {vary(colour.r), vary(colour.g), vary(colour.b)};
}
}  // namespace

FlowerBehavior::FlowerBehavior(int kind) : kind_(kind) {
  name("flowerShow");
  for (int i = 0; i < INITIAL_FLOWER_COUNT; ++i) createRandomItem();
  ticks().addTick(&FlowerBehavior::tick, this);
}

void FlowerBehavior::createRandomItem() {
  constexpr float START_BAND_HEIGHT = 200;  // at the edge of the window from which the flowers come
  // Here y grows upwards. Rising flowers start in the lowest 200 units with a positive y speed,
  // falling ones in the top 200 with a negative one.
  bool isRising = kind_ == SkyShow::flowers;
  Size window = app().windowSize();
  auto image = make<Sprite>();
  image->file(paths::getUISource(formatText("outPic/flower%s.png", randomFlowerPicture(kind_))));
  image->position(randomUpTo(window.w), isRising ? randomUpTo(START_BAND_HEIGHT) : window.h - randomUpTo(START_BAND_HEIGHT));
  image->scale(0.3f + randomUpTo(isRising ? 0.5f : 0.3f));
  image->rotation(randomUpTo(360));
  add(*image);
  flowers_.push_back(
      {image, {randomUpTo(4) - 2, isRising ? randomUpTo(8) : -randomUpTo(8)}, randomUpTo(isRising ? 0.01f : 0.005f), randomUpTo(2)});
}

bool FlowerBehavior::FollowItemInfo::tick() {
  Point position = image->position() + speed;
  image->position(position);
  image->scale(image->scale().x + scaleSpeed);
  image->rotation(image->rotation() + rotationSpeed);
  Size window = app().windowSize();
  // The bottom edge is not tested, so a falling flower stays in the list until it drifts out
  // sideways or the whole show ends.
  return position.x >= 0 && position.x <= window.w && position.y <= window.h;
}

void FlowerBehavior::tick() {
  // Adds one flower on each of the ticks 1 to 99, so a show that is not cut short creates 30 + 99
  // = 129 flowers.
  if (++ageFrames_ < FLOWER_SPAWN_FRAMES) createRandomItem();
  if (flowers_.empty() || ageFrames_ >= FLOWER_SHOW_FRAMES) return dispose();
  for (auto& flower : flowers_)
    if (!flower.tick()) flower.image->dispose();
  // Erasing is a separate pass, because removing elements inside the loop above would invalidate
  // its iterators.
  std::erase_if(flowers_, [](auto& flower) { return flower.image->isDisposed(); });
}

FireworkItemView::FireworkItemView(Colour colour, int durationFrames, int rayCount, int delayFrames)
    : durationFrames_(durationFrames), ageFrames_(-delayFrames - 1) {
  name("fireworkBurst");
  int half = rayCount / 2, quarter = rayCount / 4;
  for (int i = 1; i <= rayCount; ++i) {
    auto image = make<Sprite>();
    image->file(paths::getUISource("outPic/firework.png"));
    image->anchor(0, 0.5f);
    image->scale(0.01f, 1);
    image->tint(varyColour(colour));
    // The holder carries the rotation, so tick() can push a ray outwards along its own direction
    // just by changing the image's x.
    auto holder = make<Node>();
    holder->rotation(static_cast<float>(360 * i / rayCount + randomBetween(-19, 20)));
    holder->add(*image);
    add(*holder);
    // Rays in the first half of the circle are slower, down to 0.2 around the quarter mark. With
    // 16 rays, ray 1 gets 3 / 4 * 0.9 = 0.675, ray 4 gets 0.2, and rays 8 to 16 get 1.
    float speed = i < half ? std::max(static_cast<float>(std::abs(quarter - i)) / static_cast<float>(quarter) * 0.9f, 0.2f) : 1;
    rays_.push_back({image, speed, 0.7f + 0.1f * static_cast<float>(randomBetween(1, 5))});
  }
  ticks().addTick(&FireworkItemView::tick, this);
}

// The rays grow for half of the time, then shrink and fade.
void FireworkItemView::tick() {
  if (++ageFrames_ <= 0) return;
  if (ageFrames_ > durationFrames_) return dispose();
  // For an even duration both phases meet without a jump: with 120 frames, age 60 has 60 frames
  // left, so the length is at its peak and the opacity still 255.
  auto age = static_cast<float>(ageFrames_), half = static_cast<float>(durationFrames_ / 2);
  auto framesLeft = static_cast<float>(durationFrames_ - ageFrames_);
  bool isGrowing = age < half;
  for (auto& ray : rays_) {
    offset_ += isGrowing ? (half - age) / half * 0.07f * ray.speed + 0.03f : 0.2f * ray.speed;
    ray.image->x(offset_);
    ray.image->scale((isGrowing ? age : framesLeft) * 0.015f * ray.speed * ray.length, 1);
    if (!isGrowing) ray.image->opacity(static_cast<int>(framesLeft / half * 255));
  }
}

SkyShows::SkyShows() {
  bus().addEventListener(GlobalEventType::scene_flyflower, &SkyShows::flyflower, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &SkyShows::stopShow, this);
}

Node& SkyShows::skyLayer() {
  constexpr int ORDER_ABOVE_POP_UPS = 50;
  if (!skyLayer_) {
    auto layer = make<Node>();
    layers().tipContainer->add(*layer, ORDER_ABOVE_POP_UPS);
    skyLayer_ = layer;
  }
  return *skyLayer_;
}

void SkyShows::flyflower(int kind) {
  if (flowers_) flowers_->dispose();
  if (kind >= SkyShow::smallFirework) return startFireworks(kind);
  // Ends a running firework series too: addBurst() removes its own tick once it finds no bursts
  // left. Rings already in the sky play to their end.
  burstsLeft_ = 0;
  auto flowers = make<FlowerBehavior>(kind);
  skyLayer().add(*flowers);
  flowers_ = flowers;
}

void SkyShows::startFireworks(int kind) {
  auto* show = findNth(FIREWORK_SHOWS, kind - SkyShow::smallFirework + 1);
  // A smaller firework does not interrupt a bigger one that still has bursts left. The same or a
  // bigger kind takes over and sets the count anew.
  if (!show || (burstsLeft_ > 0 && kind < kind_)) return;
  kind_ = kind;
  burstsLeft_ = show->burstCount;
  addBurst();
  ticks().callEvery(show->burstIntervalFrames, &SkyShows::addBurst, this);
}

void SkyShows::addBurst() {
  constexpr float MARGIN = 150;
  if (burstsLeft_ == 0) return ticks().removeTick(&SkyShows::addBurst, this);
  --burstsLeft_;
  Colour colour = Colour::hex(chance::pick(BURST_COLOURS));
  Size window = app().windowSize();
  Point position{MARGIN + randomUpTo(window.w - 2 * MARGIN), MARGIN + randomUpTo(window.h - 2 * MARGIN)};
  // Both rings share centre and base colour. The second has half as many rays, starts 20 frames
  // later and ends about 20 frames earlier.
  for (auto& ring : {make<FireworkItemView>(colour, 120, 16, 0), make<FireworkItemView>(colour, 80, 8, 20)}) {
    ring->position(position);
    skyLayer().add(*ring);
  }
}

void SkyShows::stopShow() {
  burstsLeft_ = 0;
  if (skyLayer_) skyLayer_->dispose();
}
