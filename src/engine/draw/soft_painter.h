#pragma once
// Draws into memory, for machines without a graphics card and for runs without a display.
#include "engine/draw/looks.h"
#include "engine/draw/painter.h"

class SoftPainter : public Painter {
 public:
  void copyBytes(size_t most) { looks_.limit(most); }  // of the store of finished copies
  void nextFrame() { looks_.nextFrame(); }
  void into(uint32_t* pixels, int rowLength) {
    pixels_ = pixels;
    rowLength_ = rowLength;
  }

  // Between these two, all that is not painted turns black. What the first, opaque pictures cover is not cleared in vain.
  void beginClearing(int width, int height);
  void endClearing();

 protected:
  void paint(const Piece& piece) override;

 private:
  uint32_t* row(int y) const { return pixels_ + static_cast<size_t>(y) * rowLength_; }
  void paintColour(const Piece& piece);
  void paintUpright(const Piece& piece);
  void paintCopy(const Piece& piece, const Look& look, const PixelRect& band);
  void paintWithoutCopy(const Piece& piece, const Stretch::Part& part, const PixelRect& band);
  void paintTurned(const Piece& piece);
  void clearBeside(const PixelRect& covered);
  Looks looks_;
  std::vector<int> clearedTo_;  // of each row; empty when all is cleared
  int width_ = 0;
  uint32_t* pixels_ = nullptr;
  int rowLength_ = 0;
};
