#include "world/views/scene_name_label.h"

#include "data/static/hero/title_template.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "ui/kit/palette.h"

namespace {
constexpr int FONT = 18, SMALL = 16;
constexpr float LINE = 25, TITLE = 25;  // LINE: height of a line; TITLE: distance from the top of the lines to the title
constexpr float ICON_GAP = 14;
}  // namespace

SceneNameLabel::SceneNameLabel() {
  cascadeOpacity(true);
  title_->cascadeOpacity(true);
  add(*title_);
}

void SceneNameLabel::update(const Words& words) {
  if (words == words_) return;
  words_ = words;
  if (lines_) lines_->dispose();
  lines_ = make<Node>();
  lines_->cascadeOpacity(true);
  add(*lines_);
  float y = 0, width = 0;
  for (auto& line : words.lines) {
    auto label = make<RimLabel>();
    label->anchor(0.5f, 0);
    label->fontSize(line.small ? SMALL : FONT);
    label->tint(palette::readable(line.colour, palette::ivory));
    label->text(line.text);
    label->y(y);
    lines_->add(*label);
    if (y == 0) width = label->size().w;
    y += LINE;
  }
  if (!words.campIcon.empty()) {
    auto icon = make<Sprite>();
    icon->frame(words.campIcon);
    icon->position(-width / 2 - ICON_GAP, LINE / 2);
    lines_->add(*icon);
  }
  auto* title = allTemplates::titleTemplateList->getTemplate(words.titleId);
  if (!title || title->isForThisChannel()) title_->setTitleId(words.titleId);
  title_->y(y + TITLE);
}
