#pragma once
#include <algorithm>
#include <vector>

#include "data/model/goods/goods_info.h"

// Strengthening level of a complete equipment set, which is the level of its weakest piece.
struct EquipStrengthInfo {
  static constexpr size_t SET_SIZE = 10;
  std::vector<Ref<GoodsInfo>> equipList;
  int strengthLevel = 0;

  void update() {  // call this after changes of equipList
    strengthLevel = 0;
    if (equipList.size() < SET_SIZE) return;
    strengthLevel = std::max(0, std::ranges::min(equipList, {}, [](auto& piece) { return piece->strengthLevel; })->strengthLevel);
  }
};
