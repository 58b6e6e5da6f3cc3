#include "pictures/world/land.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "pictures/name.h"
#include "pictures/world/scenery.h"

namespace art {

static constexpr Letter LETTERS[] = {{'.', Ground::Grass, ""},
                                     {':', Ground::Earth, ""},
                                     {'=', Ground::Paved, ""},
                                     {'s', Ground::Snow, ""},
                                     {'a', Ground::Ash, ""},
                                     {'r', Ground::RedRock, ""},
                                     {'~', Ground::Water, ""},
                                     {'^', Ground::Clouds, ""},
                                     {'v', Ground::Lava, ""},
                                     {',', Ground::Grass, "花丛", false, true},
                                     {'+', Ground::Water, "桥", true, true},
                                     {'u', Ground::Water, "船", true, true},
                                     {'l', Ground::Water, "荷"},
                                     {'T', Ground::Grass, "大树"},
                                     {'M', Ground::Grass, "枫树"},
                                     {'P', Ground::Grass, "松树"},
                                     {'p', Ground::Snow, "松树"},
                                     {'C', Ground::Grass, "桃树"},
                                     {'W', Ground::Grass, "柳树"},
                                     {'B', Ground::Grass, "竹"},
                                     {'R', Ground::RedRock, "赤岩", false, false, true},
                                     {'d', Ground::RedRock, "枯树", false, false, true},
                                     {'g', Ground::Ash, "白骨", false, true, true},
                                     {'x', Ground::Ash, "插地剑", false, true, true},
                                     {'n', Ground::Grass, "夜光花", false, true},
                                     {'f', Ground::Grass, "篱笆"},
                                     {'h', Ground::Grass, "草药"},
                                     {'H', Ground::Paved, "屋", true},
                                     {'A', Ground::Paved, "牌坊", true, true},
                                     {'S', Ground::Paved, "摊", true},
                                     {'*', Ground::Paved, "灯笼", false, false, true},
                                     {'j', Ground::Paved, "陶罐", false, false, true},
                                     {'c', Ground::Paved, "桃树", false, false, true},
                                     {'b', Ground::Grass, "灌木", false, false, true},
                                     {'o', Ground::Grass, "石", false, false, true}};

static const Letter* find(char letter) { return std::ranges::find(LETTERS, letter, &Letter::letter); }
bool isLetter(char letter) { return find(letter) != std::end(LETTERS); }

Land::Land(const std::vector<std::string>& rows, std::vector<std::string> signs)
    : width_(static_cast<int>(rows[0].size())), height_(static_cast<int>(rows.size())), signs_(std::move(signs)) {
  for (auto& row : rows)
    for (char letter : row) cells_.push_back(find(letter));
  for (int y = 0; y < height_; ++y)
    for (int x = 0; x < width_; ++x) grounds_.push_back(at(x, y).takesNeighboursGround ? around(x, y) : at(x, y).ground);
  for (int y = 0; y < height_; ++y)
    for (int x = 0; x < width_; ++x) {
      uint16_t& grounds = near_.emplace_back();
      for (int i = 0; i < 25; ++i) grounds |= static_cast<uint16_t>(1 << static_cast<int>(ground(x + i % 5 - 2, y + i / 5 - 2)));
    }
}

// Returns the most frequent ground among the nearest cells that have a ground of their own, but never a pool.
Ground Land::around(int x, int y) const {
  constexpr int MAX_REACH = 6;
  for (int reach = 1; reach <= MAX_REACH; ++reach) {
    int counts[static_cast<int>(Ground::Lava) + 1] = {};
    for (int dy = -reach; dy <= reach; ++dy)
      for (int dx = -reach; dx <= reach; ++dx)
        if (const Letter& l = at(x + dx, y + dy); !l.takesNeighboursGround && !isPool(l.ground)) ++counts[static_cast<int>(l.ground)];
    const int* most = std::ranges::max_element(counts);
    if (*most) return Ground(most - counts);
  }
  return at(x, y).ground;
}

void drawShadow(const Site& site, double rx, double ry) {
  drawGlow(site.pen, {site.foot.x + rx * .45, site.foot.y + ry * .25}, rx * 1.15, ry, fade(night, .55));
}

void drawSign(cairo_t* pen, Point middle, std::string_view text, double size, Colour colour) {
  std::string words(text);
  cairo_text_extents_t box;
  cairo_select_font_face(pen, "WenQuanYi Micro Hei", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_BOLD);
  cairo_set_font_size(pen, size);
  cairo_text_extents(pen, words.c_str(), &box);
  cairo_new_path(pen);
  cairo_move_to(pen, middle.x - box.width / 2 - box.x_bearing, middle.y - box.height / 2 - box.y_bearing);
  cairo_text_path(pen, words.c_str());
  fillFlat(pen, colour);
}

void drawThing(const Site& site) {
  struct Row {
    const char* words;
    void (*draw)(const Site&);
  };
  static constexpr Row THINGS[] = {
      {"屋", drawHouse},
      {"松 杉", drawPine},
      {"竹", drawBamboo},
      {"石 岩 矿", [](const Site& site) { drawRock(site, stone); }},
      {"赤岩", [](const Site& site) { drawRock(site, hex(0xB4583A)); }},
      {"枯树", drawDeadTree},
      {"白骨", drawBones},
      {"插地剑", drawBuriedSword},
      {"雪莲", [](const Site& site) { drawGlowingBlossom(site, hex(0xF4F8FF), azure); }},
      {"夜光花", [](const Site& site) { drawGlowingBlossom(site, hex(0x9BE0F0), jade); }},
      {"亮石头", [](const Site& site) { drawRock(site, jade); }},
      {"桥", drawBridge},
      {"船", drawBoat},
      {"牌坊", drawArch},
      {"摊", drawStall},
      {"灯", drawLanternPost},
      {"罐", drawJars},
      {"火油罐", drawOilJar},
      {"镇魂石", [](const Site& site) { drawSealedStone(site, hex(0x9B7BE0)); }},
      {"碑石", [](const Site& site) { drawSealedStone(site, azure); }},
      {"誓石", [](const Site& site) { drawSealedStone(site, gold); }},
      {"箱", drawChest},
      {"蜂箱", drawFallenHive},
      {"篱", drawFence},
      {"荷", drawLotus},
      {"药 草", drawHerb},
      {"花", drawFlowers},
      {"灌", drawBush},
      {"桃树 樱树 梅树", [](const Site& site) { drawTree(site, hex(0xF0A9B4), false, true); }},
      {"枫树", [](const Site& site) { drawTree(site, mix(hex(0xCF5F35), hex(0xE9A545), stableRandom(site.seed + 5)), false, false); }},
      {"柳树", [](const Site& site) { drawTree(site, hex(0x9DBB58), true, false); }},
      {"大树", [](const Site& site) { drawTree(site, mix(hex(0x5F9447), hex(0x86AB4A), stableRandom(site.seed + 5)), false, false); }}};
  if (const Row* thing = bestMatch(THINGS, Name(site.name))) thing->draw(site);
}

// Returns all things on a map from the farthest to the nearest. In the map's text, a rectangle of equal letters is one thing if
// Letter::coversCells is set.
static std::vector<Site> sites(const Land& land, cairo_t* pen) {
  std::vector<Site> all;
  size_t signs = 0;
  for (int y = 0; y < land.height(); ++y)
    for (int x = 0; x < land.width(); ++x) {
      const Letter& l = land.at(x, y);
      auto same = [&](int cx, int cy) { return cx >= 0 && cy >= 0 && cx < land.width() && cy < land.height() && &land.at(cx, cy) == &l; };
      if (!*l.thing || (l.coversCells && (same(x - 1, y) || same(x, y - 1)))) continue;
      int w = 1, h = 1;
      while (l.coversCells && same(x + w, y)) ++w;
      while (l.coversCells && same(x, y + h)) ++h;
      uint32_t seed = static_cast<uint32_t>(x * 7919 + y * 104729 + 11);
      // Plants and rocks are moved a little, so that they do not stand in rows.
      double loose = l.coversCells || l.letter == 'f' || l.letter == '*' ? 0 : 1;
      Point foot{(x + w / 2.) * CELL_SIZE + loose * (stableRandom(seed) - .5) * 16,
                 (y + h) * CELL_SIZE - 8 - loose * stableRandom(seed + 1) * 12};
      bool hasSign = (l.letter == 'H' || l.letter == 'A') && signs < land.signs().size();
      all.push_back({pen, foot, w * CELL_SIZE, h * CELL_SIZE, seed, l.thing, hasSign ? std::string_view(land.signs()[signs++]) : ""});
    }
  std::stable_sort(all.begin(), all.end(), [](auto& a, auto& b) { return a.foot.y < b.foot.y; });
  return all;
}

static void drawGround(const Land& land, const Picture& picture, double left, double top, double scale) {
  auto* pixels = cairo_image_surface_get_data(picture.surface());
  int stride = cairo_image_surface_get_stride(picture.surface());
  for (int y = 0; y < picture.height(); ++y) {
    auto* line = reinterpret_cast<uint32_t*>(pixels + y * stride);
    for (int x = 0; x < picture.width(); ++x) {
      Colour c = groundAt(land, left + (x + .5) / scale, top + (y + .5) / scale);
      line[x] = 0xFF000000 | static_cast<uint32_t>(c.r * 255 + .5) << 16 | static_cast<uint32_t>(c.g * 255 + .5) << 8 |
                static_cast<uint32_t>(c.b * 255 + .5);
    }
  }
  cairo_surface_mark_dirty(picture.surface());
}

// Draws tufts and single flowers on a cell.
static void drawMeadow(const Land& land, cairo_t* pen, int x, int y) {
  for (int i = 0; i < 3; ++i) {
    Point foot{(x + stableRandom(x, y, 20 + i)) * CELL_SIZE, (y + stableRandom(x, y, 30 + i)) * CELL_SIZE};
    if (smoothNoise(foot.x / 90, foot.y / 90, 17) < .45 || groundShare(land, Ground::Grass, foot.x, foot.y) < .7) continue;
    if (stableRandom(x, y, 40 + i) < .1) drawFlower(pen, foot, static_cast<uint32_t>(x / 4 + y / 3));
    else drawTuft(pen, foot, i ? hex(0x668F48) : hex(0xB4C873));
  }
}

Picture drawLand(const Land& land, double left, double top, int width, int height, double scale) {
  constexpr double MAX_THING_HEIGHT = 200;  // in map pixels
  Picture picture(width, height);
  cairo_t* pen = picture.pen();
  drawGround(land, picture, left, top, scale);
  cairo_scale(pen, scale, scale);
  cairo_translate(pen, -left, -top);
  auto seen = [&](double x, double y, double w) {
    return x + w > left && x - w < left + width / scale && y + MAX_THING_HEIGHT / 2 > top && y - MAX_THING_HEIGHT < top + height / scale;
  };
  for (int y = 0; y < land.height(); ++y)
    for (int x = 0; x < land.width(); ++x)
      if (land.ground(x, y) == Ground::Grass && seen(x * CELL_SIZE, y * CELL_SIZE, 2 * CELL_SIZE)) drawMeadow(land, pen, x, y);
  for (const Site& site : sites(land, pen))
    if (seen(site.foot.x, site.foot.y, site.w / 2 + MAX_THING_HEIGHT / 2)) drawThing(site);
  return picture;
}

// Leaves only the largest connected area open, so that a tap on a gap between trees leads the hero to a place that can be reached.
static void closeUnreachableAreas(std::vector<std::string>& grid) {
  using Cell = std::pair<size_t, size_t>;
  std::vector<Cell> largest;
  std::vector<std::string> open = grid;
  auto blocked = [](char cell) { return cell == static_cast<char>(Walk::Blocked); };
  for (size_t y = 0; y < grid.size(); ++y)
    for (size_t x = 0; x < grid[y].size(); ++x) {
      std::vector<Cell> piece;
      auto reach = [&](size_t row, size_t column) {
        if (row >= grid.size() || column >= grid[row].size() || blocked(open[row][column])) return;
        open[row][column] = static_cast<char>(Walk::Blocked);
        piece.emplace_back(row, column);
      };
      reach(y, x);
      for (size_t i = 0; i < piece.size(); ++i) {
        auto [row, column] = piece[i];
        reach(row - 1, column);
        reach(row + 1, column);
        reach(row, column - 1);
        reach(row, column + 1);
      }
      if (piece.size() > largest.size()) largest = std::move(piece);
    }
  std::vector<std::string> kept(grid.size(), std::string(grid[0].size(), static_cast<char>(Walk::Blocked)));
  for (const auto& [row, column] : largest) kept[row][column] = grid[row][column];
  grid = std::move(kept);
}

// How much of a cell is hidden by scenery. A thin post hides nobody.
static double coveredShare(const Picture& cover, int cellX, int cellY) {
  constexpr int STEP = 4;
  const unsigned char* pixels = cairo_image_surface_get_data(cover.surface());
  int stride = cairo_image_surface_get_stride(cover.surface()), side = static_cast<int>(CELL_SIZE);
  int covered = 0;
  for (int y = 0; y < side; y += STEP)
    for (int x = 0; x < side; x += STEP)
      if (pixels[(cellY * side + y) * stride + (cellX * side + x) * 4 + 3] > 200) ++covered;
  return covered * static_cast<double>(STEP * STEP) / (side * side);
}

static bool isAtEdge(const Land& land, int x, int y) {
  constexpr int EDGE_CELLS = 5;
  return std::min({x, y, land.width() - 1 - x, land.height() - 1 - y}) < EDGE_CELLS;
}

std::vector<std::string> walkGrid(const Land& land) {
  Picture cover(static_cast<int>(land.width() * CELL_SIZE), static_cast<int>(land.height() * CELL_SIZE));
  std::vector<std::string> grid(static_cast<size_t>(land.height()),
                                std::string(static_cast<size_t>(land.width()), static_cast<char>(Walk::Free)));
  std::vector<Site> all = sites(land, cover.pen());
  for (const Site& site : all) drawThing(site);
  cairo_surface_flush(cover.surface());
  for (int y = 0; y < land.height(); ++y)
    for (int x = 0; x < land.width(); ++x) {
      const Letter& l = land.at(x, y);
      bool open = l.isWalkable || (!*l.thing && !isPool(l.ground));
      bool covered = coveredShare(cover, x, y) > .5;
      Walk whenOpen = covered && !isPool(l.ground) ? Walk::Behind : Walk::Free;
      // The camera stops at the edge of the map, so a fight behind the trees there would be hard to follow.
      bool isHiddenAtEdge = covered && isAtEdge(land, x, y) && l.ground != Ground::Earth && l.ground != Ground::Paved;
      grid[static_cast<size_t>(y)][static_cast<size_t>(x)] = static_cast<char>(open && !isHiddenAtEdge ? whenOpen : Walk::Blocked);
    }
  for (const Site& site : all)
    for (Point post : postsOf(site))
      grid[static_cast<size_t>(post.y / CELL_SIZE)][static_cast<size_t>(post.x / CELL_SIZE)] = static_cast<char>(Walk::Blocked);
  // Blocks the edges where a part of the figure would be outside the picture.
  for (std::string& row : grid) row.front() = row.back() = static_cast<char>(Walk::Blocked);
  for (size_t y = 0; y < 3; ++y) grid[y].assign(grid[y].size(), static_cast<char>(Walk::Blocked));
  closeUnreachableAreas(grid);
  return grid;
}

}  // namespace art
