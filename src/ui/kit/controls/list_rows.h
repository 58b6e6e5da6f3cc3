#pragma once
// Helpers for lists whose rows are identified by their index.
#include <cstddef>
#include <cstdint>
#include <vector>

class ListView;

std::vector<int64_t> allIndexes(size_t count);  // returns 0, 1, 2 ..., as in rows_.show(allIndexes(players.size()));

// Scrolls a list with rows of equal height until `row`, counted from 0, is at the top or as close to it as possible.
void scrollToRow(ListView& list, int64_t row, size_t rows, size_t rowsInSight);
