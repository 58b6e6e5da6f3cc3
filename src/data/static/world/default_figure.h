#pragma once
#include "core/global_data.h"
#include "core/split.h"

// Until all extension packs of pictures are installed, a row may show the figure of another row of its table.
template <class Row, class List>
const Row& shownFigure(const Row& row, const List& table) {
  if (globalData.isExtImageLoaded) return row;
  const Row* other = table.getTemplate(toNumber(row.defaultFigure).value_or(0));
  return other ? *other : row;
}
