#include "engine/draw/glyphs.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <filesystem>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <vector>

#include "engine/base/background.h"
#include "engine/base/divide.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/draw/blend.h"
#include "engine/draw/canvas.h"
#include "engine/draw/font_file.h"
#include "engine/draw/texture.h"
#include "engine/services/files.h"

namespace {

constexpr int MEASURING_FONT_SIZE = 256;  // font size in pixels at which widths are measured; widths at other sizes are calculated
constexpr char32_t LAST_MEASURED_CHARACTER = 0x1FFFF;  // characters with higher codes are taken to be as wide as the font size
constexpr Colour OUTLINE_COLOUR = Colour::hex(0x33261C);
constexpr int MAX_TEXT_PIXELS = 3800;        // largest width and height of a drawn text in pixels; the rest is cut off
constexpr size_t MAX_GLYPH_BYTES = 2 << 20;  // above this, the least recently used glyphs are dropped
constexpr float BASELINE_OFFSET = 0.38f;     // distance of the baseline below the middle of a line, as a part of the font size

// Characters without a shape of their own: they join their neighbours or change the neighbours' appearance, as in the emoji of a family.
bool isShapeless(char32_t character) {
  constexpr std::pair<char32_t, char32_t> RANGES[] = {{0, 0x1F},        {0x200B, 0x200F}, {0x202A, 0x202E},   {0x2060, 0x206F},
                                                      {0xFE00, 0xFE0F}, {0xFEFF, 0xFEFF}, {0x1F3FB, 0x1F3FF}, {0xE0000, 0xE0FFF}};
  return std::ranges::any_of(RANGES, [=](auto& range) { return range.first <= character && character <= range.second; });
}

struct Glyph {
  GlyphMask letter, rim;
  int64_t usedAt = 0;  // value of Font::uses at the latest use
  size_t bytes() const { return sizeof *this + letter.coverage.size() + rim.coverage.size(); }
};

// The glyphs of one text style, which includes the font size.
struct Face {
  TextStyle style;
  std::unordered_map<char32_t, Glyph> glyphs;
};

// A short line that was drawn recently. Such lines often return: captions in the rows of a list, numbers in a fight.
struct RecentLine {
  static constexpr size_t MAX_BYTES = 15;
  std::string text;
  TextStyle style;
  float lineHeight = 0;
  Ref<const Frame> drawn;
};

struct Font : Owner {
  std::unique_ptr<FontFile> file;
  std::vector<std::unique_ptr<FontFile>> fallbackFonts;  // other installed fonts, for characters that `file` lacks, such as emoji
  std::unordered_set<char32_t> missingCharacters;        // characters that `file` lacks and that are not to be looked for again
  std::u32string charactersToFind;                       // characters that are still to be looked for in other fonts
  bool isSearching = false;
  std::vector<uint16_t> widths;  // at MEASURING_FONT_SIZE, by character; 0 = not measured yet
  std::vector<Face> faces;
  size_t glyphBytes = 0;
  int64_t uses = 0;
  std::array<RecentLine, 128> recent;  // by a hash of text and size, because a fight shows the same number in two sizes
  float scale = 1;
  int generation = 0;

  FontFile& fileWith(char32_t character) {
    if (file->hasGlyph(character)) return *file;
    for (auto& fallback : fallbackFonts)
      if (fallback->hasGlyph(character)) return *fallback;
    if (missingCharacters.insert(character).second) charactersToFind += character;
    findMissingGlyphs();
    return *file;
  }

  // Lets a background thread look for missing characters in other installed fonts. Until they are found, they are drawn as empty boxes.
  void findMissingGlyphs() {
    if (isSearching || charactersToFind.empty()) return;
    isSearching = true;
    auto search = [letters = std::exchange(charactersToFind, {})] { return FontFile::findInstalled(letters); };
    background::run(background::Lane::files, *this, search, [this](std::vector<std::unique_ptr<FontFile>> fonts) {
      isSearching = false;
      findMissingGlyphs();
      if (fonts.empty()) return;
      std::ranges::move(fonts, std::back_inserter(fallbackFonts));
      resetMeasurements();
    });
  }

  void resetMeasurements() {
    dropFaces();
    widths.assign(LAST_MEASURED_CHARACTER + 1, 0);
    ++generation;
  }

  void dropFaces() {
    faces.clear();
    glyphBytes = 0;
    recent = {};
  }

