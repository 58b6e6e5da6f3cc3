#include "engine/app/display.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#if defined(__linux__) && !defined(__ANDROID__)
#define DRIVERS_STAY_LOADED
#include <sys/wait.h>
#include <unistd.h>
#endif

#include "engine/app/problem.h"
#include "engine/base/log.h"
#include "engine/draw/glyphs.h"
#include "engine/draw/gpu_painter.h"
#include "engine/draw/save_png.h"
#include "engine/draw/soft_painter.h"
#include "engine/services/files.h"
#include "engine/services/services.h"

namespace {

constexpr float SMALLEST_WIDTH = 960, SMALLEST_HEIGHT = 640;

bool saveSurface(const SDL_Surface& picture, const std::string& place) {
  return savePng(place, {static_cast<const uint32_t*>(picture.pixels), picture.w, picture.h, picture.pitch / 4}, Alpha::ignored);
}

// Shows the game in a window of any size, as large as possible and in the middle. The game's size in points is fixed at the start.
class Screen : public AppWindow {
 public:
  Screen(SDL_Window* window, int width, int height) : window_(window), width_(width), height_(height) {
    scale_ = std::min(width / SMALLEST_WIDTH, height / SMALLEST_HEIGHT);
    exact_ = {width / scale_, height / scale_};
    points_ = {std::ceil(exact_.w - 0.01f), std::ceil(exact_.h - 0.01f)};
  }
  ~Screen() override {
    closeFont();
    if (window_) SDL_DestroyWindow(window_);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
  }

  Canvas& begin() override {
    painter().start();
    return painter();
  }
  Size points() const override { return points_; }
  float scale() const override { return scale_; }
  void maximise() { SDL_MaximizeWindow(window_); }
  int drawCalls() const override { return const_cast<Screen*>(this)->painter().drawCalls(); }

  Point toPoints(float windowX, float windowY) const override {
    float units = pixelsAUnit();
    return {(windowX * units - area_.left) / scale_, points_.h - (windowY * units - area_.top) / scale_};
  }
  Rect toWindowUnits(Rect points) const override {
    float units = pixelsAUnit();
    return {(area_.left + points.x * scale_) / units, (area_.top + (points_.h - points.top()) * scale_) / units, points.w * scale_ / units,
            points.h * scale_ / units};
  }

  void resized() override {
    pixelSize(width_, height_);
    scale_ = std::min(width_ / exact_.w, height_ / exact_.h);
    int w = std::lround(exact_.w * scale_), h = std::lround(exact_.h * scale_);
    area_ = {(width_ - w) / 2, (height_ - h) / 2, (width_ - w) / 2 + w, (height_ - h) / 2 + h};
    painter().view(points_, scale_, area_);
    textScale(scale_);
  }

 protected:
  virtual Painter& painter() = 0;
  virtual void pixelSize(int& width, int& height) const = 0;
  SDL_Window* window_;
  int width_, height_;

