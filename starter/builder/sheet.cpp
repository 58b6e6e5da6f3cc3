/*
 * Measures the inked part of each picture, sorts the parts by that height and lays them in rows on
 * one large surface. The used area is then saved as a PNG, with a description that says where each
 * part lies. Parts that find no room stay in the caller's list for the next call. Sorting comes
 * first because a row is as high as its tallest part, so similar heights waste less space.
 */
#include "builder/sheet.h"

#include <algorithm>
#include <cstring>
#include <map>
#include <sstream>

#include "builder/png.h"

namespace {

constexpr int side = 2048, gap = 2;  // every graphics card supports pictures of this size

struct Cut {
  int x, y, w, h;
};

// Returns the part of a picture that is not empty. Pictures that can stretch keep their empty borders, which belong to their design.
Cut inkOf(const art::Picture& p) {
  if (p.slice().w > 0) return {0, 0, p.width(), p.height()};
  // Cairo may still hold back drawing, so it has to be flushed before the pixels are read
  // directly.
  cairo_surface_flush(p.surface());
  const unsigned char* pixels = cairo_image_surface_get_data(p.surface());
  const int stride = cairo_image_surface_get_stride(p.surface());
  int left = p.width(), top = p.height(), right = 0, bottom = 0;
  const std::vector<unsigned char> emptyRow(static_cast<size_t>(stride));
  for (int y = 0; y < p.height(); ++y) {
    // One comparison skips a row that is empty throughout. In the other rows the alpha byte
    // decides.
    if (std::memcmp(pixels + y * stride, emptyRow.data(), emptyRow.size()) == 0) continue;
    for (int x = 0; x < p.width(); ++x)
      if (pixels[y * stride + x * 4 + 3]) left = std::min(left, x), right = std::max(right, x + 1), top = std::min(top, y), bottom = y + 1;
  }
  // `right` is still 0 if no pixel had ink; such a picture takes up a single pixel.
  return right ? Cut{left, top, right - left, bottom - top} : Cut{0, 0, 1, 1};
}

// Fills a sheet row by row.
struct Sheet {
  art::Picture picture{side, side};
  std::ostringstream frames;
  int x = 0, y = 0, rowHeight = 0, width = 0;

  bool take(const std::string& name, const art::Picture& p, Cut cut) {
    if (x + cut.w > side) x = 0, y += rowHeight + gap, rowHeight = 0;
    if (y + cut.h > side) return false;
    cairo_set_source_surface(picture.pen(), p.surface(), x - cut.x, y - cut.y);
    cairo_rectangle(picture.pen(), x, y, cut.w, cut.h);
    cairo_fill(picture.pen());
    frames << (frames.tellp() > 0 ? ",\n" : "") << "\"" << name << "\": [" << x << ", " << y << ", " << cut.w << ", " << cut.h;
    // A trimmed part gets four more numbers, the offset of its ink and its full size, from which
    // the empty border can be restored.
    if (cut.w != p.width() || cut.h != p.height()) frames << ", " << cut.x << ", " << cut.y << ", " << p.width() << ", " << p.height();
    frames << "]";
    x += cut.w + gap;
    width = std::max(width, x);
    rowHeight = std::max(rowHeight, cut.h);
    return true;
  }
  void save(const fs::path& description) const {
    // `width` includes the gap after the last part, so it can exceed `side` by 2.
    art::Picture cropped(std::min(side, width), y + rowHeight);
    cairo_set_source_surface(cropped.pen(), picture.surface(), 0, 0);
    cairo_paint(cropped.pen());
    const std::string image = description.stem().string() + ".png";
    write(description.parent_path() / image, png(cropped));
    write(description, "{\"image\": \"" + image + "\", \"frames\": {\n" + frames.str() + "}}\n");
  }
};

}  // namespace

void writeSheet(std::vector<Part>& parts, const fs::path& description) {
  std::map<cairo_surface_t*, Cut> cuts;
  for (const Part& part : parts) cuts[part.picture.surface()] = inkOf(part.picture);
  const auto cutOf = [&](const Part& part) { return cuts.at(part.picture.surface()); };
  std::stable_sort(parts.begin(), parts.end(), [&](auto& a, auto& b) { return cutOf(a).h > cutOf(b).h; });
  Sheet sheet;
  const auto packed = [&](const Part& part) {
    const Cut cut = cutOf(part);
    // An empty sheet has room for any part that passes this check. Each call therefore shortens a
    // list that is not empty, and a caller can loop until nothing is left.
    if (cut.w > side || cut.h > side) fail(part.name, "too large for a sheet");
    return sheet.take(part.name, part.picture, cut);
  };
  parts.erase(std::remove_if(parts.begin(), parts.end(), packed), parts.end());
  sheet.save(description);
}