  void dropOldGlyphs() {
    constexpr size_t DROPPED_SHARE = 8;  // drops one in this many glyphs
    std::vector<int64_t> times;
    for (Face& face : faces)
      for (auto& [character, glyph] : face.glyphs) times.push_back(glyph.usedAt);
    auto limit = times.begin() + static_cast<std::ptrdiff_t>(times.size() / DROPPED_SHARE);
    std::ranges::nth_element(times, limit);
    glyphBytes = 0;
    for (Face& face : faces) {
      std::erase_if(face.glyphs, [&](auto& entry) { return entry.second.usedAt <= *limit; });
      for (auto& [character, glyph] : face.glyphs) glyphBytes += glyph.bytes();
    }
    std::erase_if(faces, [](const Face& face) { return face.glyphs.empty(); });
  }
} font;

Face& faceOf(const TextStyle& style) {
  if (font.glyphBytes > MAX_GLYPH_BYTES * font.scale * font.scale) font.dropOldGlyphs();
  if (auto* known = findBy(font.faces, style, &Face::style)) return *known;
  return font.faces.emplace_back(Face{style, {}});
}

// Adds the mask of a letter to a larger mask by calling `join` for each pixel. The letter is shifted, and weakened to `share` / 256. Both
// masks have rows of the same length, so that one loop can handle all rows.
template <class Join>
void addMask(GlyphMask& larger, const GlyphMask& letter, int right, int down, int share, Join join) {
  uint8_t* __restrict to = &larger.at(right, down);
  const uint8_t* __restrict from = letter.coverage.data();
  size_t count = std::min(letter.coverage.size(), larger.coverage.size() - (down * larger.w + right));
  for (size_t i = 0; i < count; ++i) to[i] = static_cast<uint8_t>(join(to[i], static_cast<uint16_t>(from[i] * share) >> 8));
}

GlyphMask widened(const GlyphMask& letter, int more) {
  GlyphMask wide(letter.left, letter.top, letter.w + more, letter.h);
  for (int y = 0; y < letter.h; ++y) std::copy_n(letter.row(y), letter.w, &wide.at(0, y));
  return wide;
}

// Makes the strokes wider to the right. The font's own bold style would close the gaps in Chinese characters.
GlyphMask bold(const GlyphMask& letter, float growth) {
  int more = static_cast<int>(std::ceil(growth));
  GlyphMask wide = widened(letter, more), grown(wide.left, wide.top, wide.w, wide.h);
  for (int right = 0; right <= more; ++right) {
    auto share = static_cast<int>(std::clamp(growth - static_cast<float>(right - 1), 0.f, 1.f) * 256);
    addMask(grown, wide, right, 0, share, [](int existing, int added) { return std::min(255, existing + added); });
  }
  return grown;
}

// The outline of a letter: the letter, grown to all sides, with a soft edge of one pixel.
GlyphMask outlineOf(const GlyphMask& letter, float reach) {
  int border = static_cast<int>(std::ceil(reach));
  GlyphMask wide = widened(letter, 2 * border), rim(letter.left - border, letter.top - border, wide.w, letter.h + 2 * border);
  for (int down = -border; down <= border; ++down) {
    for (int right = -border; right <= border; ++right) {
      float strength = std::min(reach + 0.5f - std::sqrt(static_cast<float>(right * right + down * down)), 1.f);
      auto stronger = [](int existing, int added) { return std::max(existing, added); };
      if (strength > 0) addMask(rim, wide, border + right, border + down, static_cast<int>(strength * 256), stronger);
    }
  }
  return rim;
}

const Glyph& glyphOf(Face& face, char32_t character) {
  auto [entry, isNew] = face.glyphs.try_emplace(character);
  Glyph& glyph = entry->second;
  glyph.usedAt = ++font.uses;
  if (!isNew || isShapeless(character) || !font.file) return glyph;
  float pixels = std::max(1, face.style.fontSize) * font.scale;
  glyph.letter = font.fileWith(character).draw(character, pixels);
  if (face.style.rim && !glyph.letter.coverage.empty()) {
    glyph.letter = bold(glyph.letter, pixels * 0.03f);
    glyph.rim = outlineOf(glyph.letter, std::max(1.5f, pixels * 0.09f));
  }
  font.glyphBytes += glyph.bytes();
  return glyph;
}

using Shades = std::array<uint32_t, 256>;  // the pixel values of a colour for each coverage, 0 to 255

Shades shadesOf(Colour colour) {
  Shades shades;
  for (int cover = 0; cover < 256; ++cover) shades[cover] = premultipliedPixel({colour.r, colour.g, colour.b, static_cast<uint8_t>(cover)});
  return shades;
}

void drawGlyph(const GlyphMask& cover, const Shades& shades, Pixels& picture, int penX, int baseline) {
  constexpr int STEP = 8;                // number of pixels that the pixel loops process in one step
  static std::vector<uint32_t> colours;  // static, so that each call reuses the memory
  colours.assign(divideUp(cover.w, STEP) * STEP, 0);
  int left = penX + cover.left, top = baseline + cover.top;
  Run fullRow{0, static_cast<int16_t>(colours.size()), false, 0};
  for (int y = std::max(0, -top); y < std::min(cover.h, picture.h - top); ++y) {
    std::transform(cover.row(y), cover.row(y) + cover.w, colours.begin(), [&](uint8_t coverage) { return shades[coverage]; });
    pixelLoops().drawRuns(picture.row(top + y) + left, colours.data(), &fullRow, &fullRow + 1, -left, picture.w - left);
  }
}

}  // namespace

