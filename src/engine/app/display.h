#pragma once
// The window and its surface, for the application only. Game code never includes this.
#include <memory>
#include <string>

#include "engine/app/app.h"
#include "engine/draw/canvas.h"

class AppWindow {
 public:
  virtual ~AppWindow() = default;
  virtual Canvas& beginFrame() = 0;       // a cleared canvas in points, with the origin bottom left
  virtual void endFrame() = 0;            // shows the frame
  virtual Size sizeInPoints() const = 0;  // fixed at the start; at least 960x640
  virtual float pixelsPerPoint() const = 0;
  virtual Point toPoints(float windowX, float windowY) const = 0;  // converts the coordinates of SDL's mouse and touch events
  virtual Rect toWindowUnits(Rect points) const = 0;  // converts to SDL's coordinates, for placing the candidate window of the input method
  virtual void onResize() = 0;
  virtual void onDeviceLost() = 0;  // the graphics device was lost: all textures are created again
  virtual void repaintAll() = 0;    // call it when the system may have overwritten parts of the window: the next frame is painted whole
  virtual bool savePng(const std::string& diskPath) = 0;  // saves the picture that endFrame() showed last
  virtual int drawCalls() const = 0;                      // since beginFrame()
};
// Returns nullptr and logs the reason if no window or no font can be opened.
std::unique_ptr<AppWindow> openAppWindow(const AppOptions& options);
