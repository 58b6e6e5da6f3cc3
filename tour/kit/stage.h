#pragma once
// The whole client and a sandbox in one process, on a clock that only frames and jumps move.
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
  bool quick = false;                                     // nothing is drawn but the pictures
  bool everyFrame = false;                                // is drawn, as for a player
  bool pictures = true;                                   // of the stations
  enum class Cuts { none, some, all } cuts = Cuts::none;  // at which stations they are tried: see cuts.h
  int stormSteps = 0;                                     // from every station on
  uint64_t seed = 1;
  std::string user;  // the folder whose art is shown
};

class Stage : public Owner, private Notice {
 public:
  static constexpr int RATE = 60;  // frames a second

  Stage(const Options& options, const Start& start);  // begins with the splash
  ~Stage() override;

  void frames(int count);
  void inOneFrame(const std::function<void()>& touch);  // what a finger does
  bool wait(const std::function<bool()>& reached, double seconds);
  void jump(int64_t ms);
  void jumpAlone(int64_t ms);  // the device's clock runs ahead, the sandbox's does not
  int64_t unixMs() const;      // of the sandbox
  FrameCosts takeCosts();      // of the frames since the last call

  sandbox::Sandbox& server() { return *server_; }
  void newWorld();                    // another sandbox, empty, at its first moment
  void newWorld(const Start& start);  // and for another leg
  void cutLine();
  void drawNext() { drawsNext_ = true; }
  bool tolerates(std::string_view line) const;

  // What happens while one of these lives is left out of the frame's cost.
  class NotTheClient {
   public:
    NotTheClient();
    ~NotTheClient();

   private:
    double began_ = processorMs();
  };
  static inline thread_local int othersAtWork = 0;  // how many live

  Options options;
  Start start;
  std::string hero;                  // who has logged in last
  std::set<int> spoken;              // types of messages
  std::vector<std::string> notices;  // since the last touch
  std::vector<std::string> tolerated;
  bool away = false;    // the sandbox cannot be reached
  bool silent = false;  // its answers are still on their way
  int requests = 0;     // that it has been sent
  std::function<void(int type, std::string_view body, bool sent)> onMessage;
  std::map<int, std::string> lastReceived;  // the body, by type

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
  int64_t serverMs_ = 0;  // a frame behind the client, whose heartbeat is then there when the clock has jumped
  FrameCosts costs_;
  double notTheClients_ = 0;  // milliseconds of this frame that the sandbox and the tour itself have taken
  int sinceTouch_ = 0;
  bool drawsNext_ = false;
  int64_t beganMs_ = 0;  // of the sandbox, on the frame clock
  Transport* line_ = nullptr;
};

Stage& stage();
bool playing();  // a hero stands on a map

}  // namespace tour
