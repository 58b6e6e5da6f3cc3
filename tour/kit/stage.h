#pragma once
// The whole client and a sandbox in one process, on a clock that only frames and jumps move.
#include <functional>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "core/notice.h"
#include "engine/base/ref.h"
#include "tour/kit/leg.h"

namespace sandbox {
class Sandbox;
}

namespace tour {

struct Options {
  int width = 960, height = 640;
  bool quick = false;  // nothing is drawn but the pictures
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
  int64_t unixMs() const;  // of the sandbox
  double takeSlowestMs();  // processor time of the client's slowest frame since the last call

  sandbox::Sandbox& server() { return *server_; }

  const Options options;
  const Start start;
  std::string hero;                  // who has logged in last
  std::set<int> spoken;              // types of messages
  std::vector<std::string> notices;  // since the last touch
  std::vector<std::string> tolerated;

 private:
  void stepServer();
  std::string page(std::string_view url);
  void complain(const std::string& who, std::string_view line);
  void tip(std::string_view text) override;
  void fightChange(int64_t before, int64_t gain) override;

  std::unique_ptr<sandbox::Sandbox> server_;
  int64_t serverMs_ = 0;  // a frame behind the client, whose heartbeat is then there when the clock has jumped
  double serverCost_ = 0, slowestMs_ = 0;
  int sinceTouch_ = 0;
};

Stage& stage();

}  // namespace tour
