#include "engine/app/app.h"

#include <chrono>
#include <cstdlib>
#include <ctime>
#include <thread>
#ifdef __GLIBC__
#include <malloc.h>
#endif

#include "engine/app/by_hand.h"
#include "engine/app/display.h"
#include "engine/app/frame_clock.h"
#include "engine/app/input.h"
#include "engine/app/services_step.h"
#include "engine/app/touches.h"
#include "engine/draw/texture.h"
#include "engine/services/services.h"
#include "engine/services/socket.h"

namespace {
struct Scheduled {
  LifeLine owner;
  std::function<bool()> each;  // empty when it is finished
};
struct Soon {
  LifeLine owner;
  std::function<void()> once;
};
struct Inside {
  AppOptions options;
  std::unique_ptr<AppWindow> display;
  FrameClock clock;
  Ref<Scene> scene;
  Handler<int64_t> tick;
  std::vector<Scheduled> scheduled;
  std::vector<Soon> soon;
  Application::FrameCost cost;
  int64_t lastMs = 0;  // time of the previous frame
  int exitCode = 0;
  bool started = false, quitting = false, inFrame = false;
};
Inside& inside() {
  static Inside state;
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
void leaveAtOnce() {
  if (!inside().started) return;
  storage().write();
  std::_Exit(1);
}

// Runs the functions that were passed to soon() during this step of the frame, and those that they pass to soon() in turn. If there are
// more than MOST, the rest waits for the next step.
void endStep() {
  constexpr size_t MOST = 10000;
  auto& soon = inside().soon;
  size_t done = 0;
  for (; done < soon.size() && done < MOST; ++done) {
    Soon one = std::move(soon[done]);
    if (one.owner.alive()) one.once();
  }
  soon.erase(soon.begin(), soon.begin() + static_cast<std::ptrdiff_t>(done));
}

void runScheduled() {
  auto& all = inside().scheduled;
  for (size_t i = 0, count = all.size(); i < count; ++i) {
    std::function<bool()> each = std::move(all[i].each);
    if (all[i].owner.alive() && each()) all[i].each = std::move(each);
    else all[i].each = nullptr;
  }
  std::erase_if(all, [](const Scheduled& one) { return !one.each; });
}
}  // namespace

Application& app() {
  static Application application;
  return application;
}

int64_t timeMs() { return inside().clock.ms(); }

void skipTime(int64_t ms) { inside().clock.start(inside().clock.due() + ms * 1000); }
void drawFrames(bool drawn) { inside().options.drawing = drawn; }
void uncoverWindow() { inside().display->disturbed(); }

// --- start, frames and stop

bool Application::start(const AppOptions& options) {
  stop();
  keepHeapPages();
  auto& in = inside();
  in.options = options;
  startServices(options);
  input::prepare();
  in.display = openAppWindow(options);
  if (!in.display) {
    stopServices();
    return false;
  }
  in.started = true;
  if (!options.headless) std::atexit(leaveAtOnce);
  bool virtualTime = options.headless && options.virtualClock;
  in.clock.start(virtualTime ? 0 : microseconds());
  in.lastMs = timeMs();
  input::start(*in.display);
  return true;
}

void Application::stop() {
  auto& in = inside();
  if (!in.started) return;
  input::stop();
  if (in.scene) in.scene->dispose();
  in.scene = {};
  in.tick = nullptr;
  in.scheduled.clear();
  in.soon.clear();
  buryNodes();
  stopServices();
  in.display.reset();
  in = {};
}

int Application::run() {
  auto& in = inside();
  while (!in.quitting) {
    if (int64_t wait = in.clock.due() - microseconds(); wait > 0) std::this_thread::sleep_for(std::chrono::microseconds(wait));
    frame(in.clock.next(microseconds()) && input::windowSeen());
  }
  return in.exitCode;
}

void Application::frames(int count) {
  auto& in = inside();
  if (!in.started || in.inFrame) return;
  for (; count > 0; --count) {
    int64_t now = in.options.virtualClock ? in.clock.due() : microseconds();
    if (int64_t wait = in.clock.due() - now; wait > 0) {
      std::this_thread::sleep_for(std::chrono::microseconds(wait));
      now = microseconds();
    }
    frame(in.clock.next(now) && in.options.drawing);
  }
}

bool Application::until(const std::function<bool()>& reached, int mostFrames) {
  for (; !reached(); --mostFrames) {
    if (mostFrames <= 0 || inFrame()) return false;
    frames(1);
  }
  return true;
}

void Application::frame(bool drawn) {
  auto& in = inside();
  Stopwatch watch;
  float seconds = static_cast<float>(timeMs() - std::exchange(in.lastMs, timeMs())) / 1000;
  in.inFrame = true;

  touches().check();
  input::step();
  endStep();
  serverSocket().step();
  endStep();
  stepServices(in.options.headless && in.options.virtualClock);
  endStep();
  runScheduled();
  stepActions(seconds);
  endStep();
  in.tick(timeMs());
  endStep();
  in.cost = {watch.ms(), 0, 0};

  if (drawn) draw();
  buryNodes();
  in.inFrame = false;
}

void Application::draw() {
  auto& in = inside();
  Stopwatch watch;
  Canvas& canvas = in.display->begin();
  if (in.scene) in.scene->drawTree(canvas, {}, {}, 255);
  in.display->end();
  in.cost.drawMs = watch.ms();
  in.cost.drawCalls = in.display->drawCalls();
}

bool Application::savePicture(std::string_view path) {
  if (!inside().display) return false;
  Texture::waitForLateOnes(true);
  draw();
  Texture::waitForLateOnes(false);
  return inside().display->save(std::string(path));
}

// --- functions that the game calls

void Application::show(Scene& scene) {
  auto& in = inside();
  if (in.scene == &scene) return;
  Ref<Scene> before = std::exchange(in.scene, Ref<Scene>(scene));
  if (before) before->dispose();
  scene.enterScene(true);
}

Scene* Application::scene() const { return inside().scene.get(); }
void Application::onTick(std::function<void(int64_t)> tick) { inside().tick = std::move(tick); }

void Application::schedule(Owner& owner, std::function<bool()> each) { inside().scheduled.push_back({owner.lifeLine(), std::move(each)}); }

void Application::soon(Owner& owner, std::function<void()> once) { inside().soon.push_back({owner.lifeLine(), std::move(once)}); }

Size Application::windowSize() const { return inside().display ? inside().display->points() : Size{960, 640}; }
float Application::pixelScale() const { return inside().display ? inside().display->scale() : 1; }

void Application::quit(int code) {
  inside().quitting = true;
  inside().exitCode = code;
}

bool Application::quitting() const { return inside().quitting; }
bool Application::inFrame() const { return inside().inFrame; }
const AppOptions& Application::options() const { return inside().options; }
const Application::FrameCost& Application::lastFrame() const { return inside().cost; }
