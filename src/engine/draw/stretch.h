#pragma once
#include <cstdint>

class Texture;

// Scales a part of a texture, and mirrors it if a target size is negative. Enlarged pictures mix neighbouring pixels; reduced ones mix all
// pixels that fall on the same target pixel. The result comes row by row, so that no whole picture has to be in memory.
//
//   for (Stretch rows(texture, part); rows.next();) use(rows.y(), rows.pixels());
//
// Use only one Stretch at a time, because all share the same memory.
class Stretch {
 public:
  struct Part {
    int16_t x, y, w, h;  // the part of the texture
    int16_t toW, toH;
    int16_t top, bottom;  // the rows of the result that are needed
    friend bool operator==(const Part&, const Part&) = default;
  };
  Stretch(const Texture& texture, const Part& part);

  bool next();  // false after the last row
  int y() const { return part_.toH < 0 ? -part_.toH - 1 - row_ : row_; }
  const uint32_t* pixels() const { return pixels_; }
  // Whether the row is known to equal the one before, like most rows in the middle of a panel.
  bool isRepeated() const { return isRepeated_; }

 private:
  class Mix;
  static const Mix& mixOf(int from, int to, const Mix* inUse);
  const uint32_t* source(int first, int count);
  void mixRow();

  const Texture& texture_;
  const Part part_;
  const Mix *columns_ = nullptr, *rows_ = nullptr;  // nullptr if the size does not change
  const uint32_t *sourceRows_ = nullptr, *pixels_ = nullptr;
  int firstSourceRow_ = 0, endSourceRow_ = 0;  // the rows of the part that sourceRows_ contains
  int rowLength_ = 0;
  int first_, end_, row_;  // row numbers of the result before it is mirrored
  bool isRepeated_ = false;
};
