#include "engine/app/app.h"

#include <chrono>
#include <cstdlib>
#include <ctime>
#include <thread>
#ifdef __GLIBC__
#include <malloc.h>
#endif

#include "engine/app/display.h"
#include "engine/app/frame_clock.h"
#include "engine/app/headless_frames.h"
#include "engine/app/input.h"
#include "engine/app/services_step.h"
#include "engine/app/touches.h"
#include "engine/draw/texture.h"
#include "engine/services/services.h"
#include "engine/services/socket.h"

namespace {
struct FrameFunction {
  LifeLine owner;
  std::function<bool()> step;  // empty when it is finished
};
struct StepFunction {
  LifeLine owner;
  std::function<void()> function;
};
struct AppState {
  AppOptions options;
  std::unique_ptr<AppWindow> display;
  FrameClock clock;
  Ref<Scene> scene;
  Handler<int64_t> tick;
  std::vector<FrameFunction> everyFrame;
  std::vector<StepFunction> afterStep;
  Application::FrameCost cost;
  int64_t previousFrameMs = 0;
  int exitCode = 0;
  bool isStarted = false, isQuitting = false, isInFrame = false;
};
AppState& state() {
  static AppState state;
  return state;
}

// A clock that goes on while the machine sleeps, like the server's. Linux stops its steady clock during sleep.
int64_t microseconds() {
#ifdef __linux__
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  return int64_t{now.tv_sec} * 1'000'000 + now.tv_nsec / 1000;
#else
  return std::chrono::steady_clock::now().time_since_epoch() / std::chrono::microseconds(1);
#endif
}

// Lets the heap keep its memory pages, because in a virtual machine a page that the process uses for the first time costs up to 20 µs.
void keepHeapPages() {
#ifdef __GLIBC__
  mallopt(M_ARENA_MAX, 1);  // one heap for all threads: a background thread's own heap would stay as large as its largest job
  mallopt(M_MMAP_THRESHOLD, 1 << 20);
  mallopt(M_TRIM_THRESHOLD, 16 << 20);
  mallopt(M_TOP_PAD, 1 << 20);
#endif
}

// Runs when the process exits without stop(). If the connection to the display breaks, the system's library calls exit() in the middle of a
// frame, and closing the window would take for ever. So this only saves the settings and ends the process immediately.
void saveAndExit() {
  if (!state().isStarted) return;
  storage().saveNow();
  std::_Exit(1);
}

// Runs the functions that were passed to runAfterStep() during this step of the frame, and those that they pass to it in turn. What is
// above the limit waits for the next step.
void endStep() {
  constexpr size_t MAX_FUNCTIONS_PER_STEP = 10000;
  auto& waiting = state().afterStep;
  size_t done = 0;
  for (; done < waiting.size() && done < MAX_FUNCTIONS_PER_STEP; ++done) {
    StepFunction next = std::move(waiting[done]);
    if (next.owner.isAlive()) next.function();
  }
  waiting.erase(waiting.begin(), waiting.begin() + static_cast<std::ptrdiff_t>(done));
}

void runFrameFunctions() {
  auto& functions = state().everyFrame;
  for (size_t i = 0, count = functions.size(); i < count; ++i) {
    std::function<bool()> step = std::move(functions[i].step);
    bool goesOn = functions[i].owner.isAlive() && step();
    functions[i].step = goesOn ? std::move(step) : nullptr;
  }
  std::erase_if(functions, [](const FrameFunction& one) { return !one.step; });
}

void sleepUntil(int64_t us) {
  int64_t wait = us - microseconds();
  if (wait > 0) std::this_thread::sleep_for(std::chrono::microseconds(wait));
}
}  // namespace

Application& app() {
  static Application application;
  return application;
}

int64_t timeMs() { return state().clock.frameMs(); }

void delayNextFrame(int64_t ms) { state().clock.start(state().clock.nextFrameUs() + ms * 1000); }
void enableDrawing(bool isEnabled) { state().options.drawing = isEnabled; }
void repaintWholeWindow() { state().display->repaintAll(); }

// --- start, frames and stop

