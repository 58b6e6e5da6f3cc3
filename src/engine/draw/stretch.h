#pragma once
#include <cstdint>

class Texture;

// A part of a texture in another size, mirrored where a size is negative: mixed from neighbours when it grows, from all pixels
// that fall together when it shrinks. It comes row by row, so that no picture has to be in memory whole.
//
//   for (Stretch rows(texture, part); rows.next();) use(rows.y(), rows.pixels());
//
// One at a time: they share their memory.
class Stretch {
 public:
  struct Part {
    int16_t x, y, w, h;  // of the texture
    int16_t toW, toH;
    int16_t top, bottom;  // the rows of the result that are wanted
    friend bool operator==(const Part&, const Part&) = default;
  };
  Stretch(const Texture& texture, const Part& part);

  bool next();  // false: that was all
  int y() const { return part_.toH < 0 ? -part_.toH - 1 - done_ : done_; }
  const uint32_t* pixels() const { return pixels_; }
  bool repeated() const { return repeated_; }  // known to be the same as the row before, as most are in the middle of a board

 private:
  class Mix;
  static const Mix& mixOf(int from, int to, const Mix* inUse);
  const uint32_t* source(int first, int count);
  void mixRow();

  const Texture& texture_;
  const Part part_;
  const Mix *columns_ = nullptr, *rows_ = nullptr;  // none: the size stays
  const uint32_t *held_ = nullptr, *pixels_ = nullptr;
  int heldFirst_ = 0, heldEnd_ = 0, rowLength_ = 0;  // the rows of the part that have been read
  int first_, end_, done_;                           // rows of the result, as if it were not mirrored
  bool repeated_ = false;
};
