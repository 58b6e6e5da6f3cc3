#pragma once

// A cell of a map's walk grid. On an `alpha` cell a figure is drawn half hidden.
namespace MapBlockType {
enum : int { empty = 0, full = 1, alpha = 2 };
}
