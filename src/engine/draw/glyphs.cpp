#include "engine/draw/glyphs.h"

#include <SDL_ttf.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <unordered_map>
#include <vector>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/draw/blend.h"
#include "engine/draw/canvas.h"
#include "engine/draw/texture.h"

namespace {

constexpr int MEASURED_AT = 256;               // pixels; the widths of all sizes follow from this one
constexpr Colour INK = Colour::hex(0x33261C);  // of the rim
constexpr int MOST_PIXELS = 3800;              // a side; what a text has beyond them is not drawn
constexpr int STEP = 8;                        // pixels that the loops take at once
constexpr float BASELINE = 0.38f;              // of the font size below the middle of a line

// How much a letter covers of each pixel. `left` and `top` count from the pen on the baseline.
struct Cover {
  int left, top, w, h;
  std::vector<uint8_t> part;
  Cover(int fromLeft, int fromTop, int width, int height)
      : left(fromLeft), top(fromTop), w(width), h(height), part(static_cast<size_t>(w) * h) {}
  uint8_t& at(int x, int y) { return part[static_cast<size_t>(y) * w + x]; }
  uint8_t at(int x, int y) const { return part[static_cast<size_t>(y) * w + x]; }
};

struct Stamp {  // the same in colour, ready to be laid over others
  int left = 0, top = 0, w = 0, h = 0;
  std::vector<uint32_t> pixels;
};

struct Glyph {
  Stamp letter, rim;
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
  std::vector<uint16_t> widths;  // at MEASURED_AT, by character; 0 = not asked yet
  std::vector<Face> faces;
  float scale = 1;
  int generation = 0;

