/*
 * Keeps the tick marks of a row of boxes in step with one chosen number.
 */
#include "features/support/one_choice.h"

#include "engine/base/find.h"
#include "engine/scene/sprite.h"

OneChoice::OneChoice(View& view, int boxCount, int selectedBox) {
  for (int box = 1; box <= boxCount; ++box) {
    auto name = formatText("check%s", box);
    boxes_.push_back(&view.at<CheckBox>(name));
    view.onTap(name, [] {});
    // The new state is ignored: a tap on the ticked box selects it again, so the player cannot
    // clear the choice.
    boxes_.back()->onChange([this, box](bool) { select(box); });
  }
  select(selectedBox);
}

void OneChoice::select(int box) {
  selectedBox_ = box;
  // The boxes are numbered from 1, so select(0) clears them.
  for (auto [number, each] : numbered(boxes_)) each->selected(number == box);
}

void OneChoice::touchable(bool value) {
  for (auto* each : boxes_) each->touchable(value);
}
