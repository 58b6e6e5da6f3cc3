#pragma once
// Draws into memory, for machines without a graphics card and for runs without a display. It repaints only what has changed: the window is
// divided into cells, and for each cell it keeps a hash of what was last drawn there.
#include "engine/draw/painter.h"
#include "engine/draw/prepared_pictures.h"

class SoftPainter : public Painter {
 public:
  void limitPreparedPictures(size_t maxBytes) { preparedPictures_.limitBytes(maxBytes); }
  void setTarget(uint32_t* pixels, int rowLength, int width, int height);  // sets where to draw; new memory is painted whole
  void repaintAll() { framesUntilFullRepaint_ = 0; }                       // in the next frame
  void beginFrame() override;
  const std::vector<PixelRect>& endFrame();  // paints the frame, black where nothing was drawn; returns the areas that may have changed

 protected:
  void paint(const Piece& piece) override;

 private:
  bool findChangedAreas();  // false if so much has changed that it is cheaper to repaint everything
  uint32_t* row(int y) const { return pixels_ + static_cast<size_t>(y) * rowLength_; }
  void paintPiece(const Piece& piece);
  void paintColour(const Piece& piece);
  void paintUpright(const Piece& piece);
  void paintPrepared(const Piece& piece, const PreparedPicture& prepared, const PixelRect& band);
  void paintScaled(const Piece& piece, const Stretch::Part& part, const PixelRect& band);
  void paintRotated(const Piece& piece);
  void clearUpTo(const PixelRect& covered);
  void clearRest();

  PreparedPictures preparedPictures_;
  PixelRect window_;
  uint32_t* pixels_ = nullptr;
  int rowLength_ = 0;

  std::vector<Piece> pieces_;                              // of this frame
  std::vector<Ref<const Texture>> drawn_;                  // keeps the textures of pieces_ alive
  std::vector<uint64_t> cellHashes_, previousCellHashes_;  // in this frame and in the previous one, row by row
  int columns_ = 0;
  int framesUntilFullRepaint_ = 0;
  std::vector<PixelRect> changedAreas_;

  PixelRect area_;  // the area that is being painted
  // For each row of area_, the column up to which it needs no more clearing. Empty when all rows are done.
  std::vector<int> clearedColumns_;
};