  void dropFaces() {
    for (Face& face : faces) TTF_CloseFont(face.font);
    faces.clear();
  }
} font;

Face& faceOf(const TextStyle& style) {
  for (Face& face : font.faces) {
    if (face.style == style) return face;
  }
  Face face{style, nullptr, {}};
  auto dpi = static_cast<unsigned>(std::lround(72 * font.scale));
  if (font.measure) face.font = TTF_OpenFontDPI(font.path.c_str(), std::max(1, style.fontSize), dpi, dpi);
  if (face.font) TTF_SetFontHinting(face.font, TTF_HINTING_NONE);  // looks the same here; costs 6 ms a font and doubles each glyph
  font.faces.push_back(std::move(face));
  return font.faces.back();
}

Cover letterOf(Face& face, char32_t character) {
  SDL_Surface* drawn = character < ' ' || !face.font ? nullptr : TTF_RenderGlyph32_Blended(face.font, character, {255, 255, 255, 255});
  if (!drawn) return {0, 0, 0, 0};
  int leftmost = 0;
  TTF_GlyphMetrics32(face.font, character, &leftmost, nullptr, nullptr, nullptr, nullptr);
  Cover letter(std::min(0, leftmost), -TTF_FontAscent(face.font), drawn->w, drawn->h);
  for (int y = 0; y < drawn->h; ++y) {
    auto* from = reinterpret_cast<const uint32_t*>(static_cast<const uint8_t*>(drawn->pixels) + static_cast<size_t>(y) * drawn->pitch);
    for (int x = 0; x < drawn->w; ++x) letter.at(x, y) = static_cast<uint8_t>(from[x] >> 24);
  }
  SDL_FreeSurface(drawn);
  return letter;
}

// Strokes grow to the right. The font's own bold closes the gaps of Chinese characters.
Cover bold(const Cover& letter, float growth) {
  int more = static_cast<int>(std::ceil(growth));
  Cover grown(letter.left, letter.top, letter.w + more, letter.h);
  for (int right = 0; right <= more; ++right) {
    auto share = static_cast<int>(std::clamp(growth - static_cast<float>(right - 1), 0.f, 1.f) * 256);
    for (int y = 0; y < letter.h; ++y) {
      for (int x = 0; x < letter.w; ++x) {
        uint8_t& to = grown.at(x + right, y);
        to = static_cast<uint8_t>(std::min(255, to + (letter.at(x, y) * share >> 8)));
      }
    }
  }
  return grown;
}

// Grows to all sides; between full and nothing lies one pixel.
Cover rimOf(const Cover& letter, float reach) {
  int border = static_cast<int>(std::ceil(reach));
  Cover rim(letter.left - border, letter.top - border, letter.w + 2 * border, letter.h + 2 * border);
  for (int down = -border; down <= border; ++down) {
    for (int right = -border; right <= border; ++right) {
      float strength = std::clamp(reach + 0.5f - std::hypot(static_cast<float>(right), static_cast<float>(down)), 0.f, 1.f);
      auto share = static_cast<int>(strength * 256);
      for (int y = 0; share > 0 && y < letter.h; ++y) {
        for (int x = 0; x < letter.w; ++x) {
          uint8_t& to = rim.at(x + border + right, y + border + down);
          to = std::max(to, static_cast<uint8_t>(letter.at(x, y) * share >> 8));
        }
      }
    }
  }
  return rim;
}

Stamp inked(const Cover& cover, Colour colour) {
  int left = cover.w, top = cover.h, right = 0, bottom = 0;  // without the empty margins
  for (int y = 0; y < cover.h; ++y) {
    for (int x = 0; x < cover.w; ++x) {
      if (cover.at(x, y) == 0) continue;
      left = std::min(left, x);
      right = std::max(right, x + 1);
      top = std::min(top, y);
      bottom = y + 1;
    }
  }
  if (left >= right) return {};
  int whole = (right - left + STEP - 1) / STEP * STEP;
  Stamp stamp{cover.left + left, cover.top + top, whole, bottom - top, std::vector<uint32_t>(static_cast<size_t>(whole) * (bottom - top))};
  for (int y = top; y < bottom; ++y) {
    for (int x = left; x < right; ++x) {
      colour.a = cover.at(x, y);
      stamp.pixels[static_cast<size_t>(y - top) * whole + x - left] = multiplied(colour);
    }
  }
  return stamp;
}

const Glyph& glyphOf(Face& face, char32_t character) {
  auto [place, isNew] = face.glyphs.try_emplace(character);
  Glyph& glyph = place->second;
  if (!isNew) return glyph;
  Cover letter = letterOf(face, character);
  if (face.style.rim) {
    float pixels = face.style.fontSize * font.scale;
    letter = bold(letter, pixels * 0.03f);
    glyph.rim = inked(rimOf(letter, std::max(1.5f, pixels * 0.09f)), INK);
  }
  glyph.letter = inked(letter, {});
  return glyph;
}

void press(const Stamp& stamp, Pixels& picture, int penX, int baseline) {
  int left = penX + stamp.left, top = baseline + stamp.top;
  Run whole{0, static_cast<int16_t>(stamp.w), false, 0};
  for (int y = std::max(0, -top); y < std::min(stamp.h, picture.h - top); ++y) {
    pixelLoops().row(picture.row(top + y) + left, &stamp.pixels[static_cast<size_t>(y) * stamp.w], &whole, &whole + 1, -left,
                     picture.w - left);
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

void textScale(float pixelsAPoint) {
  if (font.scale == pixelsAPoint) return;
  font.dropFaces();
  font.scale = pixelsAPoint;
  ++font.generation;
}

int textGeneration() { return font.generation; }

float characterWidth(char32_t character, const TextStyle& style) {
  if (character < ' ') return 0;
  if (!font.measure || character >= font.widths.size()) return static_cast<float>(style.fontSize);
  uint16_t& width = font.widths[character];
  if (width == 0) {
    int advance = 0;
    TTF_GlyphMetrics32(font.measure, character, nullptr, nullptr, nullptr, nullptr, &advance);
    width = static_cast<uint16_t>(std::max(1, advance));
  }
  return std::round(static_cast<float>(width) * style.fontSize / MEASURED_AT);
}

float textWidth(std::string_view line, const TextStyle& style) {
  float width = 0;
  for (size_t at = 0; at < line.size();) width += characterWidth(utf8::next(line, at), style);
  return width;
}

void prepareGlyphs(std::string_view characters, const TextStyle& style) {
  Face& face = faceOf(style);
  for (size_t at = 0; at < characters.size();) glyphOf(face, utf8::next(characters, at));
}

Ref<const Frame> drawText(std::span<const std::string_view> lines, const TextStyle& style, float lineHeight, float width, int align) {
  Face& face = faceOf(style);
  int border = static_cast<int>(std::ceil(style.fontSize * font.scale / 4)) + 1;  // letters may reach beyond their block
  int w = std::lround(width * font.scale), h = std::lround(lineHeight * lines.size() * font.scale);
  auto picture = std::make_shared<Pixels>(std::min(w, MOST_PIXELS) + 2 * border, std::min(h, MOST_PIXELS) + 2 * border);
  std::fill_n(picture->data.get(), static_cast<size_t>(picture->w) * picture->h, 0);
  auto pressLine = [&](size_t index, const Stamp Glyph::*part) {
    std::string_view line = lines[index];
    float pen = align == 0 ? 0 : (width - textWidth(line, style)) * align / 2;
    int baseline = border + static_cast<int>(std::lround((lineHeight * (index + 0.5f) + BASELINE * style.fontSize) * font.scale));
    for (size_t at = 0; at < line.size();) {
      char32_t character = utf8::next(line, at);
      press(glyphOf(face, character).*part, *picture, border + static_cast<int>(std::lround(pen * font.scale)), baseline);
      pen += characterWidth(character, style);
    }
  };
  for (size_t i = 0; i < lines.size(); ++i) {
    if (style.rim) pressLine(i, &Glyph::rim);
    pressLine(i, &Glyph::letter);
  }
  auto frame = make<Frame>();
  frame->texture = make<Texture>(std::move(picture), true);
  frame->size = {static_cast<float>(w), static_cast<float>(h)};
  frame->cut = {0, 0, static_cast<float>(frame->texture->w), static_cast<float>(frame->texture->h)};
  frame->offset = {static_cast<float>(-border), static_cast<float>(-border)};
  return frame;
}
