#include "engine/draw/font_file.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H

#include <fontconfig/fontconfig.h>

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

class FreeTypeFile : public FontFile {
 public:
  ~FreeTypeFile() override { FT_Done_FreeType(library_); }

  bool open(const char* place) {
    return FT_Init_FreeType(&library_) == 0 && FT_New_Face(library_, place, 0, &face_) == 0 && FT_IS_SCALABLE(face_);
  }

  bool has(char32_t character) const override { return FT_Get_Char_Index(face_, character) != 0; }

  Cover draw(char32_t character, float pixels) override {
    constexpr int PARTS_OF_A_PIXEL = 64;
    if (pixels != pixels_) FT_Set_Char_Size(face_, 0, std::lround((pixels_ = pixels) * PARTS_OF_A_PIXEL), 0, 0);
    // Hints look the same at these sizes and double the cost.
    if (FT_Load_Char(face_, character, FT_LOAD_RENDER | FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return {};
    const FT_Bitmap& drawn = face_->glyph->bitmap;
    if (drawn.width == 0 || drawn.pixel_mode != FT_PIXEL_MODE_GRAY) return {};
    Cover letter(face_->glyph->bitmap_left, -face_->glyph->bitmap_top, static_cast<int>(drawn.width), static_cast<int>(drawn.rows));
    for (int y = 0; y < letter.h; ++y) std::copy_n(drawn.buffer + y * drawn.pitch, letter.w, &letter.at(0, y));
    return letter;
  }

  int advance(char32_t character, int pixels) override {
    FT_Fixed units = 0;
    FT_Get_Advance(face_, FT_Get_Char_Index(face_, character), FT_LOAD_NO_SCALE, &units);
    return static_cast<int>((units * pixels + face_->units_per_EM - 1) / face_->units_per_EM);
  }

 private:
  FT_Library library_ = nullptr;
  FT_Face face_ = nullptr;
  float pixels_ = 0;
};

}  // namespace

std::unique_ptr<FontFile> FontFile::open(const std::string& place) {
  auto file = std::make_unique<FreeTypeFile>();
  return file->open(place.c_str()) ? std::move(file) : nullptr;
}

std::unique_ptr<FontFile> FontFile::installedWith(char32_t character) {
  auto listed = [] {
    FcPattern* outlines = FcPatternBuild(nullptr, FC_OUTLINE, FcTypeBool, FcTrue, nullptr);
    FcObjectSet* facts = FcObjectSetBuild(FC_FILE, FC_CHARSET, nullptr);
    return FcFontList(nullptr, outlines, facts);
  };
  static const FcFontSet* const installed = listed();
  for (int i = 0; installed && i < installed->nfont; ++i) {
    FcCharSet* letters = nullptr;
    FcChar8* place = nullptr;
    FcPatternGetCharSet(installed->fonts[i], FC_CHARSET, 0, &letters);
    FcPatternGetString(installed->fonts[i], FC_FILE, 0, &place);
    if (letters && place && FcCharSetHasChar(letters, character))
      if (auto file = open(reinterpret_cast<const char*>(place)); file && file->has(character)) return file;
  }
  return nullptr;
}
