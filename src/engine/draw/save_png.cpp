/*
 * Writes 32-bit pixels to a PNG file through libpng: savePng() owns the file, the line buffer and
 * the libpng structures, so that they are still released after writePng() is left by a jump.
 */
#include "engine/draw/save_png.h"

#include <png.h>

#include <cstdio>
#include <vector>

// The library reports errors by longjmp(), so nothing in here may have a destructor.
static bool writePng(png_struct* png, png_info* info, std::FILE* file, PixelRows rows, Alpha alpha, uint8_t* line) {
  constexpr int QUICK = 2;  // compression level, 0 to 9
  if (setjmp(png_jmpbuf(png))) return false;
  png_init_io(png, file);
  png_set_compression_level(png, QUICK);
  png_set_IHDR(png, info, rows.w, rows.h, 8, alpha == Alpha::kept ? PNG_COLOR_TYPE_RGBA : PNG_COLOR_TYPE_RGB, PNG_INTERLACE_NONE,
               PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
  png_write_info(png, info);
  // Must come after png_write_info(). The library then drops the fourth byte of each pixel.
  if (alpha == Alpha::ignored) png_set_filler(png, 0, PNG_FILLER_AFTER);
  for (int y = 0; y < rows.h; ++y) {
    // 0xAARRGGBB becomes the bytes RR, GG, BB, AA.
    uint8_t* to = line;
    for (int x = 0; x < rows.w; ++x)
      for (int shift : {16, 8, 0, 24}) *to++ = static_cast<uint8_t>(rows.pixels[y * rows.rowLength + x] >> shift);
    png_write_row(png, line);
  }
  png_write_end(png, nullptr);
  return true;
}

bool savePng(const std::string& path, PixelRows rows, Alpha alpha) {
  std::FILE* file = std::fopen(path.c_str(), "wb");
  if (!file) return false;
  std::vector<uint8_t> line(static_cast<size_t>(rows.w) * 4);
  png_struct* png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
  // Returns nullptr if `png` is nullptr, so checking `info` covers both.
  png_info* info = png_create_info_struct(png);
  bool isWritten = info && writePng(png, info, file, rows, alpha, line.data());
  png_destroy_write_struct(&png, &info);
  // Closing writes what is still buffered, so a full disk may show only here.
  return std::fclose(file) == 0 && isWritten;
}
