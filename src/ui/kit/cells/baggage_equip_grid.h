#pragma once
// A cell for worn equipment. A tap calls the given handler instead of showing a tooltip. An empty cell ignores taps.
#include <functional>

#include "ui/kit/cells/goods_info_grid.h"

class BaggageEquipGrid : public GoodsInfoGrid {
 public:
  using TapHandler = std::function<void(const Ref<GoodsInfo>& piece)>;
  explicit BaggageEquipGrid(TapHandler onTap, TapHandler onDoubleTap = {}) {
    setClickHandler(withPiece(std::move(onTap)));
    if (onDoubleTap) setDoubleClickHandler(withPiece(std::move(onDoubleTap)));
  }

 private:
  std::function<void()> withPiece(TapHandler onTap) {
    return [this, onTap = std::move(onTap)] {
      if (auto piece = getGoodsInfo()) onTap(piece);
    };
  }
};
