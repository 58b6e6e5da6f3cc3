#include "ui/kit/text/scroll_label.h"

#include <utility>

#include "ui/kit/text/rich_label.h"

namespace {
constexpr int REST = 300, REST_AT_END = 60;  // frames
constexpr float SPEED = -2;
}  // namespace

ScrollLabel::ScrollLabel(RichLabel& line, Size strip, const Owner& owner, std::function<void()> ended)
    : owner_(owner.lifeLine()), ended_(std::move(ended)) {
  name("marquee");
  size(strip.w, strip.h);
  clip(true);
  line.y((strip.h - line.size().h) / 2);
  add(line);
  float beyond = line.size().w - strip.w;
  std::vector<PropInfo> steps;
  if (beyond > 0) steps.push_back({.target = line, .type = PropInfo::X, .start = 0, .end = -beyond, .speed = SPEED});
  steps.push_back({.tickCount = beyond < 0 ? REST : REST_AT_END});
  propController_.setInfo(std::move(steps));
  propController_.setCallBack([this] { dispose(); });
  propController_.pStart();
}

void ScrollLabel::dispose() {
  Ref<Node> held(this);
  propController_.setInfo({});
  Layout::dispose();
  auto ended = std::exchange(ended_, nullptr);
  if (ended && owner_.alive()) ended();
}
