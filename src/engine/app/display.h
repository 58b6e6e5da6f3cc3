#pragma once
// The window and its surface, for the application only. Game code never includes this.
#include <memory>
#include <string>

#include "engine/app/app.h"
#include "engine/draw/canvas.h"

class AppWindow {
 public:
  virtual ~AppWindow() = default;
  virtual Canvas& begin() = 0;      // starts a frame: a cleared canvas in points, with the origin bottom left
  virtual void end() = 0;           // shows the frame
  virtual Size points() const = 0;  // size of the window, fixed at the start; at least 960x640
  virtual float scale() const = 0;  // pixels per point
  virtual Point toPoints(float windowX, float windowY) const = 0;  // converts the coordinates of SDL's mouse and touch events
  virtual Rect toWindowUnits(Rect points) const = 0;  // converts to SDL's coordinates, for placing the candidate window of the input method
  virtual void resized() = 0;
  virtual void deviceLost() = 0;  // the graphics device was lost: all textures are created again
  virtual void disturbed() = 0;   // the system may have overwritten parts of the window, so the next frame is painted whole
  virtual bool save(const std::string& place) = 0;  // saves the picture that end() showed last, as PNG
  virtual int drawCalls() const = 0;                // since begin()
};
// Returns nullptr and logs the reason if no window or no font can be opened.
std::unique_ptr<AppWindow> openAppWindow(const AppOptions& options);
