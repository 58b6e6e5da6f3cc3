#include "tour/kit/stage.h"

#include <algorithm>
#include <ctime>

#include "boot/game_scene.h"
#include "core/global_manager.h"
#include "engine/app/app.h"
#include "engine/app/by_hand.h"
#include "engine/base/text.h"
#include "engine/services/services.h"
#include "engine/services/socket.h"
#include "sandbox/sandbox.h"
#include "tour/kit/journal.h"
#include "tour/kit/screen.h"
#include "ui/tips/tips_manager.h"

namespace tour {
namespace {

constexpr int64_t FIRST_MOMENT = 1'704'679'200'000;
constexpr int DRAWN_AFTER_TOUCH = 20, DRAWN_OTHERWISE = 10;  // all of so many frames; one in so many

// Every other line of the log tells of something missing or broken.
constexpr std::string_view HARMLESS[] = {"sdk call ", "sdk report ", "tip: ", "combat power "};

Stage* running = nullptr;

double processorMs() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// The client's line, with somebody listening.
class Overheard : public Transport {
 public:
  explicit Overheard(std::unique_ptr<Transport> line) : line_(std::move(line)) {}
  State state() override { return line_->state(); }
  void close() override { line_->close(); }
  void send(std::string_view bytes) override {
    hear(out_, bytes, "  > ");
    line_->send(bytes);
  }
  std::string receive() override {
    std::string bytes = line_->receive();
    hear(in_, bytes, "  < ");
    return bytes;
  }

 private:
  void hear(MessageCutter& cutter, std::string_view bytes, const char* direction) {
    cutter.push(bytes);
    int type = 0;
    for (std::string body; cutter.next(type, body);) {
      if (std::exchange(last_, type) != type) journal::step(direction + messageName(type));
      if (stage().spoken.insert(type).second) journal::spoken(type);
    }
  }
  std::unique_ptr<Transport> line_;
  MessageCutter out_, in_;
  int last_ = 0;
};

}  // namespace

Stage& stage() { return *running; }

Stage::Stage(const Options& theOptions, const Start& theStart) : options(theOptions), start(theStart) {
  running = this;
  logTo([this](std::string_view line) { complain("the log", line); });
  if (!app().start({.width = options.width, .height = options.height, .headless = true, .drawing = false})) std::abort();
  chance::seed(1);
  noteLayouts();
  server_ = std::make_unique<sandbox::Sandbox>();
  server_->complaints.print = [this](const std::string& line) { complain("the sandbox", line); };
  serverSocket().transport([this](auto&, int) { return std::make_unique<Overheard>(server_->pipe()); });
  http::serve([this](std::string_view url) { return page(url); });
  app().schedule(*this, [this] { return stepServer(), true; });
  gameRestart();
}

Stage::~Stage() {
  serverSocket().close();
  serverSocket().transport({});
  app().stop();
  http::serve({});
  server_.reset();
  logTo({});
  running = nullptr;
}

void Stage::frames(int count) {
  for (; count > 0; --count) inOneFrame({});
}

void Stage::inOneFrame(const std::function<void()>& touch) {
  sinceTouch_ = touch ? 0 : sinceTouch_ + 1;
  drawFrames(!options.quick && (sinceTouch_ < DRAWN_AFTER_TOUCH || sinceTouch_ % DRAWN_OTHERWISE == 0));
  if (globalManager.tipsManager) useNotice(this);
  double before = processorMs();
  if (touch) touch();
  else app().frames(1);
  slowestMs_ = std::max(slowestMs_, processorMs() - before - serverCost_);
}

bool Stage::wait(const std::function<bool()>& reached, double seconds) {
  constexpr int BETWEEN_LOOKS = 3;
  for (double left = seconds * RATE; !reached(); left -= BETWEEN_LOOKS) {
    if (left <= 0) return false;
    frames(BETWEEN_LOOKS);
  }
  return true;
}

void Stage::jump(int64_t ms) {
  skipTime(ms);
  frames(RATE / 2);
}

int64_t Stage::unixMs() const { return FIRST_MOMENT + timeMs(); }

double Stage::takeSlowestMs() { return std::exchange(slowestMs_, 0); }

void Stage::stepServer() {
  double before = processorMs();
  server_->step(FIRST_MOMENT + std::exchange(serverMs_, timeMs()));
  serverCost_ = processorMs() - before;
}

std::string Stage::page(std::string_view url) {
  double before = processorMs();
  auto answer = server_->web.get(url.substr(url.find('/', url.find("://") + 3)));
  serverCost_ += processorMs() - before;
  return answer.status == 200 ? answer.body : "";
}

void Stage::complain(const std::string& who, std::string_view line) {
  bool harmless = std::ranges::any_of(HARMLESS, [&](auto begins) { return line.starts_with(begins); }) ||
                  std::ranges::any_of(tolerated, [&](auto& words) { return line.find(words) != line.npos; });
  std::string said = format("%s says: %s", who, line);
  if (harmless) journal::step(said);
  else journal::fault(said);
}

void Stage::tip(std::string_view text) {
  notices.push_back(withoutMarkup(std::string(text)));
  journal::step("  notice: " + notices.back());
  globalManager.tipsManager->tip(text);
}

void Stage::fightChange(int64_t before, int64_t gain) { globalManager.tipsManager->fightChange(before, gain); }

}  // namespace tour
