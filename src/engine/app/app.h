#pragma once
// The application: its window, its frames and its tick function. A frame has six steps:
// (1) input, (2) messages from the server, (3) finished loads and replies, (4) scheduled functions and actions, (5) the game's tick,
// (6) drawing.
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "engine/base/geometry.h"
#include "engine/base/ref.h"

class Scene;

struct AppOptions {
  std::string title = "client";
  std::string folder = "client";  // name of the folder for settings and updates, inside the system's folder for user data
  std::string icon;               // picture file for the icon of the window, such as "res/icon.png"
  int width = 960, height = 640;  // size of the window, in pixels
  bool headless = false;          // no display; frames run only when runFrames(n) is called
  bool virtualClock = true;       // headless only: each frame advances the clock by 1/60 s, however fast the machine runs it
  bool drawing = true;            // headless only: false = only savePicture() draws
  std::string dataFolder = ".";   // folder that contains res/
  std::string userFolder;         // for settings and updates; empty = the platform's usual place, or nothing is saved if headless
  std::string font = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";
};

class Application {
 public:
  // There is one application in a process, but tests may start it again. Returns false if it cannot start; the log tells why.
  bool start(const AppOptions& options);
  void stop();                // disposes of the scene and writes storage
  int run();                  // runs frames until quit(); returns the exit code
  void runFrames(int count);  // headless: runs `count` frames now; does nothing inside a frame
  bool runUntil(const std::function<bool()>& reached, int maxFrames = 600);  // headless: runs frames until reached(); false after maxFrames

  void showScene(Scene& scene);  // disposes of the scene shown before
  Scene* scene() const;
  void onTick(std::function<void(int64_t nowMs)> tick);          // sets the only tick function, called once a frame
  void runEveryFrame(Owner& owner, std::function<bool()> step);  // until `step` returns false
  // Calls the function once, when the current step of the frame is over, and before the next drawing.
  void runAfterStep(Owner& owner, std::function<void()> function);
  Size windowSize() const;   // in points; fixed at the start
  float pixelScale() const;  // pixels per point
  void quit(int code = 0);
  bool isQuitting() const;
  bool isInFrame() const;

  bool savePicture(std::string_view path);  // draws the scene as it is now and saves it as PNG
  const AppOptions& options() const;

  // For benchmarks and tests.
  struct FrameCost {
    double logicMs = 0, drawMs = 0;
    int drawCalls = 0;
  };
  const FrameCost& lastFrameCost() const;

 private:
  void runFrame(bool isDrawn);
  void draw();
};
Application& app();

int64_t timeMs();  // the clock; constant during a frame, never goes backwards
class Stopwatch {  // for measurements only; the game itself uses timeMs()
 public:
  Stopwatch();
  double ms() const;

 private:
  int64_t start_;
};

enum class Platform { android, ios, mac, windows, linux_ };
Platform platform();
inline bool isPhone() { return platform() == Platform::android || platform() == Platform::ios; }
