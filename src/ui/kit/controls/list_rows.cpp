/*
 * Numbers the rows of a list and converts a row number into a scroll percentage.
 */
#include "ui/kit/controls/list_rows.h"

#include <algorithm>
#include <numeric>

#include "engine/scene/scroll.h"

std::vector<int64_t> allIndexes(size_t count) {
  std::vector<int64_t> indexes(count);
  std::iota(indexes.begin(), indexes.end(), 0);
  return indexes;
}

void scrollToRow(ListView& list, int64_t row, size_t rows, size_t rowsInSight) {
  // With 20 rows and 5 in sight, row 6 gives 100 * 6 / 15 = 40. Without hidden rows there is
  // nothing to scroll, and the divisor would not be positive.
  if (rows > rowsInSight)
    list.scrollToPercent(0, std::min(100.f, 100.f * static_cast<float>(row) / static_cast<float>(rows - rowsInSight)));
}
