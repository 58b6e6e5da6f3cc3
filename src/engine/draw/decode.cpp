// Decodes PNG and JPEG files to packed pixels, one strip of rows at a time.
#include "engine/draw/decode.h"

#include <png.h>  // defines FILE, which jpeglib.h needs

// clang-format off
#include <jpeglib.h>
#undef FAR  // jpeglib.h defines it, but files that are compiled together with this one may use the name
// clang-format on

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

// A JPEG file is a series of segments, each with a marker and a length. The segment that begins the picture contains its size.
DeclaredSize jpegSize(std::string_view bytes) {
  if (!bytes.starts_with("\xff\xd8")) return {};
  for (size_t at = 2; bigEndian(bytes, at, 1) == 0xff;) {
    uint32_t marker = bigEndian(bytes, at + 1, 1);
    bool beginsPicture = marker >= 0xc0 && marker <= 0xcf && marker != 0xc4 && marker != 0xc8 && marker != 0xcc;
    if (beginsPicture) return {bigEndian(bytes, at + 7, 2), bigEndian(bytes, at + 5, 2)};
    if (marker < 0xc0 || (marker >= 0xd0 && marker <= 0xda)) break;  // markers that have no length, or must not come before the picture
    at += marker == 0xff ? 1 : 2 + bigEndian(bytes, at + 2, 2);
  }
  return {};
}

uint32_t premultiplied(uint32_t pixel) {
  uint32_t alpha = pixel >> 24;
  if (alpha == 255) return pixel;
  if (alpha == 0) return 0;
  auto scaled = [&](int shift) { return ((pixel >> shift & 255) * alpha + 127) / 255 << shift; };
  return alpha << 24 | scaled(16) | scaled(8) | scaled(0);
}

// A reader has begin(size), and read(to, width) for the next row, without premultiplied alpha. Both return false for a broken file.
template <class Reader>
std::shared_ptr<const PackedPixels> packRows(Reader reader, DeclaredSize size) {
  if (!reader.begin(size)) return {};
  int w = static_cast<int>(size.w), h = static_cast<int>(size.h);
  auto packed = std::make_shared<PackedPixels>(w, h);
  Pixels strip(w, PackedPixels::TILE_H);
  for (int top = 0; top < h; top += strip.h) {
    for (int y = 0; y < std::min(strip.h, h - top); ++y) {
      if (!reader.read(strip.row(y), w)) return {};
      std::transform(strip.row(y), strip.row(y) + w, strip.row(y), premultiplied);
    }
    packed->addStrip(strip.row(0));
  }
  return packed;
}

void bytesToPixels(uint32_t* row, int width) {
  auto* rgba = reinterpret_cast<uint8_t*>(row);
  for (int x = 0; x < width; ++x, rgba += 4) row[x] = uint32_t{rgba[3]} << 24 | rgba[0] << 16 | rgba[1] << 8 | rgba[2];
}

// Both libraries report errors by longjmp(), which skips destructors. So begin() and read() have no local objects with a destructor.
class PngRows {
 public:
  explicit PngRows(std::string_view bytes) : rest_(bytes) {}
  ~PngRows() { png_destroy_read_struct(&png_, &info_, nullptr); }

  bool begin(DeclaredSize size) {
    if (!info_) return false;
    if (setjmp(png_jmpbuf(png_))) return false;
    png_set_read_fn(png_, &rest_, feed);
    png_read_info(png_, info_);
    png_set_expand(png_);
    png_set_strip_16(png_);
    png_set_gray_to_rgb(png_);
    png_set_add_alpha(png_, 255, PNG_FILLER_AFTER);
    int passes = png_set_interlace_handling(png_);
    png_read_update_info(png_, info_);
    if (png_get_rowbytes(png_, info_) != size.w * 4) return false;
    if (passes == 1) return true;
    interlaced_ = std::make_unique<Pixels>(size.w, size.h);
    for (int row = 0; row < passes * interlaced_->h; ++row)
      png_read_row(png_, reinterpret_cast<uint8_t*>(interlaced_->row(row % interlaced_->h)), nullptr);
    return true;
  }
  bool read(uint32_t* to, int width) {
    if (setjmp(png_jmpbuf(png_))) return false;
    if (interlaced_) std::copy_n(interlaced_->row(nextRow_++), width, to);
    else png_read_row(png_, reinterpret_cast<uint8_t*>(to), nullptr);
    bytesToPixels(to, width);
    return true;
  }

 private:
  static void feed(png_struct* png, png_byte* to, size_t count) {
    auto& unread = *static_cast<std::string_view*>(png_get_io_ptr(png));
    if (count > unread.size()) png_error(png, "cut off");
    std::memcpy(to, unread.data(), count);
    unread.remove_prefix(count);
  }
  static void fail(png_struct* png, const char*) { png_longjmp(png, 1); }
  static void ignore(png_struct*, const char*) {}

  std::string_view rest_;
  std::unique_ptr<Pixels> interlaced_;  // interlaced pictures can only be read whole
  int nextRow_ = 0;
  png_struct* png_ = png_create_read_struct(PNG_LIBPNG_VER_STRING, nullptr, fail, ignore);
  png_info* info_ = png_create_info_struct(png_);
};

class JpegRows {
 public:
  explicit JpegRows(std::string_view bytes) : bytes_(bytes) {}
  ~JpegRows() { jpeg_destroy_decompress(&jpeg_); }

  bool begin(DeclaredSize size) {
    if (setjmp(failed_)) return false;
    jpeg_.err = jpeg_std_error(&errors_);
    jpeg_.client_data = &failed_;
    errors_.error_exit = [](j_common_ptr jpeg) { std::longjmp(*static_cast<std::jmp_buf*>(jpeg->client_data), 1); };
    errors_.output_message = [](j_common_ptr) {};
    jpeg_create_decompress(&jpeg_);
    jpeg_mem_src(&jpeg_, reinterpret_cast<const uint8_t*>(bytes_.data()), bytes_.size());
    jpeg_read_header(&jpeg_, TRUE);
    jpeg_.out_color_space = JCS_EXT_RGBA;
    return jpeg_.image_width == size.w && jpeg_.image_height == size.h && jpeg_start_decompress(&jpeg_);
  }
  bool read(uint32_t* to, int width) {
    if (setjmp(failed_)) return false;
    auto* row = reinterpret_cast<uint8_t*>(to);
    if (jpeg_read_scanlines(&jpeg_, &row, 1) != 1) return false;
    bytesToPixels(to, width);
    return true;
  }

 private:
  std::string_view bytes_;
  jpeg_decompress_struct jpeg_{};
  jpeg_error_mgr errors_{};
  std::jmp_buf failed_;
};

}  // namespace

DeclaredSize declaredSize(std::string_view bytes) {
  return isPng(bytes) ? DeclaredSize{bigEndian(bytes, 16, 4), bigEndian(bytes, 20, 4)} : jpegSize(bytes);
}

std::shared_ptr<const PackedPixels> decodePicture(std::string_view bytes) {
  DeclaredSize size = declaredSize(bytes);
  if (!size.isReasonable()) return {};
  return isPng(bytes) ? packRows(PngRows(bytes), size) : packRows(JpegRows(bytes), size);
}
