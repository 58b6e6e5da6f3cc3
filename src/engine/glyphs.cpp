/*
 * Draws lines of text into pictures with SDL_ttf. One font, opened at a large size, supplies the
 * character widths, which do not depend on the scale; a face for each style holds the glyphs at
 * the current scale, rendered when first needed. drawText looks up the face, places each glyph by
 * the scaled widths and stamps first the rims, then the letters, into a new picture. openFont must
 * come first for real glyphs and widths. A new scale discards the faces and raises the generation
 * number, by which holders of drawn text can tell that it is outdated.
 */
#include "engine/glyphs.h"

#include <SDL_ttf.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <unordered_map>
#include <vector>

#include "engine/canvas.h"
#include "engine/log.h"
#include "engine/text.h"
#include "engine/texture.h"

namespace {

constexpr int MEASURED_AT = 256;                            // pixels; the widths of all sizes follow from this one
constexpr uint32_t INK = 0x33261C;                          // of the rim
constexpr float BASELINE = 0.38f;                           // of the font size below the middle of a line

// A glyph with w = 0 has nothing to draw, such as a space or a character that could not be
// rendered.
struct Glyph {
  int left = 0, top = 0, w = 0, h = 0;                      // from the pen on the baseline, in pixels
  std::vector<uint8_t> letter, rim;                         // how much of each pixel they cover
};

// One size in one style.
struct Face {
  TextStyle style;
  TTF_Font* font = nullptr;
  std::unordered_map<char32_t, Glyph> glyphs;
};

struct Font {
  std::string path;
  TTF_Font* measure = nullptr;
  std::vector<uint16_t> widths;                             // at MEASURED_AT, by character; 0 = not asked yet
  std::vector<Face> faces;
  float scale = 1;
  int generation = 0;

