#include "tour/kit/stage.h"

#include <algorithm>
#include <cmath>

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
#include "tour/tour.h"
#include "ui/tips/tips_manager.h"
#include "world/scene/scene_module.h"

namespace tour {
namespace {

constexpr int64_t FIRST_MOMENT = 1'704'679'200'000;
constexpr int DRAWN_AFTER_TOUCH = 20, DRAWN_OTHERWISE = 10;  // draws each of the first 20 frames after a touch, then one in 10

// Beginnings of log lines that are no faults. All other lines report something missing or broken.
constexpr std::string_view HARMLESS[] = {"sdk call ", "sdk report ", "tip: ", "combat power "};

Stage* running = nullptr;

}  // namespace

Stage::NotTheClient::NotTheClient() { ++othersAtWork; }

Stage::NotTheClient::~NotTheClient() {
  if (--othersAtWork == 0) stage().notTheClients_ += processorMs() - began_;
}

// The client's connection. It notes all messages.
class Stage::Overheard : public Transport {
 public:
  explicit Overheard(std::unique_ptr<Transport> line) : line_(std::move(line)) { stage().line_ = this; }
  ~Overheard() override {
    if (stage().line_ == this) stage().line_ = nullptr;
  }
  State state() override { return line_->state(); }
  void close() override { line_->close(); }
  void send(std::string_view bytes) override {
    hear(out_, bytes, true);
    line_->send(bytes);
  }
  std::string receive() override {
    if (stage().silent) return "";
    std::string bytes = line_->receive();
    hear(in_, bytes, false);
    return bytes;
  }

 private:
  void hear(MessageCutter& cutter, std::string_view bytes, bool sent) {
    if (bytes.empty()) return;
    NotTheClient listening;
    cutter.push(bytes);
    int type = 0;
    for (std::string body; cutter.next(type, body);) {
      if (last_ != std::pair(type, sent)) journal::step((sent ? "  > " : "  < ") + messageName(type));
      last_ = {type, sent};
      stage().requests += sent;
      if (stage().spoken.insert(type).second) journal::spoken(type);
      if (stage().onMessage) stage().onMessage(type, body, sent);
      if (!sent) stage().lastReceived[type] = body;
    }
  }
  std::unique_ptr<Transport> line_;
  MessageCutter out_, in_;
  std::pair<int, bool> last_;
};

Stage& stage() { return *running; }

bool playing() { return globalManager.sceneModule && globalManager.sceneModule->playing(); }

Stage::Stage(const Options& theOptions, const Start& theStart) : options(theOptions), start(theStart) {
  running = this;
  hero = HERO;  // for scenarios that log in by themselves
  logTo([this](std::string_view line) { complain("the log", line); });
  if (!app().start(
          {.width = options.width, .height = options.height, .headless = true, .drawing = options.everyFrame, .userFolder = options.user}))
    std::abort();
  storage().open("");  // in memory, because several scenarios run at the same time and must not change the player's settings
  chance::seed(options.seed);
  noteLayouts();
  newWorld();
  serverSocket().transport([this](auto&, int) { return connect(); });
  http::serve([this](std::string_view url) { return page(url); });
  app().schedule(*this, [this] { return stepServer(), true; });
  gameRestart();
}

Stage::~Stage() {
  app().stop();
  serverSocket().transport({});
  http::serve({});
  server_.reset();
  logTo({});
  running = nullptr;
}

void Stage::newWorld() {
  server_.reset();
  server_ = std::make_unique<sandbox::Sandbox>();
  server_->complaints.print = [this](const std::string& line) { complain("the sandbox", line); };
  beganMs_ = serverMs_ = timeMs();
}

void Stage::newWorld(const Start& ofAnotherLeg) {
  start = ofAnotherLeg;
  away = false;
  onMessage = {};
  spoken.clear();
  costs_ = {};
  newWorld();
}

std::unique_ptr<Transport> Stage::connect() {
  // While `away` is set, the pipe has no other end, as if the sandbox could not be reached.
  return std::make_unique<Overheard>(away ? pipeTransport().first : server_->pipe());
}

void Stage::cutLine() {
  journal::step("the connection is lost");
  if (line_) line_->close();
}

void Stage::frames(int count) {
  for (; count > 0; --count) inOneFrame({});
}

void Stage::inOneFrame(const std::function<void()>& touch) {
  sinceTouch_ = touch ? 0 : sinceTouch_ + 1;
  if (touch) costs_.lastTouch = costs_.ms.size();
  bool due = sinceTouch_ < DRAWN_AFTER_TOUCH || sinceTouch_ % DRAWN_OTHERWISE == 0;
  drawFrames(std::exchange(drawsNext_, false) || options.everyFrame || (due && !options.quick));
  if (globalManager.tipsManager) useNotice(this);
  notTheClients_ = 0;
  double before = processorMs();
  if (touch) touch();
  else app().frames(1);
  double cost = processorMs() - before - notTheClients_;
  costs_.ms.push_back(static_cast<float>(cost));
  if (options.everyFrame && cost > FrameCosts::LIMIT_MS) journal::step(filled("  a frame of %s ms", std::round(cost)));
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

void Stage::jumpAlone(int64_t ms) {
  beganMs_ += ms;
  serverMs_ += ms;
  skipTime(ms);
  frames(1);
}

int64_t Stage::unixMs() const { return FIRST_MOMENT + timeMs() - beganMs_; }

FrameCosts Stage::takeCosts() { return std::exchange(costs_, {}); }

void Stage::stepServer() {
  NotTheClient serving;
  server_->step(FIRST_MOMENT + std::exchange(serverMs_, timeMs()) - beganMs_);
}

std::string Stage::page(std::string_view url) {
  NotTheClient serving;
  auto answer = server_->web.get(url.substr(url.find('/', url.find("://") + 3)));
  return answer.status == 200 ? answer.body : "";
}

bool Stage::tolerates(std::string_view line) const {
  return std::ranges::any_of(tolerated, [&](auto& words) { return line.find(words) != line.npos; });
}

void Stage::complain(const std::string& who, std::string_view line) {
  bool harmless = std::ranges::any_of(HARMLESS, [&](auto begins) { return line.starts_with(begins); }) || tolerates(line);
  std::string said = filled("%s says: %s", who, line);
  if (harmless) journal::step(said);
  else journal::fault(said);
}

void Stage::show(std::string_view text, QuickTip::Kind kind) {
  bool shown = globalManager.tipsManager->quickTip.show(text, kind);
  std::string words = withoutMarkup(std::string(text));
  journal::step((shown ? "  notice: " : "  notice that is not shown: ") + words);
  if (shown) notices.push_back(words);
}

void Stage::fightChange(int64_t before, int64_t gain) { globalManager.tipsManager->fightChange(before, gain); }

}  // namespace tour
