/*
 * Shows one chore and, on a tap, opens it before calling `touched`. fill() must run before the
 * first tap, because open_ starts as null.
 */
#include "hud/chores/scene_copy_item_view.h"

SceneCopyItemView::SceneCopyItemView(std::function<void(View&)> touched) : View("choreItem") {
  show("selectLight", false);
  onTap("bg", [this, touched = std::move(touched)] {
    open_();
    touched(*this);
  });
}

void SceneCopyItemView::fill(const OpenChore& chore) {
  name("chore" + std::to_string(static_cast<int>(chore.kind)));
  set("nameLabel", chore.title);
  set("styleLabel", chore.status);
  open_ = chore.open;
}
