#pragma once
// A collection of costumes or footprints: cards at the left, the selected one at the right. Another player's collection is read-only.

#include "features/outfits/wardrobe.h"
#include "ui/kit/cells/base_grid.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/pop_up.h"

class FashionViewPanel : public PopUp {
 public:
  FashionViewPanel(Wardrobe wardrobe, int64_t userId);
  void updateView();
  void hideFormClickContainer() override { dispose(); }

 private:
  Ref<Widget> makeCard(int64_t index);
  void select(int64_t index);
  void showPrice();
  void showButtons(const Outfit& outfit);
  void requestIfAffordable(const std::function<void(const Outfit&)>& request);
  void openSource();

  Wardrobe wardrobe_;
  bool isOwn_;
  std::vector<Outfit> outfits_;
  int64_t selectedIndex_ = 0;
  BaseGrid& selectedIcon_;
  RowsById cards_;
};
