#pragma once
// Where the tour plays its scenarios: the whole client and a sandbox server in one process. Their clock moves only with frames and jumps.
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "core/notice.h"
#include "engine/base/ref.h"
#include "tour/kit/frame_costs.h"
#include "tour/kit/scenario.h"
#include "ui/tips/quick_tip.h"

class Transport;
namespace sandbox {
class Sandbox;
}

namespace tour {

struct Options {
  int width = 960, height = 640;
  bool drawsOnlyPictures = false;  // no other frames
  bool drawsEveryFrame = false;    // as for a player
  bool takesPictures = true;       // otherwise, screenshot() only checks and measures
  enum class Interruptions { none, some, all };
  Interruptions interruptions = Interruptions::none;  // at which screenshots disconnects and log-outs are forced
  int monkeySteps = 0;                                // number of random taps and hostile messages at each screenshot
  uint64_t seed = 1;
  std::string userFolder;  // the client shows the art in update/res/ of this folder
};

class Stage : public Owner, private Notice {
 public:
  static constexpr int FRAMES_PER_SECOND = 60;

  Stage(const Options& options, const Start& start);  // begins at the splash screen
  ~Stage() override;

  void runFrames(int count);
  void runFrameWith(const std::function<void()>& touch);
  bool runUntil(const std::function<bool()>& reached, double seconds);
  void advanceClocks(int64_t ms);
  void advanceClientClock(int64_t ms);  // which then runs ahead of the sandbox's
  int64_t unixMs() const;               // the sandbox's time
  FrameCosts takeFrameCosts();          // of the frames since the previous call

  sandbox::Sandbox& server() { return *server_; }
  void resetServer();                    // replaces the sandbox by an empty one, whose clock begins anew
  void resetServer(const Start& start);  // also prepares for another scenario, which begins with `start`
  void cutConnection();
  void drawNextFrame() { mustDrawNextFrame_ = true; }
  bool isAllowed(std::string_view line) const;

  // While such an object exists, the processor's time does not count as the frame's cost.
  class UncountedWork {
   public:
    UncountedWork();
    ~UncountedWork();

   private:
    double startMs_ = processorMs();
  };
  static inline thread_local int uncountedWorkCount = 0;

  Options options;
  Start start;
  std::string heroName;              // of the latest hero to log in
  std::set<int> exchangedTypes;      // of messages that were sent or received
  std::vector<std::string> notices;  // shown since the last touch
  std::vector<std::string> allowedComplaints;
  bool isServerUnreachable = false;
  bool holdsBackAnswers = false;  // of the sandbox
  int sentRequestCount = 0;
  std::function<void(int type, std::string_view body, bool sent)> onMessage;
  std::map<int, std::string> lastReceived;  // body of the latest message of each type

 private:
  class RecordedTransport;
  std::unique_ptr<Transport> connect();
  void stepServer();
  void reportLine(const std::string& speaker, std::string_view line);
  std::string answerHttp(std::string_view url);
  void showTip(std::string_view text) override { showNotice(text, QuickTip::Word); }
  void showGain(std::string_view text) override { showNotice(text, QuickTip::Gain); }
  void showNotice(std::string_view text, QuickTip::Kind kind);
  void showCombatChange(int64_t before, int64_t gain) override;

  std::unique_ptr<sandbox::Sandbox> server_;
  // The sandbox's time, as a value of timeMs(). It is a frame behind the client's, so that the client's heartbeat arrives before a jump.
  int64_t serverMs_ = 0;
  FrameCosts costs_;
  double uncountedMs_ = 0;  // ms of this frame that the sandbox and the tour itself have taken
  int framesSinceTouch_ = 0;
  bool mustDrawNextFrame_ = false;
  int64_t worldStartMs_ = 0;  // when the sandbox began, as a value of timeMs()
  Transport* connection_ = nullptr;
};

Stage& stage();
bool isOnMap();  // whether the hero stands on a map

}  // namespace tour
