#pragma once
// The page on which a ranking shows this rank, both counted from 1. For the last rank, that is the number of pages.
#include "engine/base/divide.h"

namespace sandbox {

constexpr int pageOf(int rank, int rowsPerPage) { return divideUp(rank, rowsPerPage); }

}  // namespace sandbox
