#pragma once

// A number of items of one kind, such as an entry of a reward or of a price.
struct GoodsCount {
  int templateId = 0;  // a row of the goods table
  int count = 0;
};
