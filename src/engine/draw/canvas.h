#pragma once
// What nodes draw with. Coordinates are the node's own, from the lower left corner of its rectangle; `place` takes
// them to the window's points. Colours multiply; opacity runs from 0 to 255.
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
  // The full frame stretched to `size`; trimmed frames keep their empty rim.
  virtual void picture(const Frame& frame, const Affine& place, Size size, const Paint& paint) = 0;
  // The same with fixed corners around `middle`, which is given in picture pixels from the top left.
  virtual void sliced(const Frame& frame, const Affine& place, Size size, Rect middle, const Paint& paint) = 0;
  // Only the part from the left, 0..1, or the sector from the top clockwise, 0..1.
  virtual void bar(const Frame& frame, const Affine& place, Size size, Rect middle, float part, const Paint& paint) = 0;
  virtual void sector(const Frame& frame, const Affine& place, Size size, float part, const Paint& paint) = 0;
  virtual void fill(const Affine& place, Size size, Colour colour, int opacity) = 0;
  virtual void clip(const Affine& place, Size size) = 0;  // until unclip(); they nest
  virtual void unclip() = 0;
  virtual bool seen(const Rect& window) const = 0;  // false: outside the window or the clip
};

// Text becomes a picture when it changes, as sharp as the window's pixels allow.
struct TextStyle {
  int fontSize = 18;
  bool rim = false;  // with a dark rim
  friend bool operator==(const TextStyle&, const TextStyle&) = default;
};
float characterWidth(char32_t character, const TextStyle& style);  // in points, the same in every window
// White letters; the label's tint colours them. `width` is that of the block in which the lines are aligned.
Ref<const Frame> drawText(std::span<const std::string_view> lines, const TextStyle& style, float lineHeight, float width, int align);
void prepareGlyphs(std::string_view characters, const TextStyle& style);  // in advance, on a loading screen

// Lines break between any two Chinese characters and between words, but not before a closing mark or after an opening one.
bool mayBreak(char32_t before, char32_t after);
// The lines of a text, as parts of it; `width` 0 breaks at "\n" only. The old content of `lines` goes.
void breakLines(std::string_view text, const TextStyle& style, float width, std::vector<std::string_view>& lines);
float textWidth(std::string_view line, const TextStyle& style);
