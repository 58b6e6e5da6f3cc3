#pragma once
// A screen on which several things rise, each with items of its own. After each rise it shows the next that is worth raising.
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
  virtual void update() = 0;  // of the chosen one

  void rose() {
    chooseNext();
    risen_ = true;
  }
  void tapped() { risen_ = false; }  // he chooses by himself

 private:
  // What it was raised with may go after the level has risen. Loot takes nothing out of the player's hand.
  void bagChanged() { std::exchange(risen_, false) ? chooseNext() : update(); }
  bool risen_ = false;  // and he has chosen none since
};