bool Application::start(const AppOptions& options) {
  stop();
  keepHeapPages();
  auto& current = state();
  current.options = options;
  startServices(options);
  input::prepare();
  current.display = openAppWindow(options);
  if (!current.display) {
    stopServices();
    return false;
  }
  current.isStarted = true;
  if (!options.headless) std::atexit(saveAndExit);
  bool hasVirtualClock = options.headless && options.virtualClock;
  current.clock.start(hasVirtualClock ? 0 : microseconds());
  current.previousFrameMs = timeMs();
  input::start(*current.display);
  return true;
}

void Application::stop() {
  auto& current = state();
  if (!current.isStarted) return;
  input::stop();
  if (current.scene) current.scene->dispose();
  current.scene = {};
  current.tick = nullptr;
  current.everyFrame.clear();
  current.afterStep.clear();
  deleteReleasedNodes();
  stopServices();
  current.display.reset();
  current = {};
}

int Application::run() {
  auto& current = state();
  while (!current.isQuitting) {
    sleepUntil(current.clock.nextFrameUs());
    bool isOnTime = current.clock.beginFrame(microseconds());
    runFrame(isOnTime && input::isWindowVisible());
  }
  return current.exitCode;
}

void Application::runFrames(int count) {
  auto& current = state();
  if (!current.isStarted || current.isInFrame) return;
  for (; count > 0; --count) {
    if (!current.options.virtualClock) sleepUntil(current.clock.nextFrameUs());
    bool isOnTime = current.clock.beginFrame(current.options.virtualClock ? current.clock.nextFrameUs() : microseconds());
    runFrame(isOnTime && current.options.drawing);
  }
}

bool Application::runUntil(const std::function<bool()>& reached, int maxFrames) {
  for (; !reached(); --maxFrames) {
    if (maxFrames <= 0 || isInFrame()) return false;
    runFrames(1);
  }
  return true;
}

void Application::runFrame(bool isDrawn) {
  auto& current = state();
  Stopwatch watch;
  float seconds = static_cast<float>(timeMs() - current.previousFrameMs) / 1000;
  current.previousFrameMs = timeMs();
  current.isInFrame = true;

  touches().cancelUnreachable();
  input::step();
  endStep();
  serverSocket().step();
  endStep();
  stepServices(current.options.headless && current.options.virtualClock);
  endStep();
  runFrameFunctions();
  stepActions(seconds);
  endStep();
  current.tick(timeMs());
  endStep();
  current.cost = {watch.ms(), 0, 0};

  if (isDrawn) draw();
  deleteReleasedNodes();
  current.isInFrame = false;
}

void Application::draw() {
  auto& current = state();
  Stopwatch watch;
  Canvas& canvas = current.display->beginFrame();
  if (current.scene) current.scene->drawTree(canvas, {}, {}, 255);
  current.display->endFrame();
  current.cost.drawMs = watch.ms();
  current.cost.drawCalls = current.display->drawCalls();
}

bool Application::savePicture(std::string_view path) {
  if (!state().display) return false;
  Texture::loadImmediately(true);
  draw();
  Texture::loadImmediately(false);
  return state().display->savePng(std::string(path));
}

// --- functions that the game calls

void Application::showScene(Scene& scene) {
  auto& current = state();
  if (current.scene == &scene) return;
  Ref<Scene> previous = std::exchange(current.scene, Ref<Scene>(scene));
  if (previous) previous->dispose();
  scene.setOnScene(true);
}

Scene* Application::scene() const { return state().scene.get(); }
void Application::onTick(std::function<void(int64_t)> tick) { state().tick = std::move(tick); }

void Application::runEveryFrame(Owner& owner, std::function<bool()> step) {
  state().everyFrame.push_back({owner.lifeLine(), std::move(step)});
}

void Application::runAfterStep(Owner& owner, std::function<void()> function) {
  state().afterStep.push_back({owner.lifeLine(), std::move(function)});
}

Size Application::windowSize() const { return state().display ? state().display->sizeInPoints() : Size{960, 640}; }
float Application::pixelScale() const { return state().display ? state().display->pixelsPerPoint() : 1; }

void Application::quit(int code) {
  state().isQuitting = true;
  state().exitCode = code;
}

bool Application::isQuitting() const { return state().isQuitting; }
bool Application::isInFrame() const { return state().isInFrame; }
const AppOptions& Application::options() const { return state().options; }
const Application::FrameCost& Application::lastFrameCost() const { return state().cost; }
