#pragma once
// A card of a collection, which shows a costume or a trail that the hero leaves on the ground.

#include "ui/kit/view.h"

class FashionViewItem : public View {
 public:
  static constexpr int MAX_STARS = 5;
  struct Card {
    std::string name;
    int iconItem = 0;  // id of the item whose icon is shown
    int fight = 0, star = 0;
    bool owned = false, worn = false;
  };

  FashionViewItem() : View("fashionViewItem") {}
  void setData(const Card& card);
  void setSelected(bool selected) { show("selectView", selected); }
};

void showOutfitStars(View& view, bool owned, int star);  // uses the children "level_label1" to "level_label5"