 private:
  float pixelsAUnit() const {  // pixels per unit of SDL's window coordinates; above 1 on high-resolution screens
    int units = 0;
    if (window_) SDL_GetWindowSize(window_, &units, nullptr);
    return units > 0 ? static_cast<float>(width_) / units : 1;
  }
  Size exact_, points_;
  float scale_;
  PixelRect area_;
};

class GpuScreen : public Screen {
 public:
  GpuScreen(SDL_Window* window, SDL_Renderer* renderer, int width, int height)
      : Screen(window, width, height), renderer_(renderer), painter_(std::make_unique<GpuPainter>(renderer)) {
    resized();
  }
  ~GpuScreen() override {
    painter_.reset();
    SDL_DestroyRenderer(renderer_);
  }
  // The system shows a covered window, or one on a display that is off, at most once a second. Waiting for that would slow the whole game
  // down. So only a window with the focus waits for the display. After two long delays in a row, it stops waiting for one minute.
  void end() override {
    constexpr int64_t TOO_LONG = 100, PAUSE = 60'000;  // ms
    bool waits = SDL_GetWindowFlags(window_) & SDL_WINDOW_INPUT_FOCUS && timeMs() >= waitsAgainAt_;
    if (std::exchange(waits_, waits) != waits) SDL_RenderSetVSync(renderer_, waits);
    painter_->submit();
    Stopwatch watch;
    SDL_RenderPresent(renderer_);
    if (!waits) return;
    bool late = watch.ms() > TOO_LONG;
    // A single delay does not count, because the graphics card may just be busy with a new map.
    if (std::exchange(wasLate_, late) && late) waitsAgainAt_ = timeMs() + PAUSE;
  }
  void deviceLost() override { painter_->forgetAll(); }
  void disturbed() override {}
  bool save(const std::string& place) override {
    painter_->submit();
    SDL_Surface* picture = SDL_CreateRGBSurfaceWithFormat(0, width_, height_, 32, SDL_PIXELFORMAT_XRGB8888);
    bool saved = picture && SDL_RenderReadPixels(renderer_, nullptr, SDL_PIXELFORMAT_XRGB8888, picture->pixels, picture->pitch) == 0 &&
                 saveSurface(*picture, place);
    SDL_FreeSurface(picture);
    return saved;
  }

 protected:
  Painter& painter() override { return *painter_; }
  void pixelSize(int& width, int& height) const override { SDL_GetRendererOutputSize(renderer_, &width, &height); }

 private:
  SDL_Renderer* renderer_;
  std::unique_ptr<GpuPainter> painter_;
  bool waits_ = true;         // whether frames wait for the display, so that no picture is torn
  bool wasLate_ = false;      // whether the previous frame that waited was delayed too long
  int64_t waitsAgainAt_ = 0;  // frames do not wait before this time
};

class SoftScreen : public Screen {  // without a window it draws into memory only
 public:
  SoftScreen(SDL_Window* window, int width, int height) : Screen(window, width, height) { resized(); }
  ~SoftScreen() override { SDL_FreeSurface(own_); }

  Canvas& begin() override {
    picture_ = surfaceToDrawOn();
    painter_.into(static_cast<uint32_t*>(picture_->pixels), picture_->pitch / 4, picture_->w, picture_->h);
    return Screen::begin();
  }
  void end() override {
    const auto& changed = painter_.finish();
    SDL_Surface* shown = windowSurface();
    if (!shown || changed.empty()) return;
    areas_.clear();
    for (const PixelRect& area : changed) areas_.push_back({area.left, area.top, area.right - area.left, area.bottom - area.top});
    if (picture_ == own_)
      for (SDL_Rect area : areas_) SDL_BlitSurface(own_, &area, shown, &area);
    SDL_UpdateWindowSurfaceRects(window_, areas_.data(), static_cast<int>(areas_.size()));
  }
  void deviceLost() override { disturbed(); }
  void disturbed() override { painter_.paintAll(); }
  bool save(const std::string& place) override { return picture_ && saveSurface(*picture_, place); }
  void resized() override {
    Screen::resized();
    SDL_FreeSurface(own_);
    picture_ = own_ = nullptr;
    painter_.copyBytes(sizeof(uint32_t) * std::max(width_ * height_, LEAST_PIXELS) * COPIES);
  }

 protected:
  Painter& painter() override { return painter_; }
  void pixelSize(int& width, int& height) const override {
    if (window_) SDL_GetWindowSize(window_, &width, &height);
  }

 private:
  SDL_Surface* windowSurface() const { return window_ ? SDL_GetWindowSurface(window_) : nullptr; }

