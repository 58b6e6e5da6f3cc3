#pragma once
// The drawing functions for nodes. Coordinates are the node's own, from the lower left corner of its rectangle; `transform` maps them to
// the window's points. The picture's colours are multiplied by the tint. Opacity is 0 to 255.
#include <span>
#include <string_view>
#include <vector>

#include "engine/draw/textures.h"

struct Paint {
  Colour tint;
  int opacity = 255;
  bool grey = false;
};

class Canvas {
 public:
  virtual ~Canvas() = default;
  // Draws the full frame, stretched to `size`. Trimmed frames keep their empty margin.
  virtual void drawPicture(const Frame& frame, const Affine& transform, Size size, const Paint& paint) = 0;
  // Draws the frame as a nine-slice picture: the corners around `middle` keep their size. `middle` is in picture pixels from the top left.
  virtual void drawSliced(const Frame& frame, const Affine& transform, Size size, Rect middle, const Paint& paint) = 0;
  // Draw only a part of the picture, 0 to 1: drawBar() from the left, drawSector() clockwise from the top.
  virtual void drawBar(const Frame& frame, const Affine& transform, Size size, Rect middle, float fraction, const Paint& paint) = 0;
  virtual void drawSector(const Frame& frame, const Affine& transform, Size size, float fraction, const Paint& paint) = 0;
  virtual void fill(const Affine& transform, Size size, Colour colour, int opacity) = 0;
  virtual void clip(const Affine& transform, Size size) = 0;  // limits drawing to this area until unclip(); can be nested
  virtual void unclip() = 0;
  virtual bool isVisible(const Rect& window) const = 0;  // false if the area is outside the window or the clip area
};

// Text is drawn into a picture whenever it changes, in the full resolution of the window.
struct TextStyle {
  int fontSize = 18;
  bool rim = false;  // with a dark outline
  friend bool operator==(const TextStyle&, const TextStyle&) = default;
};
float characterWidth(char32_t character, const TextStyle& style);  // in points, the same in every window
enum class Align { Left, Centre, Right };
inline float spaceOnLeft(Align align, float freeWidth) {  // `freeWidth` is what the content leaves free
  if (align == Align::Left) return 0;
  return align == Align::Centre ? freeWidth / 2 : freeWidth;
}
// Draws white letters, which the label's tint then colours. The lines are aligned within `width`.
Ref<const Frame> drawText(std::span<const std::string_view> lines, const TextStyle& style, float lineHeight, float width, Align align);
void prepareGlyphs(std::string_view characters, const TextStyle& style);  // draws letters in advance, on a loading screen

// Lines break between any two Chinese characters and between words, but not before a closing mark or after an opening one.
bool canBreakBetween(char32_t before, char32_t after);
// Divides a text into lines, which refer to the text's own memory. With a width of 0, it breaks only at "\n". Replaces the old content of
// `lines`.
void breakLines(std::string_view text, const TextStyle& style, float width, std::vector<std::string_view>& lines);
float textWidth(std::string_view line, const TextStyle& style);
