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

constexpr float MIN_WIDTH_IN_POINTS = 960, MIN_HEIGHT_IN_POINTS = 640;

bool saveSurface(const SDL_Surface& picture, const std::string& diskPath) {
  return savePng(diskPath, {static_cast<const uint32_t*>(picture.pixels), picture.w, picture.h, picture.pitch / 4}, Alpha::ignored);
}

// Shows the game in a window of any size, as large as possible and in the middle. The game's size in points is fixed at the start.
class Screen : public AppWindow {
 public:
  Screen(SDL_Window* window, int width, int height) : window_(window), width_(width), height_(height) {
    pixelsPerPoint_ = std::min(width / MIN_WIDTH_IN_POINTS, height / MIN_HEIGHT_IN_POINTS);
    exactSize_ = {width / pixelsPerPoint_, height / pixelsPerPoint_};
    sizeInPoints_ = {std::ceil(exactSize_.w - 0.01f), std::ceil(exactSize_.h - 0.01f)};
  }
  ~Screen() override {
    closeFont();
    if (window_) SDL_DestroyWindow(window_);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
  }

  Canvas& beginFrame() override {
    painter().beginFrame();
    return painter();
  }
  Size sizeInPoints() const override { return sizeInPoints_; }
  float pixelsPerPoint() const override { return pixelsPerPoint_; }
  void maximise() { SDL_MaximizeWindow(window_); }
  int drawCalls() const override { return const_cast<Screen*>(this)->painter().drawCalls(); }

  Point toPoints(float windowX, float windowY) const override {
    float pixels = pixelsPerWindowUnit();
    return {(windowX * pixels - area_.left) / pixelsPerPoint_, sizeInPoints_.h - (windowY * pixels - area_.top) / pixelsPerPoint_};
  }
  Rect toWindowUnits(Rect points) const override {
    float pixels = pixelsPerWindowUnit();
    return {(area_.left + points.x * pixelsPerPoint_) / pixels, (area_.top + (sizeInPoints_.h - points.top()) * pixelsPerPoint_) / pixels,
            points.w * pixelsPerPoint_ / pixels, points.h * pixelsPerPoint_ / pixels};
  }

  void onResize() override {
    measureWindow(width_, height_);
    pixelsPerPoint_ = std::min(width_ / exactSize_.w, height_ / exactSize_.h);
    int w = static_cast<int>(std::lround(exactSize_.w * pixelsPerPoint_));
    int h = static_cast<int>(std::lround(exactSize_.h * pixelsPerPoint_));
    area_ = {(width_ - w) / 2, (height_ - h) / 2, (width_ - w) / 2 + w, (height_ - h) / 2 + h};
    painter().setView(sizeInPoints_, pixelsPerPoint_, area_);
    setTextScale(pixelsPerPoint_);
  }

 protected:
  virtual Painter& painter() = 0;
  virtual void measureWindow(int& widthInPixels, int& heightInPixels) const = 0;
  SDL_Window* window_;
  int width_, height_;  // in pixels

 private:
  float pixelsPerWindowUnit() const {  // of SDL's window coordinates; above 1 on high-resolution screens
    int units = 0;
    if (window_) SDL_GetWindowSize(window_, &units, nullptr);
    return units > 0 ? static_cast<float>(width_) / units : 1;
  }
  Size sizeInPoints_, exactSize_;  // exactSize_ is sizeInPoints_ before it is rounded up
  float pixelsPerPoint_;
  PixelRect area_;  // the part of the window that shows the game
};

