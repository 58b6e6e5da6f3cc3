#pragma once

// A number of items of one kind, such as an entry of a reward or of a price.
struct GoodsCount {
  int goodsId = 0;
  int count = 0;
};