bool openFont(const std::string& path) {
  namespace fs = std::filesystem;
  const char* gameFontPath = "res/font.ttc";  // the game's art may include a font
  font.file = FontFile::open(files::diskPath(gameFontPath));
  if (!font.file && files::disableUpdatedFile(gameFontPath)) return openFont(path);
  if (!font.file) font.file = FontFile::open(path);
  // If there is no font at `path`, searches all font folders for a file of that name, because Linux systems differ in their folders.
  std::error_code error;
  for (fs::recursive_directory_iterator at("/usr/share/fonts", error), end; !font.file && !error && at != end; at.increment(error))
    if (at->path().filename() == fs::path(path).filename()) font.file = FontFile::open(at->path());
  if (!font.file) {
    logOnce(path, "The font " + path + " cannot be read. Install the package fonts-wqy-microhei.");
    return false;
  }
  font.resetMeasurements();
  return true;
}

void closeFont() {
  font.dropFaces();
  font.fallbackFonts.clear();
  font.missingCharacters.clear();
  font.isSearching = false;
  font.file.reset();
}

void setTextScale(float pixelsPerPoint) {
  if (font.scale == pixelsPerPoint) return;
  font.scale = pixelsPerPoint;
  font.resetMeasurements();
}

int textGeneration() { return font.generation; }

float characterWidth(char32_t character, const TextStyle& style) {
  if (isShapeless(character)) return 0;
  if (!font.file || character >= font.widths.size()) return static_cast<float>(style.fontSize);
  uint16_t& width = font.widths[character];
  if (width == 0) width = static_cast<uint16_t>(std::max(1, font.fileWith(character).advance(character, MEASURING_FONT_SIZE)));
  return std::round(static_cast<float>(width) * style.fontSize / MEASURING_FONT_SIZE);
}

float textWidth(std::string_view line, const TextStyle& style) {
  float width = 0;
  for (size_t at = 0; at < line.size();) width += characterWidth(utf8::readCharacter(line, at), style);
  return width;
}

void prepareGlyphs(std::string_view characters, const TextStyle& style) {
  Face& face = faceOf(style);
  for (size_t at = 0; at < characters.size();) glyphOf(face, utf8::readCharacter(characters, at));
}

static Ref<const Frame> drawLines(std::span<const std::string_view> lines, const TextStyle& style, float lineHeight, float width,
                                  Align align) {
  Face& face = faceOf(style);
  int border = static_cast<int>(std::ceil(style.fontSize * font.scale / 4)) + 1;  // letters may reach beyond their block
  int w = static_cast<int>(std::lround(width * font.scale));
  int h = static_cast<int>(std::lround(lineHeight * lines.size() * font.scale));
  auto picture = std::make_shared<Pixels>(std::min(w, MAX_TEXT_PIXELS) + 2 * border, std::min(h, MAX_TEXT_PIXELS) + 2 * border);
  std::fill_n(picture->data.get(), static_cast<size_t>(picture->w) * picture->h, 0);
  static const Shades ofRim = shadesOf(OUTLINE_COLOUR), ofLetter = shadesOf({});
  auto drawLine = [&](size_t index, const GlyphMask Glyph::* layer, const Shades& shades) {
    std::string_view line = lines[index];
    float pen = align == Align::Left ? 0 : spaceOnLeft(align, width - textWidth(line, style));
    int baseline = border + static_cast<int>(std::lround((lineHeight * (index + 0.5f) + BASELINE_OFFSET * style.fontSize) * font.scale));
    for (size_t at = 0; at < line.size();) {
      char32_t character = utf8::readCharacter(line, at);
      drawGlyph(glyphOf(face, character).*layer, shades, *picture, border + static_cast<int>(std::lround(pen * font.scale)), baseline);
      pen += characterWidth(character, style);
    }
  };
  for (size_t i = 0; i < lines.size(); ++i) {
    if (style.rim) drawLine(i, &Glyph::rim, ofRim);
    drawLine(i, &Glyph::letter, ofLetter);
  }
  auto frame = make<Frame>();
  frame->texture = make<Texture>(std::move(picture), true);
  frame->size = {static_cast<float>(w), static_cast<float>(h)};
  frame->cut = {0, 0, static_cast<float>(frame->texture->w), static_cast<float>(frame->texture->h)};
  frame->offset = {static_cast<float>(-border), static_cast<float>(-border)};
  return frame;
}

Ref<const Frame> drawText(std::span<const std::string_view> lines, const TextStyle& style, float lineHeight, float width, Align align) {
  if (lines.size() != 1 || lines[0].size() > RecentLine::MAX_BYTES || width != textWidth(lines[0], style))
    return drawLines(lines, style, lineHeight, width, align);
  size_t hash = std::hash<std::string_view>()(lines[0]) + static_cast<size_t>(style.fontSize);
  RecentLine& recent = font.recent[hash % font.recent.size()];
  if (!recent.drawn || recent.text != lines[0] || recent.style != style || recent.lineHeight != lineHeight)
    recent = {std::string(lines[0]), style, lineHeight, drawLines(lines, style, lineHeight, width, align)};
  return recent.drawn;
}
