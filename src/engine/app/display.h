#pragma once
// The window and its surface, for the application only. Game code never includes this.
#include <memory>
#include <string>

#include "engine/app/app.h"
#include "engine/draw/canvas.h"

class AppWindow {
 public:
  virtual ~AppWindow() = default;
  virtual Canvas& begin() = 0;                                     // a cleared picture, points with the origin bottom left
  virtual void end() = 0;                                          // shows it
  virtual Size points() const = 0;                                 // settled at the start, never below 960x640
  virtual float scale() const = 0;                                 // pixels a point
  virtual Point toPoints(float windowX, float windowY) const = 0;  // of SDL's mouse and touch events
  virtual Rect toWindowUnits(Rect points) const = 0;               // for the candidate window of the input method
  virtual void resized() = 0;
  virtual void deviceLost() = 0;                    // all textures are made again
  virtual void disturbed() = 0;                     // the window may no longer show the last picture, whole
  virtual bool save(const std::string& place) = 0;  // the picture that end() showed last, as PNG
  virtual int drawCalls() const = 0;                // since begin()
};
// None, with a line in the log, when there is no window or no font to be had.
std::unique_ptr<AppWindow> openAppWindow(const AppOptions& options);
