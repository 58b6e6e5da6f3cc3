#pragma once
// A cell for worn equipment. A tap calls the given handler instead of showing a tooltip. An empty cell ignores taps.
#include <functional>

#include "ui/kit/cells/goods_info_grid.h"

class BaggageEquipGrid : public GoodsInfoGrid {
 public:
  using Tapped = std::function<void(const Ref<GoodsInfo>& piece)>;
  explicit BaggageEquipGrid(Tapped tapped, Tapped tappedTwice = {}) {
    setClickHandler(withPiece(std::move(tapped)));
    if (tappedTwice) setDoubleClickHandler(withPiece(std::move(tappedTwice)));
  }

 private:
  std::function<void()> withPiece(Tapped tapped) {
    return [this, tapped = std::move(tapped)] {
      if (auto piece = getGoodsInfo()) tapped(piece);
    };
  }
};
