/*
 * Turns characters into coverage masks with FreeType, and asks fontconfig which installed fonts
 * contain given characters. Outline fonts are rendered at the requested size, while colour fonts
 * without outlines keep one fixed size and their pictures are scaled here. Each open file has a
 * face whose current size and glyph slot change with every drawing, so masks are copied out before
 * they are returned.
 */
#include "engine/draw/font_file.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H

#include <fontconfig/fontconfig.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <future>
#include <thread>
#include <utility>

#include "engine/base/background.h"
#include "engine/base/divide.h"

namespace {

class FreeTypeFile : public FontFile {
 public:
  // This also releases the faces that belong to the library, so `face_` needs no call of its own.
  ~FreeTypeFile() override { FT_Done_FreeType(library_); }

  bool open(const char* path) {
    if (FT_Init_FreeType(&library_) != 0 || FT_New_Face(library_, path, 0, &face_) != 0) return false;
    // Selecting the first fixed size fills in the metrics by which draw() and advance() later
    // divide.
    return FT_IS_SCALABLE(face_) || (FT_HAS_COLOR(face_) && FT_Select_Size(face_, 0) == 0);
  }

  bool hasGlyph(char32_t character) const override { return FT_Get_Char_Index(face_, character) != 0; }

  GlyphMask draw(char32_t character, float pixels) override {
    if (!FT_IS_SCALABLE(face_)) return print(character, pixels / face_->size->metrics.y_ppem);
    constexpr int UNITS_PER_PIXEL = 64;
    // FreeType counts sizes in 1/64 point, and at its default of 72 dpi a point is a pixel: 18.5
    // pixels become 1184. The size is set again only when it changes.
    if (pixels != pixels_) FT_Set_Char_Size(face_, 0, std::lround(pixels * UNITS_PER_PIXEL), 0, 0);
    pixels_ = pixels;
    // Hinting makes no visible difference at these sizes and doubles the cost.
    if (FT_Load_Char(face_, character, FT_LOAD_RENDER | FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return {};
    const FT_Bitmap& drawn = face_->glyph->bitmap;
    // A space has no pixels and gives an empty mask, like a glyph that fails to load.
    if (drawn.width == 0 || drawn.pixel_mode != FT_PIXEL_MODE_GRAY) return {};
    // FreeType measures the top upwards from the baseline, the mask downwards, hence the minus
    // sign.
    GlyphMask letter(face_->glyph->bitmap_left, -face_->glyph->bitmap_top, static_cast<int>(drawn.width), static_cast<int>(drawn.rows));
    for (int y = 0; y < letter.h; ++y) std::copy_n(drawn.buffer + y * drawn.pitch, letter.w, &letter.at(0, y));
    return letter;
  }

  int advance(char32_t character, int pixels) override {
    bool hasOutlines = FT_IS_SCALABLE(face_);
    // Outline fonts give the advance in font units, fixed sizes in 16.16 pixels, so `em` is put in
    // the same unit. With 600 of 1000 units at 18 pixels, 10.8 is rounded up to 11.
    FT_Fixed units = 0, em = hasOutlines ? face_->units_per_EM : FT_Fixed{face_->size->metrics.y_ppem} << 16;
    FT_Get_Advance(face_, FT_Get_Char_Index(face_, character), hasOutlines ? FT_LOAD_NO_SCALE : FT_LOAD_COLOR, &units);
    return static_cast<int>(divideUp(units * pixels, em));
  }

 private:
  // Most emoji are coloured pictures in a single size. They are drawn in the colour of the text: the darker a pixel is, the more it covers.
  GlyphMask print(char32_t character, float scale) {
    const FT_GlyphSlot glyph = face_->glyph;
    // The face reuses one glyph slot, so this reference shows the new picture once FT_Load_Char()
    // has run.
    const FT_Bitmap& picture = glyph->bitmap;
    if (FT_Load_Char(face_, character, FT_LOAD_COLOR) != 0 || picture.pixel_mode != FT_PIXEL_MODE_BGRA) return {};
    auto scaled = [scale](int length) { return static_cast<int>(std::lround(static_cast<float>(length) * scale)); };
    int w = static_cast<int>(picture.width), h = static_cast<int>(picture.rows);
    GlyphMask letter(scaled(glyph->bitmap_left), -scaled(glyph->bitmap_top), scaled(w), scaled(h));
    std::vector<int> ink(letter.coverage.size()), pixels(ink.size());
    for (int y = 0; y < h; ++y) {
      for (int x = 0; x < w; ++x) {
        const uint8_t* pixel = picture.buffer + y * picture.pitch + 4 * x;
        // Several source pixels fall into one cell when the picture shrinks: from 128 to 32 pixels
        // a side, 16 of them share a cell and are averaged below.
        int at = y * letter.h / h * letter.w + x * letter.w / w;
        int light = (pixel[0] + 6 * pixel[1] + 2 * pixel[2]) / 9;
        // The colours are premultiplied, so `light` is at most the alpha and the ink is not
        // negative. Opaque black adds 255, opaque white 64.
        ink[at] += pixel[3] - light * 3 / 4;
        ++pixels[at];
      }
    }
    // Cells that received no pixel stay 0; the maximum avoids dividing by zero.
    std::ranges::transform(ink, pixels, letter.coverage.begin(),
                           [](int sum, int count) { return static_cast<uint8_t>(sum / std::max(1, count)); });
    return letter;
  }

  FT_Library library_ = nullptr;
  FT_Face face_ = nullptr;
  float pixels_ = 0;
};

// Path of the font file that this system prefers for a character.
std::string queryFontPath(char32_t character) {
  FcCharSet* letters = FcCharSetCreate();
  FcCharSetAddChar(letters, character);
  FcPattern* pattern = FcPatternBuild(nullptr, FC_CHARSET, FcTypeCharSet, letters, nullptr);
  // Both substitutions must come before the match, which relies on the completed pattern.
  FcConfigSubstitute(nullptr, pattern, FcMatchPattern);
  FcDefaultSubstitute(pattern);
  FcResult result = FcResultNoMatch;
  FcPattern* best = FcFontMatch(nullptr, pattern, &result);
  FcChar8* file = nullptr;
  if (best) FcPatternGetString(best, FC_FILE, 0, &file);
  // The pattern owns the string, so it is copied before the pattern is destroyed.
  std::string path(file ? reinterpret_cast<const char*>(file) : "");
  if (best) FcPatternDestroy(best);
  FcPatternDestroy(pattern);
  FcCharSetDestroy(letters);
  return path;
}

// The system may have to read all its fonts first, so a separate thread asks it. When the program ends, it does not wait for this thread:
// otherwise the window would stay open until the search is over.
std::string findFontPath(char32_t character) {
  // The future of a packaged task does not wait in its destructor, as one from std::async() would,
  // so leaving early really leaves the search behind.
  std::packaged_task<std::string()> search([=] { return queryFontPath(character); });
  auto result = search.get_future();
  std::thread(std::move(search)).detach();
  // Looks every 10 ms whether the program is stopping. The empty path then fails to open, and the
  // character is skipped.
  while (result.wait_for(std::chrono::milliseconds(10)) != std::future_status::ready)
    if (background::isStopping()) return "";
  return result.get();
}

}  // namespace

std::unique_ptr<FontFile> FontFile::open(const std::string& path) {
  auto file = std::make_unique<FreeTypeFile>();
  return file->open(path.c_str()) ? std::move(file) : nullptr;
}

std::vector<std::unique_ptr<FontFile>> FontFile::findInstalled(std::u32string_view characters) {
  std::vector<std::unique_ptr<FontFile>> fonts;
  for (char32_t character : characters) {
    if (std::ranges::any_of(fonts, [&](auto& file) { return file->hasGlyph(character); })) continue;
    // Fontconfig returns its closest match, which may lack the character, so the font is checked
    // before it is kept.
    if (auto file = open(findFontPath(character)); file && file->hasGlyph(character)) fonts.push_back(std::move(file));
  }
  return fonts;
}
