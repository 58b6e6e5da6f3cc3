#pragma once

// Rounded up, for positive numbers: int pages = divideUp(seedCount, SEEDS_PER_PAGE);
constexpr auto divideUp(auto whole, auto part) { return whole / part + (whole % part > 0 ? 1 : 0); }
