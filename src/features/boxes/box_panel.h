#pragma once
// Treasure boxes: three slots in which boxes count down, and below them the stored boxes with which the player fills the slots.
#include <vector>

#include "features/boxes/box_awards.h"
#include "ui/kit/windows/base_panel.h"
#include "ui/kit/windows/panel_slot.h"

class BaseGrid;
class BoxSlotView;

class BoxPanel : public BasePanel {
 public:
  BoxPanel();

 private:
  void goodsUpdate();
  void updateStore();
  bool isChosen(const Ref<GoodsInfo>& box) const;
  void chooseBox(int cell);
  void onTutorialChoose() { chooseBox(1); }
  void onTutorialOpen();
  void setAward(const Ref<GoodsInfo>& award) { boxAwardPanel_.open(award); }

  std::vector<BoxSlotView*> slots_;
  std::vector<BaseGrid*> cells_;
  size_t guideIndex_ = 0;  // the slot that the tutorial opens next
  ScreenPanelSlot<BoxAwardView> awardPanel_{*this};
  ScreenPanelSlot<GetBoxAwardView> boxAwardPanel_{*this};  // shows the award that the player has received
};