  // The window's own surface, if it has the right size and format. That saves the memory for a second surface, and a copy in every frame.
  SDL_Surface* surfaceToDrawOn() {
    SDL_Surface* shown = windowSurface();
    if (shown && shown->format->format == SDL_PIXELFORMAT_XRGB8888 && shown->w == width_ && shown->h == height_) return shown;
    if (!own_) own_ = SDL_CreateRGBSurfaceWithFormat(0, width_, height_, 32, SDL_PIXELFORMAT_XRGB8888);
    return own_;
  }

  // The memory for prepared pictures is this many times that of the window. A small window counts as a medium one, because it shows as many
  // different pictures.
  static constexpr int COPIES = 4, LEAST_PIXELS = 1280 * 720;
  SoftPainter painter_;
  SDL_Surface* picture_ = nullptr;  // the surface with the latest frame
  SDL_Surface* own_ = nullptr;
  std::vector<SDL_Rect> areas_;
};

void setIcon(SDL_Window* window, const std::string& path) {
  auto picture = path.empty() ? nullptr : decodePicture(files::read(path).value_or(""));
  if (!picture) return;
  SDL_Surface* icon = SDL_CreateRGBSurfaceWithFormat(0, picture->w, picture->h, 32, SDL_PIXELFORMAT_ARGB8888);
  if (icon) picture->read(0, 0, picture->w, picture->h, static_cast<uint32_t*>(icon->pixels));
  if (icon) SDL_SetWindowIcon(window, icon);
  SDL_FreeSurface(icon);
}

bool onWayland() { return std::string_view(SDL_GetCurrentVideoDriver()) == "wayland"; }

// The requested size of the window or, if the screen is too small for it, all the room below a title bar.
struct Room {
  explicit Room(const AppOptions& options) : w(options.width), h(options.height) {
    constexpr int TITLE_BAR = 40;
    SDL_Rect free;
    if (SDL_GetDisplayUsableBounds(0, &free) != 0) return;
    tight = w > free.w || h > free.h - TITLE_BAR;
    if (tight) w = free.w, h = free.h - TITLE_BAR;
  }
  int w, h;
  bool tight = false;
};

SDL_Window* openWindow(const AppOptions& options, uint32_t flags) {
  constexpr int LEAST_WIDTH = 480, LEAST_HEIGHT = 320;
  Room room(options);
  if (room.tight && !onWayland()) flags |= SDL_WINDOW_MAXIMIZED;
  SDL_Window* window =
      SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, room.w, room.h, SDL_WINDOW_RESIZABLE | flags);
  if (!window) return nullptr;
  SDL_PumpEvents();  // the desktop may have given the window another size
  SDL_SetWindowMinimumSize(window, LEAST_WIDTH, LEAST_HEIGHT);
  setIcon(window, options.icon);
  return window;
}

// Whether SDL draws with a real graphics card. OpenGL in software is slower than drawing without OpenGL.
bool hasCard(SDL_Renderer* renderer) {
  SDL_RendererInfo info{};
  if (SDL_GetRendererInfo(renderer, &info) != 0 || !(info.flags & SDL_RENDERER_ACCELERATED)) return false;
  if (std::strncmp(info.name, "opengl", 6) != 0) return true;
  constexpr unsigned RENDERER_NAME = 0x1F01;
  auto getString = reinterpret_cast<const char* (*)(unsigned)>(SDL_GL_GetProcAddress("glGetString"));
  const char* name = getString ? getString(RENDERER_NAME) : nullptr;
  std::string_view device = name ? name : "";
  for (std::string_view slow : {"llvmpipe", "softpipe", "SwiftShader"}) {
    if (device.find(slow) != device.npos) return false;
  }
  return true;
}

// Setting: the previous start found a graphics card, so there is no need to test for one. The setting is removed while the driver loads, so
// that the next start tests again if the driver crashes.
constexpr std::string_view HAS_CARD = "hasCard";
void remember(bool card) {
  if (storage().flag(HAS_CARD) == card) return;
  storage().flag(HAS_CARD, card);
  storage().write();
}

