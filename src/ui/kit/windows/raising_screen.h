#pragma once
// A screen on which the player upgrades several things, each with its own items. After an upgrade it selects the next thing worth
// upgrading.
//
//   class FabaoPanel : public RaisingScreen<BasePanel> { ... };
//   models::fabaoInfo->addEventListener(playerInfo_fabaoInfo, &FabaoPanel::onRaised, this);
#include <utility>

#include "core/events/goods.h"
#include "data/model/goods/goods_info_list.h"

template <class Screen>
class RaisingScreen : public Screen {
 protected:
  template <class... Args>
  explicit RaisingScreen(Args&&... args) : Screen(std::forward<Args>(args)...) {
    models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsUpdate, &RaisingScreen::onBagChanged, this);
  }
  virtual void selectNext() = 0;
  virtual void update() = 0;  // shows the current state of the selected thing

  void onRaised() {
    selectNext();
    isAwaitingBagChange_ = true;
  }
  void onSelectedByPlayer() { isAwaitingBagChange_ = false; }

 private:
  // The new level may arrive while the items that it cost are still in the bag. So the first change of the bag after an upgrade selects the
  // next thing again. Later changes, such as loot, keep the selected thing.
  void onBagChanged() {
    bool isFirstChange = std::exchange(isAwaitingBagChange_, false);
    if (isFirstChange) selectNext();
    else update();
  }
  bool isAwaitingBagChange_ = false;  // after an upgrade; also ends when the player selects something
};