  // Open fonts must be closed before TTF_Quit, so closeFont calls this first.
  void dropFaces() {
    for (Face& face : faces) TTF_CloseFont(face.font);
    faces.clear();
  }
} font;

// The reference points into a vector, so it holds only until the next call that adds a face or
// drops them.
Face& faceOf(const TextStyle& style) {
  for (Face& face : font.faces) {
    if (face.style == style) return face;
  }
  Face face{style, nullptr, {}};
  // A point is 1/72 inch, so 72 dpi makes it one pixel. At scale 1.5 the dpi is 108, and size 20
  // becomes 30 pixels.
  auto dpi = static_cast<unsigned>(std::lround(72 * font.scale));
  if (font.measure) face.font = TTF_OpenFontDPI(font.path.c_str(), std::max(1, style.fontSize), dpi, dpi);
  if (face.font) TTF_SetFontHinting(face.font, TTF_HINTING_NONE);   // looks the same here; costs 6 ms a font and doubles each glyph
  // A face whose font did not open is kept as well. It yields empty glyphs and is not tried again
  // for each text.
  font.faces.push_back(std::move(face));
  return font.faces.back();
}

// Strokes grow to the right. The font's own bold closes the gaps of Chinese characters.
void embolden(Glyph& glyph, float growth) {
  int more = static_cast<int>(std::ceil(growth)), w = glyph.w + more;
  std::vector<uint8_t> bold(static_cast<size_t>(w) * glyph.h);
  for (int right = 0; right <= more; ++right) {
    // Adds up copies shifted to the right, the last one in part. Growth 1.4 gives shifts 0 and 1
    // the full share of 256 and shift 2 a share of 102.
    auto share = static_cast<int>(std::clamp(growth - static_cast<float>(right - 1), 0.f, 1.f) * 256);
    for (int y = 0; y < glyph.h; ++y) {
      for (int x = 0; x < glyph.w; ++x) {
        uint8_t& cover = bold[y * w + x + right];
        cover = static_cast<uint8_t>(std::min(255, cover + (glyph.letter[y * glyph.w + x] * share >> 8)));
      }
    }
  }
  glyph.letter = std::move(bold);
  glyph.w = w;
}

// Widens the letter to all sides; between full and nothing lies one pixel.
void addRim(Glyph& glyph, float reach) {
  int border = static_cast<int>(std::ceil(reach));
  int w = glyph.w + 2 * border, h = glyph.h + 2 * border;
  std::vector<uint8_t> letter(static_cast<size_t>(w) * h), rim(letter.size());
  // The letter moves into the larger box too, so that both covers have the same size and one
  // position serves for both.
  for (int y = 0; y < glyph.h; ++y) std::copy_n(&glyph.letter[y * glyph.w], glyph.w, &letter[(y + border) * w + border]);
  for (int downward = -border; downward <= border; ++downward) {
    for (int right = -border; right <= border; ++right) {
      // With reach 1.5, neighbours at distance 1 get full strength, diagonal ones about 0.59, and
      // those at distance 2 none.
      float strength = std::clamp(reach + 0.5f - std::hypot(static_cast<float>(right), static_cast<float>(downward)), 0.f, 1.f);
      auto share = static_cast<int>(strength * 256);
      if (share == 0) continue;
      for (int y = 0; y < glyph.h; ++y) {
        uint8_t* to = &rim[(y + border + downward) * w + border + right];
        const uint8_t* from = &glyph.letter[y * glyph.w];
        // The maximum, not the sum: overlapping copies would otherwise fill the soft edge.
        for (int x = 0; x < glyph.w; ++x) to[x] = std::max<uint8_t>(to[x], static_cast<uint8_t>(from[x] * share >> 8));
      }
    }
  }
  glyph = {glyph.left - border, glyph.top - border, w, h, std::move(letter), std::move(rim)};
}

const Glyph& glyphOf(Face& face, char32_t character) {
  // The entry is made before rendering, so a failure leaves an empty glyph that is not tried
  // again. References into an unordered_map survive later insertions.
  auto [place, isNew] = face.glyphs.try_emplace(character);
  Glyph& glyph = place->second;
  if (!isNew || !face.font) return glyph;
  SDL_Surface* drawn = TTF_RenderGlyph32_Blended(face.font, character, {255, 255, 255, 255});
  if (!drawn) return glyph;
  int leftmost = 0;
  TTF_GlyphMetrics32(face.font, character, &leftmost, nullptr, nullptr, nullptr, nullptr);
  auto covered = [&](int x, int y) {
    return static_cast<uint8_t>(reinterpret_cast<const uint32_t*>(static_cast<const uint8_t*>(drawn->pixels) + y * drawn->pitch)[x] >> 24);
  };
  // The box starts inside out. If no pixel is covered, left stays at the surface width and right
  // at 0, and the glyph remains empty.
  int left = drawn->w, top = drawn->h, right = 0, bottom = 0;
  for (int y = 0; y < drawn->h; ++y) {
    for (int x = 0; x < drawn->w; ++x) {
      if (covered(x, y) == 0) continue;
      left = std::min(left, x);
      right = std::max(right, x + 1);
      top = std::min(top, y);
      bottom = y + 1;
    }
  }
  if (left < right) {
    // The surface starts at the pen, or further left if the glyph reaches there. Its top lies one
    // ascent above the baseline: ink from row 4 with an ascent of 20 gives top = -16.
    glyph = {left + std::min(0, leftmost), top - TTF_FontAscent(face.font), right - left, bottom - top, {}, {}};
    for (int y = top; y < bottom; ++y) {
      for (int x = left; x < right; ++x) glyph.letter.push_back(covered(x, y));
    }
    if (face.style.rim) {
      float pixels = face.style.fontSize * font.scale;
      // Bold comes first, so that the rim surrounds the widened letter. Size 20 at scale 1 grows
      // by 0.6 and gets a rim of 1.8 pixels.
      embolden(glyph, pixels * 0.03f);
      addRim(glyph, std::max(1.5f, pixels * 0.09f));
    }
  }
  SDL_FreeSurface(drawn);
  return glyph;
}

// Lays one colour over what is there, as strong as `cover` says.
void stamp(Pixels& picture, int left, int top, const Glyph& glyph, const std::vector<uint8_t>& cover, uint32_t colour) {
  // Clips the glyph to the picture; a negative left or top skips its first columns or rows.
  int firstX = std::max(0, -left), endX = std::min(glyph.w, picture.w - left);
  for (int y = std::max(0, -top); y < std::min(glyph.h, picture.h - top); ++y) {
    const uint8_t* from = &cover[y * glyph.w];
    uint32_t* to = picture.row(top + y) + left;
    for (int x = firstX; x < endX; ++x) {
      // Stretches 0..255 to 0..256, so that full cover replaces the pixel entirely.
      uint32_t strength = from[x] + (from[x] >> 7), rest = 256 - strength;
      if (strength == 0) continue;
      // Two channels at a time, 16 bits apart. The shares add up to 256, so a sum is at most 255 *
      // 256 and does not spill into its neighbour. Alpha is mixed like the colours: white with
      // cover 128 on an empty pixel gives 0x80808080.
      uint32_t even = (colour & 0x00FF00FF) * strength + (to[x] & 0x00FF00FF) * rest;
      uint32_t odd = (colour >> 8 & 0x00FF00FF) * strength + (to[x] >> 8 & 0x00FF00FF) * rest;
      to[x] = (even >> 8 & 0x00FF00FF) | (odd & 0xFF00FF00);
    }
  }
}

}  // namespace

