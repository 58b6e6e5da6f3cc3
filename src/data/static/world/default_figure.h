#pragma once
#include "core/global_data.h"
#include "core/split.h"

// The row whose figure is shown for `row`. This may be another row of the table, its defaultFigure, until all extension packs of pictures
// are installed.
template <class Row, class List>
const Row& shownFigure(const Row& row, const List& table) {
  if (globalData.isExtImageLoaded) return row;
  const Row* other = table.getTemplate(toNumber(row.defaultFigure).value_or(0));
  return other ? *other : row;
}
