/*
 * Lays out the text above a figure from the bottom up. update() compares the new content with the
 * last one and, if it differs, replaces the node with all lines and the icon, while the title view
 * is kept and only moved.
 */
#include "world/views/scene_name_label.h"

#include "data/static/hero/title_template.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "ui/kit/palette.h"

namespace {
constexpr int NAME_FONT_SIZE = 18, SMALL_NAME_FONT_SIZE = 16;
constexpr float LINE_HEIGHT = 25, TITLE_GAP = 25;
constexpr float ICON_GAP = 14;
}  // namespace

SceneNameLabel::SceneNameLabel() {
  cascadeOpacity(true);
  title_->cascadeOpacity(true);
  add(*title_);
}

void SceneNameLabel::update(const Content& content) {
  // Callers may therefore update often without the labels being rebuilt.
  if (content == content_) return;
  content_ = content;
  if (lines_) lines_->dispose();
  lines_ = make<Node>();
  lines_->cascadeOpacity(true);
  add(*lines_);
  float y = 0, width = 0;
  for (auto& line : content.lines) {
    auto label = make<RimLabel>();
    label->anchor(0.5f, 0);
    label->fontSize(line.isSmall ? SMALL_NAME_FONT_SIZE : NAME_FONT_SIZE);
    label->tint(palette::readable(line.colour, palette::ivory));
    label->text(line.text);
    label->y(y);
    lines_->add(*label);
    // Only the lowest line, the name, determines where the icon goes: a width of 100 puts it at x
    // = -50 - 14 = -64.
    if (y == 0) width = label->size().w;
    y += LINE_HEIGHT;
  }
  if (!content.campIcon.empty()) {
    auto icon = make<Sprite>();
    icon->frame(content.campIcon);
    icon->position(-width / 2 - ICON_GAP, LINE_HEIGHT / 2);
    lines_->add(*icon);
  }
  auto* title = allTemplates::titleTemplateList->getTemplate(content.titleId);
  if (!title || title->isForThisChannel()) title_->setTitleId(content.titleId);
  // After two lines y is 50, so the title is placed at 75.
  title_->y(y + TITLE_GAP);
}
