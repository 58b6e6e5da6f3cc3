#pragma once
// A picture, and the few drawing functions from which all pictures of the user interface are made.
#include <memory>
#include <vector>

#include "pictures/colour.h"
#include "pictures/shapes.h"

namespace art {

// The stretchable middle of a picture, in pixels from the top left corner. If it is empty, the picture cannot be stretched.
struct Slice {
  int x = 0, y = 0, w = 0, h = 0;
};

class Picture {
 public:
  Picture(int width, int height, Slice middle = {});
  int width() const { return width_; }
  int height() const { return height_; }
  Slice slice() const { return slice_; }
  cairo_t* pen() const { return pen_.get(); }
  cairo_surface_t* surface() const { return surface_.get(); }

 private:
  int width_, height_;
  Slice slice_;
  std::shared_ptr<cairo_surface_t> surface_;
  std::shared_ptr<cairo_t> pen_;
};

void setColour(cairo_t* pen, Colour colour);
void fillPath(cairo_t* pen, const Path& path, Colour colour);
void drawLine(cairo_t* pen, const Path& path, Colour colour, double width);
void fillGradient(cairo_t* pen, const Path& path, const std::vector<Colour>& fromTopToBottom);
void drawHalo(cairo_t* pen, const Path& path, Colour colour, double radius);  // soft light or shadow around a shape
// Draws a raised shape that is lit from above, with a dark rim. With a negative depth, the shape is hollow instead.
void drawRelief(cairo_t* pen, const Path& path, Colour colour, double depth = 2, double rim = 2);

struct Place {
  double x, y, scaleX = 1, scaleY = 1, degrees = 0;
};
void drawAt(cairo_t* pen, Place place, const std::function<void()>& draw);

}  // namespace art