// To find out whether OpenGL runs in software, its driver must be loaded. It then stays in memory, and the software driver takes 60 MB. So
// a forked copy of this process does the test. That must happen before SDL connects to the display, because two processes cannot share a
// connection.
bool mayHaveCard(const AppOptions& options) {
  if (const char* driver = SDL_getenv("SDL_RENDER_DRIVER")) return std::string_view(driver) != "software";
#ifdef DRIVERS_STAY_LOADED
  constexpr const char* DEVICES[] = {"/dev/dri", "/dev/nvidiactl", "/dev/dxg"};
  constexpr int PATIENCE = 5;  // seconds
  if (std::ranges::none_of(DEVICES, [](const char* device) { return access(device, F_OK) == 0; })) return false;
  if (storage().flag(HAS_CARD)) return true;
  pid_t copy = fork();
  if (copy == 0) {
    alarm(PATIENCE);
    SDL_Window* window = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0 ? openWindow(options, SDL_WINDOW_HIDDEN) : nullptr;
    SDL_Renderer* renderer = window ? SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED) : nullptr;
    _exit(renderer && hasCard(renderer) ? 0 : 1);
  }
  int status = 0;
  if (copy > 0 && waitpid(copy, &status, 0) == copy) return status == 0;
#endif
  return true;
}

std::unique_ptr<Screen> openOnCard(const AppOptions& options) {
  const char* driver = SDL_getenv("SDL_RENDER_DRIVER");
  remember(false);
  SDL_Window* window = openWindow(options, SDL_WINDOW_ALLOW_HIGHDPI);
  SDL_Renderer* renderer = window ? SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC) : nullptr;
  bool card = renderer && hasCard(renderer);
  remember(card);
  if (card || (renderer && driver)) {
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(renderer, &width, &height);
    return std::make_unique<GpuScreen>(window, renderer, width, height);
  }
  if (renderer) SDL_DestroyRenderer(renderer);
  if (window) SDL_DestroyWindow(window);
  return {};
}

}  // namespace

void showProblem(const std::string& title, const std::string& why) {
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), why.c_str(), nullptr);
}

std::unique_ptr<AppWindow> openAppWindow(const AppOptions& options) {
  SDL_SetHint(SDL_HINT_APP_NAME, options.title.c_str());
  SDL_setenv("SDL_VIDEO_X11_WMCLASS", options.title.c_str(), 0);  // the name of the window for taskbars
  if (options.headless) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "dummy", SDL_HINT_OVERRIDE);
  bool tryCard = !options.headless && mayHaveCard(options);
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
    logLine(std::string("no window can be opened: ") + SDL_GetError());
    return {};
  }
  if (!options.headless && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen") {  // SDL uses this driver when there is no display
    logLine("no window can be opened: there is no display");
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return {};
  }
  // Lets the game draw directly into the window's memory. Wayland does not allow that; there SDL copies the picture with a texture.
  if (!onWayland()) SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  std::unique_ptr<Screen> display;
  if (options.headless) {
    display = std::make_unique<SoftScreen>(nullptr, options.width, options.height);
  } else if (!tryCard || !(display = openOnCard(options))) {
    if (SDL_Window* window = openWindow(options, 0); window && SDL_GetWindowSurface(window)) {
      int width = 0, height = 0;
      SDL_GetWindowSize(window, &width, &height);
      display = std::make_unique<SoftScreen>(window, width, height);
    }
  }
  if (!display) {
    logLine(std::string("no window can be opened: ") + SDL_GetError());
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return {};
  }
  if (!openFont(options.font)) {
    if (!options.headless)
      showProblem(options.title, "缺少中文字体，请安装 fonts-wqy-microhei。\nPlease install the package fonts-wqy-microhei.");
    return {};
  }
  display->begin();  // shows a black window at once, and prepares the memory for the first frame
  display->end();
  if (onWayland() && Room(options).tight) display->maximise();  // Wayland may end a game that maximises its window earlier
  return display;
}