bool openFont(const std::string& path) {
  if (TTF_Init() == 0) font.measure = TTF_OpenFont(path.c_str(), MEASURED_AT);
  if (!font.measure) {
    logLine("The font " + path + " cannot be read. Install the package fonts-wqy-microhei, or name another file in the setting \"font\".");
    return false;
  }
  TTF_SetFontHinting(font.measure, TTF_HINTING_NONE);
  font.path = path;
  font.widths.assign(0x10000, 0);
  return true;
}

void closeFont() {
  if (!font.measure) return;
  font.dropFaces();
  TTF_CloseFont(font.measure);
  font.measure = nullptr;
  TTF_Quit();
}

// The widths stay valid because they are kept for MEASURED_AT and not for the scale.
void textScale(float pixelsAPoint) {
  if (font.scale == pixelsAPoint) return;
  font.dropFaces();
  font.scale = pixelsAPoint;
  ++font.generation;
}

int textGeneration() { return font.generation; }

float characterWidth(char32_t character, const TextStyle& style) {
  // Without a font, or for characters from 0x10000 on, the width is a full square.
  if (!font.measure || character >= font.widths.size()) return static_cast<float>(style.fontSize);
  uint16_t& width = font.widths[character];
  if (width == 0) {
    int advance = 0;
    TTF_GlyphMetrics32(font.measure, character, nullptr, nullptr, nullptr, nullptr, &advance);
    // At least 1, because 0 would mean "not asked yet" and the font would be asked again.
    width = static_cast<uint16_t>(std::max(1, advance));
  }
  // An advance of 140 at size 20 is 10.94, so 11. Whole numbers make textWidth agree with the
  // steps of the pen in drawText.
  return std::round(static_cast<float>(width) * style.fontSize / MEASURED_AT);
}

float textWidth(std::string_view line, const TextStyle& style) {
  float width = 0;
  for (size_t at = 0; at < line.size();) width += characterWidth(utf8::next(line, at), style);
  return width;
}

// Fills the cache ahead of time, so that a later drawText in this style need not render these
// characters.
void prepareGlyphs(std::string_view characters, const TextStyle& style) {
  Face& face = faceOf(style);
  for (size_t at = 0; at < characters.size();) glyphOf(face, utf8::next(characters, at));
}

Ref<const Frame> drawText(const std::vector<std::string_view>& lines, const TextStyle& style, float lineHeight, float width, int align) {
  Face& face = faceOf(style);
  int border = static_cast<int>(std::ceil(style.fontSize * font.scale / 4)) + 1;    // letters may reach beyond their block
  int w = std::lround(width * font.scale), h = std::lround(lineHeight * lines.size() * font.scale);
  auto picture = std::make_shared<Pixels>(w + 2 * border, h + 2 * border);
  // Pixels leaves its memory uninitialised, and stamp mixes with what is there.
  std::fill_n(picture->data.get(), static_cast<size_t>(picture->w) * picture->h, 0);
  auto stampLine = [&](size_t index, const std::vector<uint8_t> Glyph::*cover, uint32_t colour) {
    std::string_view line = lines[index];
    // align 0 is left, 1 the middle, 2 right: it takes none, half or all of the free width.
    float pen = align == 0 ? 0 : (width - textWidth(line, style)) * align / 2;
    // With line height 24, size 20 and scale 1, the first baseline is 12 + 7.6, rounded to 20,
    // below the border.
    int baseline = border + std::lround((lineHeight * (index + 0.5f) + BASELINE * style.fontSize) * font.scale);
    for (size_t at = 0; at < line.size();) {
      char32_t character = utf8::next(line, at);
      const Glyph& glyph = glyphOf(face, character);
      if (glyph.w > 0) stamp(*picture, border + std::lround(pen * font.scale) + glyph.left, baseline + glyph.top, glyph, glyph.*cover, colour);
      pen += characterWidth(character, style);
    }
  };
  for (size_t i = 0; i < lines.size(); ++i) {
    // The rims of a whole line come first, or the rim of a letter would cover the edge of the one
    // before it.
    if (style.rim) stampLine(i, &Glyph::rim, 0xFF000000 | INK);
    stampLine(i, &Glyph::letter, 0xFFFFFFFF);
  }
  auto frame = make<Frame>();
  frame->texture = make<Texture>("", std::move(picture), true);
  frame->size = {static_cast<float>(w), static_cast<float>(h)};
  frame->cut = {0, 0, static_cast<float>(frame->texture->w), static_cast<float>(frame->texture->h)};
  // Shifts the picture back by its border, which `size` leaves out, so the text block itself
  // starts at 0, 0.
  frame->offset = {static_cast<float>(-border), static_cast<float>(-border)};
  return frame;
}