class GpuScreen : public Screen {
 public:
  GpuScreen(SDL_Window* window, SDL_Renderer* renderer, int width, int height)
      : Screen(window, width, height), renderer_(renderer), painter_(std::make_unique<GpuPainter>(renderer)) {
    onResize();
  }
  ~GpuScreen() override {
    painter_.reset();
    SDL_DestroyRenderer(renderer_);
  }
  // The system shows a covered window, or one on a display that is off, at most once a second. Waiting for that would slow the whole game
  // down. So only a window with the focus waits for the display. After two long delays in a row, it stops waiting for one minute.
  void endFrame() override {
    constexpr int64_t LONG_DELAY_MS = 100, NO_VSYNC_MS = 60'000;
    bool hasFocus = SDL_GetWindowFlags(window_) & SDL_WINDOW_INPUT_FOCUS;
    setVsync(hasFocus && timeMs() >= nextVsyncAtMs_);
    painter_->submit();
    Stopwatch watch;
    SDL_RenderPresent(renderer_);
    if (!hasVsync_) return;
    bool isDelayed = watch.ms() > LONG_DELAY_MS;
    // A single delay does not count, because the graphics card may just be busy with a new map.
    if (isDelayed && wasDelayed_) nextVsyncAtMs_ = timeMs() + NO_VSYNC_MS;
    wasDelayed_ = isDelayed;
  }
  void onDeviceLost() override { painter_->forgetAll(); }
  void repaintAll() override {}
  bool savePng(const std::string& diskPath) override {
    painter_->submit();
    SDL_Surface* picture = SDL_CreateRGBSurfaceWithFormat(0, width_, height_, 32, SDL_PIXELFORMAT_XRGB8888);
    bool isSaved = picture && SDL_RenderReadPixels(renderer_, nullptr, SDL_PIXELFORMAT_XRGB8888, picture->pixels, picture->pitch) == 0 &&
                   saveSurface(*picture, diskPath);
    SDL_FreeSurface(picture);
    return isSaved;
  }

 protected:
  Painter& painter() override { return *painter_; }
  void measureWindow(int& width, int& height) const override { SDL_GetRendererOutputSize(renderer_, &width, &height); }

 private:
  void setVsync(bool value) {
    if (hasVsync_ == value) return;
    hasVsync_ = value;
    SDL_RenderSetVSync(renderer_, value);
  }
  SDL_Renderer* renderer_;
  std::unique_ptr<GpuPainter> painter_;
  bool hasVsync_ = true;     // whether frames wait for the display, so that no picture is torn
  bool wasDelayed_ = false;  // whether the previous frame that waited was delayed too long
  int64_t nextVsyncAtMs_ = 0;
};

class SoftScreen : public Screen {  // without a window it draws into memory only
 public:
  SoftScreen(SDL_Window* window, int width, int height) : Screen(window, width, height) { onResize(); }
  ~SoftScreen() override { SDL_FreeSurface(ownSurface_); }

  Canvas& beginFrame() override {
    frameSurface_ = surfaceToDrawOn();
    painter_.setTarget(static_cast<uint32_t*>(frameSurface_->pixels), frameSurface_->pitch / 4, frameSurface_->w, frameSurface_->h);
    return Screen::beginFrame();
  }
  void endFrame() override {
    const auto& changed = painter_.endFrame();
    SDL_Surface* shown = windowSurface();
    if (!shown || changed.empty()) return;
    changedAreas_.clear();
    for (const PixelRect& area : changed) changedAreas_.push_back({area.left, area.top, area.right - area.left, area.bottom - area.top});
    if (frameSurface_ == ownSurface_)
      for (SDL_Rect area : changedAreas_) SDL_BlitSurface(ownSurface_, &area, shown, &area);
    SDL_UpdateWindowSurfaceRects(window_, changedAreas_.data(), static_cast<int>(changedAreas_.size()));
  }
  void onDeviceLost() override { repaintAll(); }
  void repaintAll() override { painter_.repaintAll(); }
  bool savePng(const std::string& diskPath) override { return frameSurface_ && saveSurface(*frameSurface_, diskPath); }
  void onResize() override {
    Screen::onResize();
    SDL_FreeSurface(ownSurface_);
    frameSurface_ = ownSurface_ = nullptr;
    painter_.limitPreparedPictures(sizeof(uint32_t) * std::max(width_ * height_, MIN_PIXELS) * PREPARED_MEMORY_FACTOR);
  }

 protected:
  Painter& painter() override { return painter_; }
  void measureWindow(int& width, int& height) const override {
    if (window_) SDL_GetWindowSize(window_, &width, &height);
  }

 private:
  SDL_Surface* windowSurface() const { return window_ ? SDL_GetWindowSurface(window_) : nullptr; }

