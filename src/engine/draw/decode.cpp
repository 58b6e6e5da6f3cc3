// From the bytes of a PNG or JPEG file to packed pixels, a strip of rows at a time.
#include "engine/draw/decode.h"

#include <SDL_image.h>
#include <png.h>

#include <algorithm>
#include <csetjmp>
#include <cstring>

#include "engine/draw/texture.h"
#include "engine/draw/textures.h"

namespace {

uint32_t bigEndian(std::string_view bytes, size_t at, size_t length) {
  uint32_t value = 0;
  for (char byte : bytes.substr(std::min(at, bytes.size()), length)) value = value << 8 | static_cast<uint8_t>(byte);
  return value;
}

bool isPng(std::string_view bytes) { return bytes.starts_with("\x89PNG") && bytes.size() >= 24 && bytes.substr(12, 4) == "IHDR"; }
bool isInterlaced(std::string_view png) { return bigEndian(png, 28, 1) != 0; }

// Segments of a marker and a length follow each other up to the one that begins the picture.
PromisedSize jpegSize(std::string_view bytes) {
  if (!bytes.starts_with("\xff\xd8")) return {};
  for (size_t at = 2; bigEndian(bytes, at, 1) == 0xff;) {
    uint32_t marker = bigEndian(bytes, at + 1, 1);
    bool begins = marker >= 0xc0 && marker <= 0xcf && marker != 0xc4 && marker != 0xc8 && marker != 0xcc;
    if (begins) return {bigEndian(bytes, at + 7, 2), bigEndian(bytes, at + 5, 2)};
    if (marker < 0xc0 || (marker >= 0xd0 && marker <= 0xda)) break;  // these have no length, or no place here
    at += marker == 0xff ? 1 : 2 + bigEndian(bytes, at + 2, 2);
  }
  return {};
}

uint32_t premultiplied(uint32_t pixel) {
  uint32_t alpha = pixel >> 24;
  if (alpha == 255) return pixel;
  if (alpha == 0) return 0;
  auto part = [&](int shift) { return ((pixel >> shift & 255) * alpha + 127) / 255 << shift; };
  return alpha << 24 | part(16) | part(8) | part(0);
}

// `readRow(to)` gives the next row with plain colours, or false.
template <class ReadRow>
std::shared_ptr<const PackedPixels> packRows(int w, int h, ReadRow readRow) {
  auto packed = std::make_shared<PackedPixels>(w, h);
  Pixels strip(w, PackedPixels::TILE_H);
  for (int top = 0; top < h; top += strip.h) {
    for (int y = 0; y < std::min(strip.h, h - top); ++y) {
      if (!readRow(strip.row(y))) return {};
      std::transform(strip.row(y), strip.row(y) + w, strip.row(y), premultiplied);
    }
    packed->addStrip(strip.row(0));
  }
  return packed;
}

// The library reports an error by a jump, which must not pass a destructor.
class PngRows {
 public:
  explicit PngRows(std::string_view bytes) : rest_(bytes) {}
  ~PngRows() { png_destroy_read_struct(&png_, &info_, nullptr); }

  bool begin(size_t width) {
    if (!info_) return false;
    if (setjmp(png_jmpbuf(png_))) return false;
    png_set_read_fn(png_, &rest_, feed);
    png_read_info(png_, info_);
    png_set_expand(png_);
    png_set_strip_16(png_);
    png_set_gray_to_rgb(png_);
    png_set_add_alpha(png_, 255, PNG_FILLER_AFTER);
    png_read_update_info(png_, info_);
    return png_get_rowbytes(png_, info_) == width * 4;
  }
  bool read(uint32_t* to, int width) {
    if (setjmp(png_jmpbuf(png_))) return false;
    auto* rgba = reinterpret_cast<uint8_t*>(to);
    png_read_row(png_, rgba, nullptr);
    for (int x = 0; x < width; ++x, rgba += 4) to[x] = uint32_t{rgba[3]} << 24 | rgba[0] << 16 | rgba[1] << 8 | rgba[2];
    return true;
  }

 private:
  static void feed(png_struct* png, png_byte* to, size_t count) {
    auto& rest = *static_cast<std::string_view*>(png_get_io_ptr(png));
    if (count > rest.size()) png_error(png, "cut off");
    std::memcpy(to, rest.data(), count);
    rest.remove_prefix(count);
  }
  static void fail(png_struct* png, const char*) { png_longjmp(png, 1); }
  static void ignore(png_struct*, const char*) {}

  std::string_view rest_;
  png_struct* png_ = png_create_read_struct(PNG_LIBPNG_VER_STRING, nullptr, fail, ignore);
  png_info* info_ = png_create_info_struct(png_);
};

std::shared_ptr<const PackedPixels> decodeWhole(std::string_view bytes) {
  SDL_RWops* source = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
  SDL_Surface* read = isPng(bytes) ? IMG_LoadPNG_RW(source) : IMG_LoadJPG_RW(source);
  SDL_RWclose(source);
  bool sober = read && PromisedSize{static_cast<uint32_t>(read->w), static_cast<uint32_t>(read->h)}.sober();
  SDL_Surface* surface = sober ? SDL_ConvertSurfaceFormat(read, SDL_PIXELFORMAT_ARGB8888, 0) : nullptr;
  SDL_FreeSurface(read);
  if (!surface) return {};
  auto* row = static_cast<const uint8_t*>(surface->pixels);
  auto packed = packRows(surface->w, surface->h, [&](uint32_t* to) {
    std::memcpy(to, row, surface->w * sizeof(uint32_t));
    row += surface->pitch;
    return true;
  });
  SDL_FreeSurface(surface);
  return packed;
}

}  // namespace

PromisedSize promisedSize(std::string_view bytes) {
  return isPng(bytes) ? PromisedSize{bigEndian(bytes, 16, 4), bigEndian(bytes, 20, 4)} : jpegSize(bytes);
}

std::shared_ptr<const PackedPixels> decodePicture(std::string_view bytes) {
  PromisedSize size = promisedSize(bytes);
  if (!size.sober()) return {};
  if (!isPng(bytes) || isInterlaced(bytes)) return decodeWhole(bytes);
  PngRows png(bytes);
  if (!png.begin(size.w)) return {};
  int w = static_cast<int>(size.w);
  return packRows(w, static_cast<int>(size.h), [&](uint32_t* to) { return png.read(to, w); });
}
