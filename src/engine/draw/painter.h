#pragma once
// The part of drawing that all painters share. It divides what the nodes draw into pieces and finds where each piece lies in the window.
// GpuPainter then draws the pieces with the graphics card, SoftPainter without one.
#include <array>
#include <vector>

#include "engine/draw/canvas.h"

struct PixelRect {  // whole pixels of the window from the top left
  int left = 0, top = 0, right = 0, bottom = 0;
  bool empty() const { return left >= right || top >= bottom; }
  PixelRect intersection(const PixelRect& other) const;
  friend bool operator==(const PixelRect&, const PixelRect&) = default;
};

// A convex polygon. It has enough corners for a rectangle that is cut three times.
struct Outline {
  std::array<Point, 8> corners;
  int count = 0;
  explicit Outline(const Rect& area);
  void cutLeftOf(Point through, Point towards);  // keeps only what lies to the right of this line (y points down)
};

// A part of a texture, or of a plain area if `texture` is nullptr, to be drawn in the window.
struct Piece {
  const Texture* texture;
  Rect source;       // texture pixels from the top left
  Affine transform;  // maps texture pixels to window pixels; y points down in both
  Outline outline;   // the part of `source` to draw
  bool isUncut;      // the outline is all of `source`
  Colour tint;       // its alpha is the opacity
  bool grey;
  PixelRect reach;  // no pixels outside it are drawn
};

class Painter : public Canvas {
 public:
  void setView(Size points, float scale, PixelRect area);  // shows a scene of this size in `area` of the window; the rest stays black
  virtual void beginFrame();                               // begins a new frame
  int drawCalls() const { return drawCalls_; }

  void drawPicture(const Frame& frame, const Affine& transform, Size size, const Paint& paint) override;
  void drawSliced(const Frame& frame, const Affine& transform, Size size, Rect middle, const Paint& paint) override;
  void drawBar(const Frame& frame, const Affine& transform, Size size, Rect middle, float fraction, const Paint& paint) override;
  void drawSector(const Frame& frame, const Affine& transform, Size size, float fraction, const Paint& paint) override;
  void fill(const Affine& transform, Size size, Colour colour, int opacity) override;
  void clip(const Affine& transform, Size size) override;
  void unclip() override;
  bool isVisible(const Rect& window) const override;

 protected:
  virtual void paint(const Piece& piece) = 0;
  const PixelRect& clipped() const { return clips_.back(); }
  int drawCalls_ = 0;

 private:
  struct Cuts;
  void drawSlice(const Frame& frame, const Rect& slice, const Affine& toWindow, const Paint& paint, const Cuts& cuts);
  void drawSlices(const Frame& frame, const Affine& transform, Size size, Rect middle, const Paint& paint, const Cuts& cuts);
  PixelRect reach(const Affine& toWindow, const Rect& area) const;
  Affine toPixels(const Affine& transform, Size size) const;  // maps the area's own coordinates, from its top left, to window pixels
  Affine pointsToPixels_;
  std::vector<PixelRect> clips_{1};
};
