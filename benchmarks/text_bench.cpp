// Measures the work for a new chat message: breaking its text into lines, drawing them, and the layout of its colours and links.
#include "benchmarks/bench.h"
#include "engine/app/app.h"
#include "engine/draw/canvas.h"
#include "ui/kit/text/rich_label.h"

static Bench bench("text", [] {
  if (!app().start({.headless = true})) return;
  std::string_view line = "世界频道的一行文字说今天傍晚在城外的竹林里有三十三个字要一起打龙";
  std::vector<std::string_view> lines;
  auto draw = [&] {
    breakLines(line, {}, 700, lines);
    drawText(lines, {}, 22, 700, Align::Left);
  };
  draw();
  printValue("chat line of 33 characters", measureNs(draw, 20) / 1000, "us", "<11");
  std::string rich = "[0x2FECDC]【世界】[-]{7$20011$0$青云剑客$7$1$3$1}:" + std::string(line);
  printValue("the same with channel and name, laid out",
             measureNs(
                 [&] {
                   make<RichLabel>(rich, 400);
                   deleteReleasedNodes();
                 },
                 20) /
                 1000,
             "us", "<5");
  app().stop();
});
