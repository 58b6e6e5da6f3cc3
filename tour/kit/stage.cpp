/*
 * Runs the client and a sandbox server in one process and joins them. The client's socket gets a
 * RecordedTransport around a pipe to the sandbox, its HTTP requests go to answerHttp(), and a
 * handler that runs every frame steps the sandbox. The transport and UncountedWork reach the stage
 * through `currentStage`, so it has to be set before the client starts and cleared last.
 * runFrameWith() decides what is drawn and measures processor time without the sandbox's share.
 */
#include "tour/kit/stage.h"

#include <algorithm>
#include <cmath>

#include "boot/game_scene.h"
#include "core/global_manager.h"
#include "engine/app/app.h"
#include "engine/app/headless_frames.h"
#include "engine/base/chance.h"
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

// Each new sandbox begins at this time, whatever the real clock says, so a scenario does not
// depend on the day it is run.
constexpr int64_t WORLD_START_UNIX_MS = 1'704'679'200'000;
constexpr int FRAMES_DRAWN_AFTER_TOUCH = 20;  // later, only one frame in FRAMES_PER_DRAWN_FRAME is drawn
constexpr int FRAMES_PER_DRAWN_FRAME = 10;

// Beginnings of log lines that are no faults. All other lines report something missing or broken.
constexpr std::string_view HARMLESS_LINE_STARTS[] = {"sdk call ", "sdk report ", "tip: ", "combat power ", "num ", "len "};

Stage* currentStage = nullptr;

}  // namespace

Stage::UncountedWork::UncountedWork() { ++uncountedWorkCount; }

// Only the outermost object adds its time. If it lives from 0 to 10 ms and an inner one from 3 to
// 5, the frame is relieved of 10 ms, not 12.
Stage::UncountedWork::~UncountedWork() {
  if (--uncountedWorkCount == 0) stage().uncountedMs_ += processorMs() - startMs_;
}

// The client's connection. It notes all messages.
class Stage::RecordedTransport : public Transport {
 public:
  explicit RecordedTransport(std::unique_ptr<Transport> line) : connection_(std::move(line)) { stage().connection_ = this; }
  // If a new transport is made before the old one is destroyed, `connection_` already points to
  // the new one and must stay.
  ~RecordedTransport() override {
    if (stage().connection_ == this) stage().connection_ = nullptr;
  }
  State state() override { return connection_->state(); }
  void close() override { connection_->close(); }
  void send(std::string_view bytes) override {
    recordMessages(out_, bytes, true);
    connection_->send(bytes);
  }
  std::string receive() override {
    // While answers are held back, nothing is taken out of the inner connection; reading goes on
    // there once the flag is cleared.
    if (stage().holdsBackAnswers) return "";
    std::string bytes = connection_->receive();
    recordMessages(in_, bytes, false);
    return bytes;
  }

 private:
  void recordMessages(MessageCutter& cutter, std::string_view bytes, bool sent) {
    if (bytes.empty()) return;
    UncountedWork listening;
    cutter.push(bytes);
    int type = 0;
    for (std::string body; cutter.next(type, body);) {
      // A run of messages of one type in one direction gives a single log line.
      if (last_ != std::pair(type, sent)) journal::logStep((sent ? "  > " : "  < ") + messageName(type));
      last_ = {type, sent};
      stage().sentRequestCount += sent;
      if (stage().exchangedTypes.insert(type).second) journal::recordMessage(type);
      // The handler is called before `lastReceived` changes, so it still finds the previous body
      // there.
      if (stage().onMessage) stage().onMessage(type, body, sent);
      if (!sent) stage().lastReceived[type] = body;
    }
  }
  std::unique_ptr<Transport> connection_;
  MessageCutter out_, in_;
  std::pair<int, bool> last_;
};

Stage& stage() { return *currentStage; }

bool isOnMap() { return globalManager.sceneModule && globalManager.sceneModule->isOnMap(); }

Stage::Stage(const Options& theOptions, const Start& theStart) : options(theOptions), start(theStart) {
  currentStage = this;
  heroName = HERO;  // for scenarios that log in by themselves
  setLogSink([this](std::string_view line) { reportLine("the log", line); });
  if (!app().start({.width = options.width,
                    .height = options.height,
                    .headless = true,
                    .drawing = options.drawsEveryFrame,
                    .userFolder = options.userFolder}))
    std::abort();
  storage().open("");  // in memory, because several scenarios run at the same time and must not change the player's settings
  chance::seed(options.seed);
  recordLayouts();
  resetServer();
  serverSocket().setTransport([this](auto&, int) { return connect(); });
  http::setTestServer([this](std::string_view url) { return answerHttp(url); });
  app().runEveryFrame(*this, [this] {
    stepServer();
    return true;
  });
  gameRestart();
}

// Destroying a transport calls stage(), and the sandbox may complain until it is gone. Therefore
// the log sink outlives the sandbox, and `currentStage` is cleared last.
Stage::~Stage() {
  app().stop();
  serverSocket().setTransport({});
  http::setTestServer({});
  server_.reset();
  setLogSink({});
  currentStage = nullptr;
}

