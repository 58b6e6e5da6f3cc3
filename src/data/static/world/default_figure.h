#pragma once
#include "core/global_data.h"
#include "core/split.h"

// The row whose pictures are shown for `row`. This is `row` itself or, while extension packs of pictures are missing, the row with the id
// row.defaultFigure.
template <class Row, class List>
const Row& shownFigure(const Row& row, const List& table) {
  if (globalData.isExtImageLoaded) return row;
  const Row* other = table.getTemplate(toNumber(row.defaultFigure).value_or(0));
  return other ? *other : row;
}
