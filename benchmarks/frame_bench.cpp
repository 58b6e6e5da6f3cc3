// Draws a crowded field with the engine alone: a scrolling map, sixty walking figures of five layers each, icons and chat.
#include <cmath>
#include <cstdlib>

#include "benchmarks/bench.h"
#include "engine/app/app.h"
#include "engine/draw/texture.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "tour/kit/frame_costs.h"

namespace {

// Calls colour(x, y) once for each pixel, row by row. The cut spans the whole canvas, so the empty
// border of an oval stays part of the frame.
Ref<const Frame> painted(int side, auto colour) {
  auto pixels = std::make_shared<Pixels>(side, side);
  for (int y = 0; y < side; ++y) {
    for (int x = 0; x < side; ++x) pixels->row(y)[x] = colour(x, y);
  }
  auto frame = make<Frame>();
  frame->texture = make<Texture>("", std::make_shared<PackedPixels>(*pixels));
  frame->size = {static_cast<float>(side), static_cast<float>(side)};
  frame->cut = {0, 0, frame->size.w, frame->size.h};
  return frame;
}

// An oval with a soft edge that stands for a body, a head or a weapon. As in real sprites, most of the canvas around it is empty.
Ref<const Frame> oval(int side, float x, float y, float wide, float high, uint32_t hue) {
  return painted(side, [=](int column, int row) -> uint32_t {
    // The centre and the radii are fractions of the side. With side 128, y = 0.6 and high = 0.32
    // put the centre at row 76.8 with a radius of 40.96 pixels. The result is 0 at the centre, 1
    // on the rim and more outside.
    float away = std::hypot((column - x * side) / (wide * side), (row - y * side) / (high * side));
    // Cover stays full up to 11/12 of the radius and falls to 0 at the rim: away = 0.9375 gives
    // 0.75, and so 191 of 255. Without the clamp, pixels outside would turn negative before the
    // conversion to an unsigned number.
    auto cover = static_cast<uint32_t>(std::clamp((1 - away) * 12, 0.f, 1.f) * 255);
    // Each colour channel is multiplied by the cover in advance: a channel of 128 with a cover of
    // 191 becomes 95. The masks also drop the bits above 24 that the multiplied hues of the
    // figures can have.
    return cover << 24 | (hue >> 16 & 255) * cover / 255 << 16 | (hue >> 8 & 255) * cover / 255 << 8 | (hue & 255) * cover / 255;
  });
}

// The constructor makes all nodes and pictures, and tick() only moves nodes and swaps frames, so
// building the field stays out of the measured frames. The app must have started before, because
// the layout depends on the window size.
class Field : public Scene {
 public:
  Field() {
    Size window = app().windowSize();
    // Adds the same 0 to 31 to red, green and blue. The largest channel reaches 0x60 + 31 = 0x7F,
    // so nothing carries over into its neighbour.
    auto ground = painted(256, [](int x, int y) -> uint32_t { return 0xFF406020 + (x * 7 ^ y * 13) % 32 * 0x010101; });
    ground_ = make<Node>();
    add(*ground_);
    // The tiles reach beyond the window because tick() shifts the ground by up to 255 pixels. At a
    // width of 960, five columns cover 1280 pixels, and 1026 remain after the largest shift of
    // 254.
    for (float x = 0; x < window.w + 256; x += 256) {
      for (float y = 0; y < window.h + 256; y += 256) sprite(*ground_, ground, x, y)->anchor(0, 0);
    }
    const float layers[LAYERS][4] = {{0.5f, 0.9f, 0.3f, 0.08f},
                                     {0.5f, 0.6f, 0.22f, 0.32f},
                                     {0.5f, 0.3f, 0.2f, 0.2f},
                                     {0.75f, 0.5f, 0.06f, 0.45f},
                                     {0.5f, 0.5f, 0.45f, 0.3f}};
    // The order of these loops is the layout of pictures_: kind, then step, then layer. tick()
    // computes its index from it.
    for (int kind = 0; kind < KINDS; ++kind) {
      for (int step = 0; step < STEPS; ++step) {
        for (const auto& [x, y, wide, high] : layers) {
          pictures_.push_back(oval(128, x + step * 0.01f, y, wide, high, 0x305070u * static_cast<uint32_t>(kind + 3)));
        }
      }
    }
    for (int i = 0; i < FIGURES; ++i) {
      auto figure = make<Node>();
      // The remainder scatters the figures and keeps them off the edges: at a width of 960, figure
      // 10 gets 40 + 970 % 880 = 130. The window must be wider than 80 and higher than 120, or the
      // divisor is not positive.
      figure->position(40.f + i * 97 % static_cast<int>(window.w - 80), 60.f + i * 61 % static_cast<int>(window.h - 120));
      // These sprites have no picture until the first tick() gives them one.
      for (int layer = 0; layer < LAYERS; ++layer) sprite(*figure, nullptr, 0, 0);
      add(*figure);
      figures_.push_back(figure);
    }
    // Each icon gets a picture of its own, in rows of 16: icon 17 stands at 102, 102.
    for (int i = 0; i < ICONS; ++i)
      sprite(*this, oval(64, 0.5f, 0.5f, 0.5f, 0.5f, 0xD9A441u + i * 977), 32.f + i % 16 * 70, 32.f + i / 16 * 70);
    for (int i = 0; i < 20; ++i) {
      // The conversion gives both branches of the conditional the same type.
      auto line = i % 2 ? make<Label>() : Ref<Label>(make<RimLabel>());
      line->text("世界频道的第一行文字有二十个字那么长，好");
      line->position(300, 120.f + i * 24);
      add(*line);
    }
  }

