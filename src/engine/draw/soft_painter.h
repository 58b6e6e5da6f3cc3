#pragma once
// Draws into memory, for machines without a graphics card and for runs without a display.
// It paints only what has changed. The window is divided into cells, and each remembers what was last drawn in it, as one number.
#include "engine/draw/looks.h"
#include "engine/draw/painter.h"

class SoftPainter : public Painter {
 public:
  void copyBytes(size_t most) { looks_.limit(most); }                 // of the store of finished copies
  void into(uint32_t* pixels, int rowLength, int width, int height);  // where the last frame still stands, or all is painted
  void paintAll() { untilWhole_ = 0; }                                // in the next frame
  void start() override;
  const std::vector<PixelRect>& finish();  // paints the frame, black where nothing was drawn; the areas that may have changed

 protected:
  void paint(const Piece& piece) override;

 private:
  bool findChanged();  // false: so much that painting all is cheaper
  uint32_t* row(int y) const { return pixels_ + static_cast<size_t>(y) * rowLength_; }
  void paintPiece(const Piece& piece);
  void paintColour(const Piece& piece);
  void paintUpright(const Piece& piece);
  void paintCopy(const Piece& piece, const Look& look, const PixelRect& band);
  void paintWithoutCopy(const Piece& piece, const Stretch::Part& part, const PixelRect& band);
  void paintTurned(const Piece& piece);
  void clearBeside(const PixelRect& covered);
  void clearRest();

  Looks looks_;
  PixelRect window_;
  uint32_t* pixels_ = nullptr;
  int rowLength_ = 0;

  std::vector<Piece> pieces_;              // of this frame
  std::vector<Ref<const Texture>> drawn_;  // keeps theirs
  std::vector<uint64_t> cells_, before_;   // row by row
  int columns_ = 0;
  int untilWhole_ = 0;  // frames
  std::vector<PixelRect> changed_;

  PixelRect area_;              // that is being painted
  std::vector<int> clearedTo_;  // of each of its rows; empty when all is cleared
};
