#pragma once
// Draws maps. A text with a letter for each cell determines the ground, the scenery, and where figures can walk:
//
//   PTT~~~TT      P T M C W B  pine, tree, maple, blossom, willow, bamboo
//   T..,b~.P      . , b o h    meadow, flowers, bush, rock, herb
//   T.HHHH.T      H A S * c    house, arch, stall, lantern, blossom on paving
//                 : = ~ l + u  earth, paving, water, lotus, bridge, boat
//                 s p a g v    snow, pine on snow, ash, bones on ash, lava
//                 r R d f j    red rock, red boulder, dead tree, fence, jars
//                 ^ x n        clouds below, swords in the ground, flowers that shine
//
// A rectangle of the same building letter is one building. A line that begins with "signs" lists the texts for the signs of houses and
// arches, in order from the top left.
#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "pictures/strokes.h"
#include "pictures/world/brush.h"

namespace art {

constexpr double CELL_SIZE = 40;
enum class Ground { Grass, Earth, Paved, Snow, Ash, RedRock, Water, Clouds, Lava };
constexpr bool isPool(Ground ground) { return ground == Ground::Water || ground == Ground::Clouds || ground == Ground::Lava; }

struct Letter {
  char letter;
  Ground ground;
  const char* thing;         // the thing on the cell, or ""
  bool coversCells = false;  // a rectangle of this letter is one thing
  bool isWalkable = false;   // in spite of the thing
  bool takesNeighboursGround = false;
};

bool isLetter(char letter);

class Land {
 public:
  Land(const std::vector<std::string>& rows, std::vector<std::string> signs);
  int width() const { return width_; }  // in cells
  int height() const { return height_; }
  const Letter& at(int x, int y) const { return *cells_[place(x, y)]; }  // outside of the map, returns the nearest cell
  Ground ground(int x, int y) const { return grounds_[place(x, y)]; }
  // Whether there is such ground on this cell or at most two cells away.
  bool isNear(Ground ground, int x, int y) const { return near_[place(x, y)] >> static_cast<int>(ground) & 1; }
  const std::vector<std::string>& signs() const { return signs_; }

 private:
  Ground around(int x, int y) const;
  size_t place(int x, int y) const { return static_cast<size_t>(std::clamp(y, 0, height_ - 1) * width_ + std::clamp(x, 0, width_ - 1)); }
  int width_, height_;
  std::vector<const Letter*> cells_;
  std::vector<Ground> grounds_;
  std::vector<uint16_t> near_;  // for each cell, a bit for each kind of ground near it, for isNear()
  std::vector<std::string> signs_;
};

// Draws a rectangle of the map that begins at (left, top) in the map's pixels: a tile, or an overview with a small scale. Tiles fit
// together.
Picture drawLand(const Land& land, double left, double top, int width, int height, double scale = 1);

enum class Walk : char { Blocked = '0', Free = '1', Behind = '2' };  // Behind: hidden by scenery, where figures are drawn half transparent
std::vector<std::string> walkGrid(const Land& land);

Colour groundAt(const Land& land, double x, double y);  // depends only on the position, so that tiles fit together
double groundShare(const Land& land, Ground ground, double x, double y);
double smoothNoise(double x, double y, int salt = 0);  // smooth noise from 0 to 1

}  // namespace art
