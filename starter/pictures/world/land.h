#pragma once
// Maps. A text with one letter a cell becomes ground and scenery, and tells where one can walk:
//
//   PTT~~~TT      P T C W B  pine, tree, blossom, willow, bamboo      ~ l +  water, lotus, bridge
//   T..,b~.P      . , b o h  meadow, flowers, bush, rock, herb        : =    earth, paving
//   T.HHHH.T      H A S * c  house, arch, stall, lantern, blossom on paving
//
// A rectangle of equal letters of a building is one building; houses and arches take their signs from the list, from the top left.
#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "pictures/strokes.h"
#include "pictures/world/brush.h"

namespace art {

constexpr double cellSize = 40;
enum class Ground { Grass, Earth, Paved, Water };

struct Letter {
  char letter;
  Ground ground;
  const char* thing;                 // what stands there; "" = nothing
  bool fills = false, open = false;  // covers all its cells; one walks through it
  bool guest = false;                // stands on whatever ground lies around it
};

bool isLetter(char letter);

class Land {
 public:
  Land(const std::vector<std::string>& rows, std::vector<std::string> signs);
  int width() const { return width_; }  // in cells
  int height() const { return height_; }
  const Letter& at(int x, int y) const { return *cells_[place(x, y)]; }  // beyond the edge the nearest cell goes on
  Ground ground(int x, int y) const { return grounds_[place(x, y)]; }
  bool isNear(Ground ground, int x, int y) const { return near_[place(x, y)] >> int(ground) & 1; }  // on this cell or up to two away
  const std::vector<std::string>& signs() const { return signs_; }

 private:
  Ground around(int x, int y) const;
  size_t place(int x, int y) const { return size_t(std::clamp(y, 0, height_ - 1) * width_ + std::clamp(x, 0, width_ - 1)); }
  int width_, height_;
  std::vector<const Letter*> cells_;
  std::vector<Ground> grounds_;
  std::vector<uint8_t> near_;  // a bit for each ground
  std::vector<std::string> signs_;
};

// Any rectangle of the map, from (left, top) in its own pixels: a tile, or with a small scale an overview. Tiles fit together.
Picture drawLand(const Land& land, double left, double top, int width, int height, double scale = 1);

enum class Walk : char { Blocked = '0', Free = '1', Behind = '2' };  // behind scenery, where figures shine through
std::vector<std::string> walkGrid(const Land& land);

Colour groundAt(const Land& land, double x, double y);  // every pixel follows from its place alone
double groundShare(const Land& land, Ground ground, double x, double y);
double grain(double x, double y, int salt = 0);  // smooth chance, 0 to 1

}  // namespace art
