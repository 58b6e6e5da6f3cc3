/*
 * Builds a label that is given a fixed width only when its text is too wide, so short texts keep
 * their natural size.
 */
#include "ui/kit/rich_label.h"

#include "engine/label.h"

Ref<Widget> richLabel(std::string_view text, float width, Colour colour) {
  auto label = make<Label>();
  label->anchor(0, 0);
  label->fontSize(20);
  label->tint(colour);
  label->text(text);
  if (label->size().w > width) label->box(width, 0);
  return label;
}