  void tick(int64_t frame) {
    // The ground jumps back after 256 pixels, which is the width of a tile, so the pattern
    // continues without a visible seam.
    ground_->position(-static_cast<float>(frame * 2 % 256), -static_cast<float>(frame % 256));
    for (size_t i = 0; i < figures_.size(); ++i) {
      Node& figure = *figures_[i];
      // Sixty frames to the left and sixty to the right, 90 pixels each way, so the figures do not
      // drift off over a long run.
      figure.x(figure.x() + (frame / 60 % 2 ? 1.5f : -1.5f));
      // Figure 13 in frame 30 has kind 3 and step (5 + 13) % 8 = 2, so its layers start at (3 * 8
      // + 2) * 5 = 130. A step lasts 6 frames and the whole walk 48, which fits into the 60 frames
      // before the measurement.
      size_t first = (i % KINDS * STEPS + (frame / 6 + i) % STEPS) * LAYERS;
      // The cast holds because the constructor gives a figure only sprites as children, one for
      // each layer.
      for (int layer = 0; layer < LAYERS; ++layer) static_cast<Sprite&>(*figure.children()[layer]).frame(pictures_[first + layer]);
    }
  }

 private:
  static constexpr int FIGURES = 60, LAYERS = 5, ICONS = 80, KINDS = 10, STEPS = 8;
  static Ref<Sprite> sprite(Node& parent, Ref<const Frame> frame, float x, float y) {
    auto made = make<Sprite>();
    made->frame(std::move(frame));
    made->position(x, y);
    parent.add(*made);
    return made;
  }
  Ref<Node> ground_;
  std::vector<Ref<Node>> figures_;
  std::vector<Ref<const Frame>> pictures_;
};

void measure(int width, int height) {
  AppOptions options;
  options.headless = true;
  options.width = width;
  options.height = height;
  if (!app().start(options)) return;
  {
    // The inner block releases the field before app().stop(). The tick callback refers to locals
    // of this block, so it must not run after the block ends.
    auto field = make<Field>();
    app().showScene(*field);
    int64_t frame = 0;
    app().onTick([&](int64_t) { field->tick(frame++); });
    Samples first, draw, logic;
    for (int i = 0; i < 60; ++i) {  // until every picture of the walk has been drawn once
      app().runFrames(1);
      first.values.push_back(app().lastFrameCost().drawMs);
    }
    int64_t before = allocationCount();
    constexpr int FRAMES = 600;
    // Reserved so that the samples do not allocate memory between the two readings of the counter.
    draw.values.reserve(FRAMES);
    logic.values.reserve(FRAMES);
    for (int i = 0; i < FRAMES; ++i) {
      app().runFrames(1);
      draw.values.push_back(app().lastFrameCost().drawMs);
      logic.values.push_back(app().lastFrameCost().logicMs);
    }
    // Read before the names below are built, since those strings could allocate too.
    double allocated = static_cast<double>(allocationCount() - before) / FRAMES;
    std::string name = "crowded frame " + std::to_string(width) + "x" + std::to_string(height) + ", ";
    printValue(name + "drawing, median", draw.quantile(0.5), "ms", "<8");
    printValue(name + "drawing, 99 %", draw.quantile(0.99), "ms", "<8");
    printValue(name + "drawing, worst", draw.quantile(1), "ms");
    printValue(name + "new pictures, worst", first.quantile(1), "ms");
    printValue(name + "logic, median", logic.quantile(0.5), "ms");
    printValue(name + "draw calls", app().lastFrameCost().drawCalls, "");
    printValue(name + "allocations", allocated, "", "<10");
    printValue(name + "textures", static_cast<double>(textures().bytes()) / (1 << 20), "MB");
  }
  app().stop();
}

// Measures only the main thread, not the graphics card or the threads of a software driver.
void measureOnCard(int width, int height) {
  // The last argument, 0, keeps a driver that the environment has set already.
  setenv("SDL_RENDER_DRIVER", "opengl", 0);
  if (!app().start({.width = width, .height = height, .userFolder = "build/release/bench/user"})) return;
  {
    auto field = make<Field>();
    app().showScene(*field);
    int64_t frame = 0;
    app().onTick([&](int64_t) { field->tick(frame++); });
    app().runFrames(60);  // until all pictures are on the graphics card
    Samples costs;
    for (int i = 0; i < 600; ++i) {
      // Times the whole call of runFrames(), whereas measure() reads the costs of drawing and
      // logic separately.
      double start = tour::processorMs();
      app().runFrames(1);
      costs.values.push_back(tour::processorMs() - start);
    }
    std::string name = "crowded frame " + std::to_string(width) + "x" + std::to_string(height) + " on a graphics card, ";
    printValue(name + "median", costs.quantile(0.5), "ms", "<8");
    printValue(name + "99 %", costs.quantile(0.99), "ms", "<8");
  }
  app().stop();
}

Bench bench("frame", [] {
  measure(960, 640);
  measure(1280, 720);
  measure(1920, 1080);
});
Bench onCard("card", [] { measureOnCard(1280, 720); });

}  // namespace
