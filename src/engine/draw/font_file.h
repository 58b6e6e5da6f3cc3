#pragma once
// Draws the glyphs of a font file, in any size. They are read from the file on demand, because a Chinese font is too large to keep in
// memory.
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// How much of each pixel a letter covers, 0 to 255. `left` and `top` are relative to the pen position on the baseline.
struct GlyphMask {
  int left = 0, top = 0, w = 0, h = 0;
  std::vector<uint8_t> coverage;
  GlyphMask() = default;
  GlyphMask(int fromLeft, int fromTop, int width, int height)
      : left(fromLeft), top(fromTop), w(width), h(height), coverage(static_cast<size_t>(w) * h) {}
  uint8_t& at(int x, int y) { return coverage[static_cast<size_t>(y) * w + x]; }
  const uint8_t* row(int y) const { return coverage.data() + static_cast<size_t>(y) * w; }
};

class FontFile {
 public:
  static std::unique_ptr<FontFile> open(const std::string& path);  // nullptr if the file cannot be read
  // Returns the installed fonts that are needed to draw these characters. Ignores characters that no font has. Call it on a background
  // thread, because the first call may take half a minute.
  static std::vector<std::unique_ptr<FontFile>> findInstalled(std::u32string_view characters);
  virtual ~FontFile() = default;
  virtual bool hasGlyph(char32_t character) const = 0;
  virtual GlyphMask draw(char32_t character, float pixels) = 0;
  virtual int advance(char32_t character, int pixels) = 0;  // pixels by which the pen moves on, rounded up
};
