#include "hud/chores/scene_copy_item_view.h"

SceneCopyItemView::SceneCopyItemView(const OpenChore& chore, std::function<void(View&)> touched) : View("choreItem") {
  name("chore" + std::to_string(chore.kind));
  set("nameLabel", chore.title);
  set("styleLabel", chore.status);
  show("selectLight", false);
  onTap("bg", [this, open = chore.open, touched = std::move(touched)] {
    open();
    touched(*this);
  });
}
