// A chat line appears: it is measured, broken and drawn.
#include "benchmarks/bench.h"
#include "engine/app.h"
#include "engine/canvas.h"

static Bench bench("text", [] {
  if (!app().start({.headless = true})) return;
  std::string_view line = "世界频道的一行文字说今天傍晚在城外的竹林里有三十三个字要一起打龙";
  std::vector<std::string_view> lines;
  auto draw = [&] {
    breakLines(line, {}, 700, lines);
    drawText(lines, {}, 22, 700, 0);
  };
  draw();
  figure("chat line of 33 characters", nanoseconds(draw, 20) / 1000, "us", "<11");
  app().stop();
});
