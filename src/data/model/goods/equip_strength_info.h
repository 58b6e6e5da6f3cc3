#pragma once
#include <algorithm>
#include <vector>

#include "data/model/goods/goods_info.h"

// How far a whole set of worn pieces is strengthened: as far as its weakest piece.
struct EquipStrengthInfo {
  static constexpr size_t WHOLE_SET = 10;
  std::vector<Ref<GoodsInfo>> equipList;
  int strengthLevel = 0;

  void update() {  // after equipList was filled
    strengthLevel = 0;
    if (equipList.size() < WHOLE_SET) return;
    strengthLevel = std::max(0, std::ranges::min(equipList, {}, [](auto& piece) { return piece->strengthLevel; })->strengthLevel);
  }
};