void Stage::resetServer() {
  server_.reset();
  server_ = std::make_unique<sandbox::Sandbox>();
  server_->world.random.seed(static_cast<uint32_t>(options.seed));
  server_->complaints.print = [this](const std::string& line) { reportLine("the sandbox", line); };
  worldStartMs_ = serverMs_ = timeMs();
}

void Stage::resetServer(const Start& theStart) {
  start = theStart;
  isServerUnreachable = false;
  // The handler may refer to objects of the scenario that has ended.
  onMessage = {};
  exchangedTypes.clear();
  costs_ = {};
  resetServer();
}

std::unique_ptr<Transport> Stage::connect() {
  // While `isServerUnreachable` is set, the pipe has no other end, as if the sandbox could not be reached.
  return std::make_unique<RecordedTransport>(isServerUnreachable ? pipeTransport().first : server_->pipe());
}

void Stage::cutConnection() {
  journal::logStep("the connection is lost");
  if (connection_) connection_->close();
}

void Stage::runFrames(int count) {
  for (; count > 0; --count) runFrameWith({});
}

void Stage::runFrameWith(const std::function<void()>& touch) {
  framesSinceTouch_ = touch ? 0 : framesSinceTouch_ + 1;
  if (touch) costs_.lastTouchFrame = costs_.ms.size();
  // Up to 19 frames after a touch are due, then the 20th, 30th, 40th and so on. A forced frame is
  // drawn even with `drawsOnlyPictures`, and `drawsEveryFrame` overrides that option too.
  bool isDue = framesSinceTouch_ < FRAMES_DRAWN_AFTER_TOUCH || framesSinceTouch_ % FRAMES_PER_DRAWN_FRAME == 0;
  bool isForced = std::exchange(mustDrawNextFrame_, false);
  enableDrawing(isForced || options.drawsEveryFrame || (isDue && !options.drawsOnlyPictures));
  // showNotice() uses the tips manager without a check, so the stage takes over the notices only
  // once there is one.
  if (globalManager.tipsManager) useNotice(this);
  uncountedMs_ = 0;
  double before = processorMs();
  if (touch) touch();
  else app().runFrames(1);
  double cost = processorMs() - before - uncountedMs_;
  costs_.ms.push_back(static_cast<float>(cost));
  if (options.drawsEveryFrame && cost > FrameCosts::LIMIT_MS) journal::logStep(formatText("  a frame of %s ms", std::round(cost)));
}

bool Stage::runUntil(const std::function<bool()>& reached, double seconds) {
  constexpr int FRAMES_PER_CHECK = 3;
  // With 2 seconds, `left` falls from 120 to 0 in steps of 3, so the condition is tested up to 41
  // times, the last time after all 120 frames. With 0 seconds it is tested once.
  for (double left = seconds * FRAMES_PER_SECOND; !reached(); left -= FRAMES_PER_CHECK) {
    if (left <= 0) return false;
    runFrames(FRAMES_PER_CHECK);
  }
  return true;
}

void Stage::advanceClocks(int64_t ms) {
  delayNextFrame(ms);
  runFrames(FRAMES_PER_SECOND / 2);
}

void Stage::advanceClientClock(int64_t ms) {
  // Both values move along with the client's clock, so the jump cancels out for the sandbox. With
  // a start of 0, a `serverMs_` of 1000 and a jump of 5000, the next step gets 6000 - 5000, still
  // 1000 after the world's start.
  worldStartMs_ += ms;
  serverMs_ += ms;
  delayNextFrame(ms);
  runFrames(1);
}

int64_t Stage::unixMs() const { return WORLD_START_UNIX_MS + timeMs() - worldStartMs_; }

FrameCosts Stage::takeFrameCosts() { return std::exchange(costs_, {}); }

void Stage::stepServer() {
  UncountedWork serving;
  int64_t previousMs = std::exchange(serverMs_, timeMs());
  server_->step(WORLD_START_UNIX_MS + previousMs - worldStartMs_);
}

std::string Stage::answerHttp(std::string_view url) {
  UncountedWork serving;
  // The search for the slash begins behind "://", so scheme and host are cut off and the path
  // keeps its leading slash. The URL must have a path.
  auto answer = server_->web.answer(url.substr(url.find('/', url.find("://") + 3)));
  return answer.status == 200 ? answer.body : "";
}

bool Stage::isAllowed(std::string_view line) const {
  return std::ranges::any_of(allowedComplaints, [&](auto& words) { return line.find(words) != line.npos; });
}

void Stage::reportLine(const std::string& speaker, std::string_view line) {
  bool isHarmless = std::ranges::any_of(HARMLESS_LINE_STARTS, [&](auto begins) { return line.starts_with(begins); }) || isAllowed(line);
  std::string report = formatText("%s says: %s", speaker, line);
  if (isHarmless) journal::logStep(report);
  else journal::reportFault(report);
}

void Stage::showNotice(std::string_view text, QuickTip::Kind kind) {
  bool isShown = globalManager.tipsManager->quickTip.show(text, kind);
  std::string words = withoutMarkup(std::string(text));
  journal::logStep((isShown ? "  notice: " : "  notice that is not shown: ") + words);
  if (isShown) notices.push_back(words);
}

void Stage::showCombatChange(int64_t before, int64_t gain) { globalManager.tipsManager->showCombatChange(before, gain); }

}  // namespace tour
