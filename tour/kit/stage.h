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
#include "tour/kit/leg.h"
#include "ui/tips/quick_tip.h"

class Transport;
namespace sandbox {
class Sandbox;
}

namespace tour {

struct Options {
  int width = 960, height = 640;
  bool quick = false;                                     // draws only the frames that are saved as pictures
  bool everyFrame = false;                                // draws every frame, as for a player
  bool pictures = true;                                   // takes a picture at each checkpoint of a scenario
  enum class Cuts { none, some, all } cuts = Cuts::none;  // at which checkpoints disconnects and log-outs are forced
  int stormSteps = 0;                                     // number of random taps and hostile messages at each checkpoint
  uint64_t seed = 1;
  std::string user;  // the client shows the art in update/res/ of this folder
};

class Stage : public Owner, private Notice {
 public:
  static constexpr int RATE = 60;  // frames a second

  Stage(const Options& options, const Start& start);  // begins at the splash screen
  ~Stage() override;

  void frames(int count);
  void inOneFrame(const std::function<void()>& touch);  // plays a frame with a touch in it
  bool wait(const std::function<bool()>& reached, double seconds);
  void jump(int64_t ms);
  void jumpAlone(int64_t ms);  // only the client's clock, which then runs ahead of the sandbox's
  int64_t unixMs() const;      // the sandbox's time
  FrameCosts takeCosts();      // of the frames since the previous call

  sandbox::Sandbox& server() { return *server_; }
  void newWorld();                    // replaces the sandbox by an empty one, whose clock begins anew
  void newWorld(const Start& start);  // also prepares for another scenario, which begins with `start`
  void cutLine();
  void drawNext() { drawsNext_ = true; }
  bool tolerates(std::string_view line) const;

  // While such an object exists, the processor's time does not count as the frame's cost.
  class NotTheClient {
   public:
    NotTheClient();
    ~NotTheClient();

   private:
    double began_ = processorMs();
  };
  static inline thread_local int othersAtWork = 0;  // number of such objects

  Options options;
  Start start;
  std::string hero;                  // name of the latest hero to log in
  std::set<int> spoken;              // types of the messages sent and received
  std::vector<std::string> notices;  // shown since the last touch
  std::vector<std::string> tolerated;
  bool away = false;    // the sandbox cannot be reached
  bool silent = false;  // the sandbox's answers are held back
  int requests = 0;     // number of requests sent to the sandbox
  std::function<void(int type, std::string_view body, bool sent)> onMessage;
  std::map<int, std::string> lastReceived;  // body of the latest message of each type

 private:
  class Overheard;
  std::unique_ptr<Transport> connect();
  void stepServer();
  void complain(const std::string& who, std::string_view line);
  std::string page(std::string_view url);
  void tip(std::string_view text) override { show(text, QuickTip::Word); }
  void gain(std::string_view text) override { show(text, QuickTip::Gain); }
  void show(std::string_view text, QuickTip::Kind kind);
  void fightChange(int64_t before, int64_t gain) override;

  std::unique_ptr<sandbox::Sandbox> server_;
  // The sandbox's time, as a value of timeMs(). It is a frame behind the client's, so that the client's heartbeat arrives before a jump.
  int64_t serverMs_ = 0;
  FrameCosts costs_;
  double notTheClients_ = 0;  // ms of this frame that the sandbox and the tour itself have taken
  int sinceTouch_ = 0;
  bool drawsNext_ = false;
  int64_t beganMs_ = 0;  // when the sandbox began, as a value of timeMs()
  Transport* line_ = nullptr;
};

Stage& stage();
bool playing();  // whether a hero stands on a map

}  // namespace tour