  // The window's own surface, if it has the right size and format. That saves the memory for a second surface, and a copy in every frame.
  SDL_Surface* surfaceToDrawOn() {
    SDL_Surface* shown = windowSurface();
    bool isSuitable = shown && shown->format->format == SDL_PIXELFORMAT_XRGB8888 && shown->w == width_ && shown->h == height_;
    if (isSuitable) return shown;
    if (!ownSurface_) ownSurface_ = SDL_CreateRGBSurfaceWithFormat(0, width_, height_, 32, SDL_PIXELFORMAT_XRGB8888);
    return ownSurface_;
  }

  // The memory for prepared pictures is this many times that of the window. A small window counts as a medium one, because it shows as many
  // different pictures.
  static constexpr int PREPARED_MEMORY_FACTOR = 4, MIN_PIXELS = 1280 * 720;
  SoftPainter painter_;
  SDL_Surface* frameSurface_ = nullptr;  // contains the latest frame: the window's surface or ownSurface_
  SDL_Surface* ownSurface_ = nullptr;
  std::vector<SDL_Rect> changedAreas_;
};

void setIcon(SDL_Window* window, const std::string& path) {
  auto picture = path.empty() ? nullptr : decodePicture(files::read(path).value_or(""));
  if (!picture) return;
  SDL_Surface* icon = SDL_CreateRGBSurfaceWithFormat(0, picture->w, picture->h, 32, SDL_PIXELFORMAT_ARGB8888);
  if (icon) picture->read(0, 0, picture->w, picture->h, static_cast<uint32_t*>(icon->pixels));
  if (icon) SDL_SetWindowIcon(window, icon);
  SDL_FreeSurface(icon);
}

bool isOnWayland() { return std::string_view(SDL_GetCurrentVideoDriver()) == "wayland"; }

// The requested size of the window or, if the screen is too small for it, all the room below a title bar.
struct WindowSize {
  explicit WindowSize(const AppOptions& options) : w(options.width), h(options.height) {
    constexpr int TITLE_BAR_HEIGHT = 40;
    SDL_Rect desktop;
    if (SDL_GetDisplayUsableBounds(0, &desktop) != 0) return;
    isLimited = w > desktop.w || h > desktop.h - TITLE_BAR_HEIGHT;
    if (!isLimited) return;
    w = desktop.w;
    h = desktop.h - TITLE_BAR_HEIGHT;
  }
  int w, h;
  bool isLimited = false;  // the screen is too small
};

SDL_Window* openWindow(const AppOptions& options, uint32_t flags) {
  constexpr int MIN_WIDTH = 480, MIN_HEIGHT = 320;
  WindowSize size(options);
  if (size.isLimited && !isOnWayland()) flags |= SDL_WINDOW_MAXIMIZED;
  SDL_Window* window =
      SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.w, size.h, SDL_WINDOW_RESIZABLE | flags);
  if (!window) return nullptr;
  SDL_PumpEvents();  // the desktop may have given the window another size
  SDL_SetWindowMinimumSize(window, MIN_WIDTH, MIN_HEIGHT);
  setIcon(window, options.icon);
  return window;
}

// False for OpenGL in software, which is slower than drawing without OpenGL.
bool usesGraphicsCard(SDL_Renderer* renderer) {
  SDL_RendererInfo info{};
  if (SDL_GetRendererInfo(renderer, &info) != 0 || !(info.flags & SDL_RENDERER_ACCELERATED)) return false;
  if (std::strncmp(info.name, "opengl", 6) != 0) return true;
  constexpr unsigned RENDERER_NAME = 0x1F01;
  auto getString = reinterpret_cast<const char* (*)(unsigned)>(SDL_GL_GetProcAddress("glGetString"));
  const char* name = getString ? getString(RENDERER_NAME) : nullptr;
  std::string_view device = name ? name : "";
  constexpr std::string_view SOFTWARE_DEVICES[] = {"llvmpipe", "softpipe", "SwiftShader"};
  return std::ranges::none_of(SOFTWARE_DEVICES, [device](std::string_view name) { return device.find(name) != device.npos; });
}

// Setting: the previous start found a graphics card, so there is no need to test for one. The setting is removed while the driver loads, so
// that the next start tests again if the driver crashes.
constexpr std::string_view HAS_CARD_KEY = "hasCard";
void saveHasCard(bool hasCard) {
  if (storage().flag(HAS_CARD_KEY) == hasCard) return;
  storage().flag(HAS_CARD_KEY, hasCard);
  storage().saveNow();
}

