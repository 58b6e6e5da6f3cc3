#pragma once
// For lists whose rows are known by their index.
#include <cstddef>
#include <cstdint>
#include <vector>

class ListView;

std::vector<int64_t> firstIndexes(size_t count);  // 0, 1, 2 ...: rows_.show(firstIndexes(players.size()));

// Scrolls a list of equally high rows so that this one (from 0) is at the top, or as near as it gets.
void scrollToRow(ListView& list, int64_t row, size_t rows, size_t rowsInSight);
