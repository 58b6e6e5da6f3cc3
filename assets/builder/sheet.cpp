/*
 * Packs pictures into a sheet and describes where each one lies. The used area of each picture is
 * found first, then the parts are sorted by height and placed in rows from the top. Parts that do
 * not fit stay in the caller's list, so that repeated calls can fill further sheets. The finished
 * sheet is cropped to the space it uses.
 */
#include "builder/sheet.h"

#include <algorithm>
#include <cstring>
#include <map>
#include <sstream>

#include "builder/png.h"

namespace {

constexpr int SHEET_SIZE = 2048, PART_GAP = 2;  // every graphics card supports pictures of this size

struct Area {
  int x, y, w, h;
};

// Returns the part of a picture that is not empty. Pictures that can stretch keep their empty borders, which belong to their design.
Area findUsedArea(const art::Picture& p) {
  if (p.slice().w > 0) return {0, 0, p.width(), p.height()};
  cairo_surface_flush(p.surface());
  const unsigned char* pixels = cairo_image_surface_get_data(p.surface());
  int stride = cairo_image_surface_get_stride(p.surface());
  // The edges start at the opposite sides, so the first visible pixel sets them all. `right` and
  // `bottom` lie one past the last visible pixel.
  int left = p.width(), top = p.height(), right = 0, bottom = 0;
  std::vector<unsigned char> emptyRow(static_cast<size_t>(stride));
  for (int y = 0; y < p.height(); ++y) {
    if (std::memcmp(pixels + y * stride, emptyRow.data(), emptyRow.size()) == 0) continue;
    for (int x = 0; x < p.width(); ++x) {
      bool isEmpty = pixels[y * stride + x * 4 + 3] == 0;
      if (isEmpty) continue;
      left = std::min(left, x);
      right = std::max(right, x + 1);
      top = std::min(top, y);
      bottom = y + 1;
    }
  }
  // A picture without visible pixels still gets an area of one pixel, so that its name appears in
  // the description.
  return right ? Area{left, top, right - left, bottom - top} : Area{0, 0, 1, 1};
}

// Fills a sheet row by row.
struct Sheet {
  art::Picture picture{SHEET_SIZE, SHEET_SIZE};
  std::ostringstream frames;
  int x = 0, y = 0, rowHeight = 0, width = 0;

  bool tryAdd(const std::string& name, const art::Picture& p, Area area) {
    // A new row begins even if the part is then refused for its height. Lower parts that come
    // later can still go into that row.
    if (x + area.w > SHEET_SIZE) {
      x = 0;
      y += rowHeight + PART_GAP;
      rowHeight = 0;
    }
    if (y + area.h > SHEET_SIZE) return false;
    // Shifts the picture so that its used area lands at x, y. With area.x = 10 and x = 100, its
    // left edge lies at 90, and the rectangle cuts off the empty border.
    cairo_set_source_surface(picture.pen(), p.surface(), x - area.x, y - area.y);
    cairo_rectangle(picture.pen(), x, y, area.w, area.h);
    cairo_fill(picture.pen());
    frames << (frames.tellp() > 0 ? ",\n" : "") << "\"" << name << "\": [" << x << ", " << y << ", " << area.w << ", " << area.h;
    // Only a trimmed picture gets four more numbers: the offset of its used area and its full
    // size.
    if (area.w != p.width() || area.h != p.height()) frames << ", " << area.x << ", " << area.y << ", " << p.width() << ", " << p.height();
    frames << "]";
    x += area.w + PART_GAP;
    width = std::max(width, x);
    rowHeight = std::max(rowHeight, area.h);
    return true;
  }
  void save(const fs::path& description) const {
    // `width` includes the gap after the last part and can exceed the sheet.
    art::Picture cropped(std::min(SHEET_SIZE, width), y + rowHeight);
    cairo_set_source_surface(cropped.pen(), picture.surface(), 0, 0);
    cairo_paint(cropped.pen());
    std::string image = description.stem().string() + ".png";
    writeIfChanged(description.parent_path() / image, encodePng(cropped));
    writeIfChanged(description, "{\"image\": \"" + image + "\", \"frames\": {\n" + frames.str() + "}}\n");
  }
};

}  // namespace

void writeSheet(std::vector<SheetPart>& parts, const fs::path& description) {
  // The key is the surface and not the position in the list, because sorting and removing move the
  // parts.
  std::map<cairo_surface_t*, Area> areas;
  for (const SheetPart& part : parts) areas[part.picture.surface()] = findUsedArea(part.picture);
  auto areaOf = [&](const SheetPart& part) { return areas.at(part.picture.surface()); };
  // Similar heights share a row, which wastes little space. Parts of equal height keep their
  // order.
  std::stable_sort(parts.begin(), parts.end(), [&](auto& a, auto& b) { return areaOf(a).h > areaOf(b).h; });
  Sheet sheet;
  auto tryPack = [&](const SheetPart& part) {
    Area area = areaOf(part);
    // Such a part would stay in the list forever, and makePictures repeats until the list is
    // empty.
    if (area.w > SHEET_SIZE || area.h > SHEET_SIZE) fail(part.name, "too large for a sheet");
    return sheet.tryAdd(part.name, part.picture, area);
  };
  parts.erase(std::remove_if(parts.begin(), parts.end(), tryPack), parts.end());
  sheet.save(description);
}