// To find out whether OpenGL runs in software, its driver must be loaded. It then stays in memory, and the software driver takes 60 MB. So
// a forked copy of this process does the test. That must happen before SDL connects to the display, because two processes cannot share a
// connection.
bool mayHaveCard(const AppOptions& options) {
  if (const char* driver = SDL_getenv("SDL_RENDER_DRIVER")) return std::string_view(driver) != "software";
#ifdef DRIVERS_STAY_LOADED
  constexpr const char* DEVICES[] = {"/dev/dri", "/dev/nvidiactl", "/dev/dxg"};
  constexpr int TEST_TIMEOUT_SECONDS = 5;
  if (std::ranges::none_of(DEVICES, [](const char* device) { return access(device, F_OK) == 0; })) return false;
  if (storage().flag(HAS_CARD_KEY)) return true;
  pid_t copy = fork();
  if (copy == 0) {
    alarm(TEST_TIMEOUT_SECONDS);
    SDL_Window* window = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0 ? openWindow(options, SDL_WINDOW_HIDDEN) : nullptr;
    SDL_Renderer* renderer = window ? SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED) : nullptr;
    bool hasCard = renderer && usesGraphicsCard(renderer);
    _exit(hasCard ? 0 : 1);
  }
  int status = 0;
  if (copy > 0 && waitpid(copy, &status, 0) == copy) return status == 0;
#endif
  return true;
}

std::unique_ptr<Screen> openGpuScreen(const AppOptions& options) {
  const char* requestedDriver = SDL_getenv("SDL_RENDER_DRIVER");
  saveHasCard(false);
  SDL_Window* window = openWindow(options, SDL_WINDOW_ALLOW_HIGHDPI);
  SDL_Renderer* renderer = window ? SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC) : nullptr;
  bool hasCard = renderer && usesGraphicsCard(renderer);
  saveHasCard(hasCard);
  if (hasCard || (renderer && requestedDriver)) {
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(renderer, &width, &height);
    return std::make_unique<GpuScreen>(window, renderer, width, height);
  }
  if (renderer) SDL_DestroyRenderer(renderer);
  if (window) SDL_DestroyWindow(window);
  return {};
}

std::unique_ptr<Screen> openSoftScreen(const AppOptions& options) {
  SDL_Window* window = openWindow(options, 0);
  if (!window || !SDL_GetWindowSurface(window)) return {};
  int width = 0, height = 0;
  SDL_GetWindowSize(window, &width, &height);
  return std::make_unique<SoftScreen>(window, width, height);
}

std::unique_ptr<Screen> openScreen(const AppOptions& options, bool triesCard) {
  if (options.headless) return std::make_unique<SoftScreen>(nullptr, options.width, options.height);
  auto screen = triesCard ? openGpuScreen(options) : nullptr;
  return screen ? std::move(screen) : openSoftScreen(options);
}

}  // namespace

void showProblem(const std::string& title, const std::string& why) {
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), why.c_str(), nullptr);
}

std::unique_ptr<AppWindow> openAppWindow(const AppOptions& options) {
  SDL_SetHint(SDL_HINT_APP_NAME, options.title.c_str());
  SDL_setenv("SDL_VIDEO_X11_WMCLASS", options.title.c_str(), 0);  // the name of the window for taskbars
  if (options.headless) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "dummy", SDL_HINT_OVERRIDE);
  bool triesCard = !options.headless && mayHaveCard(options);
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
  if (!isOnWayland()) SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  std::unique_ptr<Screen> screen = openScreen(options, triesCard);
  if (!screen) {
    logLine(std::string("no window can be opened: ") + SDL_GetError());
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return {};
  }
  if (!openFont(options.font)) {
    if (!options.headless)
      showProblem(options.title, "缺少中文字体，请安装 fonts-wqy-microhei。\nPlease install the package fonts-wqy-microhei.");
    return {};
  }
  screen->beginFrame();  // shows a black window at once, and prepares the memory for the first frame
  screen->endFrame();
  if (isOnWayland() && WindowSize(options).isLimited) screen->maximise();  // Wayland may end a game that maximises its window earlier
  return screen;
}
