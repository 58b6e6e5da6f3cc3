/*
 * Encodes a cairo picture as a PNG in memory. Each line is unpacked to straight colours, replaced
 * by differences to its neighbours, and appended to one buffer, which is then compressed into a
 * single data chunk. Fully opaque pictures are stored without alpha, so the bytes per pixel must
 * agree in unpacking, filtering and header.
 */
#include "builder/png.h"

#include <zlib.h>

#include <cstdint>
#include <cstdlib>

namespace {

// PNG stores numbers with the highest byte first.
void number(std::string& out, uint32_t value) {
  for (int shift = 24; shift >= 0; shift -= 8) out += static_cast<char>(value >> shift & 255);
}

// The length counts only the data, but the checksum also covers the kind.
void chunk(std::string& out, const char* kind, const std::string& data) {
  std::string checked = kind + data;
  number(out, static_cast<uint32_t>(data.size()));
  out += checked;
  number(out, static_cast<uint32_t>(crc32(0, reinterpret_cast<const Bytef*>(checked.data()), static_cast<uInt>(checked.size()))));
}

// Converts a line from cairo's premultiplied colours to straight ones.
void unpack(const uint32_t* pixels, int width, bool opaque, std::string& line) {
  line.clear();
  for (int x = 0; x < width; ++x) {
    uint32_t pixel = pixels[x];
    uint32_t alpha = pixel >> 24;
    for (int shift : {16, 8, 0}) {
      uint32_t value = pixel >> shift & 255;
      // Half of alpha is added to round to the nearest value: 64 at alpha 128 gives (16320 + 64) /
      // 128 = 128.
      line += static_cast<char>(alpha ? std::min(255u, (value * 255 + alpha / 2) / alpha) : 0);
    }
    if (!opaque) line += static_cast<char>(alpha);
  }
}

bool isOpaque(const unsigned char* pixels, int width, int height, int stride) {
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x)
      if (pixels[y * stride + x * 4 + 3] != 255) return false;
  return true;
}

}  // namespace

std::string encodePng(const art::Picture& picture) {
  // Cairo must finish pending drawing before the pixels are read directly.
  cairo_surface_flush(picture.surface());
  int width = picture.width(), height = picture.height();
  int stride = cairo_image_surface_get_stride(picture.surface());
  const unsigned char* pixels = cairo_image_surface_get_data(picture.surface());
  bool opaque = isOpaque(pixels, width, height, stride);
  size_t step = opaque ? 3 : 4;

  // The line above the first one counts as zeros.
  std::string filtered, line, above(static_cast<size_t>(width) * step, 0);
  for (int y = 0; y < height; ++y) {  // encodes each line as differences to the left or to the line above, whichever are smaller
    unpack(reinterpret_cast<const uint32_t*>(pixels + y * stride), width, opaque, line);
    std::string left, up;
    int64_t leftSum = 0, upSum = 0;
    for (size_t i = 0; i < line.size(); ++i) {
      left += static_cast<char>(line[i] - (i < step ? 0 : line[i - step]));
      up += static_cast<char>(line[i] - above[i]);
      // Differences wrap at 256, so 255 counts as -1, a small step.
      leftSum += std::abs(static_cast<signed char>(left.back()));
      upSum += std::abs(static_cast<signed char>(up.back()));
    }
    // The first byte of a line tells the decoder the filter: 1 for left, 2 for up.
    filtered += leftSum < upSum ? '\1' + left : '\2' + up;
    above.swap(line);
  }
  // The buffer has room for the worst case; compress2 then sets `size` to the length really used.
  uLongf size = compressBound(static_cast<uLong>(filtered.size()));
  std::string packed(size, 0);
  compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(filtered.data()),
            static_cast<uLong>(filtered.size()), 4);
  packed.resize(size);

  std::string out = "\x89PNG\r\n\x1a\n", head;
  number(head, static_cast<uint32_t>(width));
  number(head, static_cast<uint32_t>(height));
  head += {8, opaque ? '\2' : '\6', 0, 0, 0};
  chunk(out, "IHDR", head);
  chunk(out, "IDAT", packed);
  chunk(out, "IEND", "");
  return out;
}
