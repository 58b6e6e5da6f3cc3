#pragma once
// A screen on which the player upgrades several things, each with its own items. After an upgrade it selects the next thing worth
// upgrading.
//
//   class FabaoPanel : public RaisingScreen<BasePanel> { ... };
//   models::fabaoInfo->addEventListener(playerInfo_fabaoInfo, &FabaoPanel::rose, this);
#include <utility>

#include "core/events/goods.h"
#include "data/model/goods/goods_info_list.h"

template <class Screen>
class RaisingScreen : public Screen {
 protected:
  template <class... Args>
  explicit RaisingScreen(Args&&... args) : Screen(std::forward<Args>(args)...) {
    models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsUpdate, &RaisingScreen::bagChanged, this);
  }
  virtual void chooseNext() = 0;
  virtual void update() = 0;  // shows the current state of the selected thing

  void rose() {
    chooseNext();
    risen_ = true;
  }
  void tapped() { risen_ = false; }  // to be called when the player selects a thing

 private:
  // The new level may arrive while the items that it cost are still in the bag. So the first change of the bag after an upgrade selects the
  // next thing again. Later changes, such as loot, keep the selected thing.
  void bagChanged() { std::exchange(risen_, false) ? chooseNext() : update(); }
  bool risen_ = false;  // true after an upgrade, until the bag changes or the player selects something
};
