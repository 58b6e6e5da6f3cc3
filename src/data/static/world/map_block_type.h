#pragma once

// A cell of a map's walk grid. Nobody can walk on an `empty` cell. A figure on an `alpha` cell is drawn translucent.
namespace MapBlockType {
enum : int { empty = 0, full = 1, alpha = 2 };
}
