#pragma once

// "Three of these": an entry of an award or of a price.
struct GoodsCount {
  int goodsId = 0;
  int count = 0;
};
