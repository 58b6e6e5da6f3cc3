#pragma once
// The program: its window, its frames, its one tick function.
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "engine/base/geometry.h"
#include "engine/base/ref.h"

class Scene;

struct AppOptions {
  std::string title = "client";
  std::string folder = "client";  // of the player's settings and updates, where his system keeps such things
  std::string icon;               // a picture of the game, such as "res/icon.png"
  int width = 960, height = 640;  // of the window, in pixels
  bool headless = false;          // no display; frames come from frames(n)
  bool virtualClock = true;       // headless only: 1/60 s a frame, as fast as the machine can
  bool drawing = true;            // headless only: false = savePicture() alone draws
  std::string dataFolder = ".";   // holds res/
  std::string userFolder;         // storage, updates; empty = the usual place of the platform
  std::string font = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";
};

class Application {
 public:
  // One a process, but tests may start it again. False: it could not start and has said why.
  bool start(const AppOptions& options);
  void stop();                                                             // disposes of the scene and writes storage
  int run();                                                               // frames until quit(); the exit code
  void frames(int count);                                                  // headless: runs so many frames now; nothing inside a frame
  bool until(const std::function<bool()>& reached, int mostFrames = 600);  // headless: frames until something holds

  void show(Scene& scene);  // the scene before it is disposed of
  Scene* scene() const;
  void onTick(std::function<void(int64_t ms)> tick);        // the one tick function, once a frame, with the clock
  void schedule(Owner& owner, std::function<bool()> each);  // every frame until it returns false
  void soon(Owner& owner, std::function<void()> once);      // at the end of the running step, so before the next drawing
  Size windowSize() const;                                  // points; settled at the start
  float pixelScale() const;                                 // pixels a point
  void quit(int code = 0);
  bool quitting() const;
  bool inFrame() const;

  bool savePicture(std::string_view path);  // draws what the scene shows now, as PNG
  const AppOptions& options() const;

  // Figures of the last frame, for benchmarks and tests.
  struct FrameCost {
    double logicMs = 0, drawMs = 0;
    int drawCalls = 0;
  };
  const FrameCost& lastFrame() const;

 private:
  void frame(bool drawn);
  void draw();
};
Application& app();

int64_t timeMs();  // the same during a frame, never backwards
class Stopwatch {  // for measuring, never for the game
 public:
  Stopwatch();
  double ms() const;

 private:
  int64_t start_;
};

enum class Platform { android, ios, mac, windows, linux_ };
Platform platform();
inline bool onPhone() { return platform() == Platform::android || platform() == Platform::ios; }
