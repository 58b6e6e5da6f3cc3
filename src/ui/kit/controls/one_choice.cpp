/*
 * Turns separate check boxes into one choice: a change of one box makes choose() set them all.
 */
#include "ui/kit/controls/one_choice.h"

#include "engine/scene/sprite.h"

OneChoice::OneChoice(View& view, int boxes, int first) {
  for (int box = 1; box <= boxes; ++box) {
    auto name = filled("check%s", box);
    boxes_.push_back(&view.at<CheckBox>(name));
    view.onTap(name, [] {});
    // Ignores the new state, so that a tap on the ticked box does not untick it.
    boxes_.back()->onChange([this, box](bool) { choose(box); });
  }
  choose(first);
}

void OneChoice::choose(int box) {
  chosen_ = box;
  // The number 0 matches no box and unticks them all.
  for (int number = 1; auto* each : boxes_) each->selected(number++ == box);
}

void OneChoice::touchable(bool value) {
  for (auto* each : boxes_) each->touchable(value);
}
