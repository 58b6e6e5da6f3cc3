#pragma once
// What a leg has to report. It is written line by line, so that a crash loses nothing, and read when the leg's process has ended.
#include <filesystem>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "tour/kit/frame_costs.h"
#include "tour/kit/leg.h"

namespace tour {

struct Lost {};  // thrown when the leg cannot go on; the journal knows why

namespace journal {
void begin(const std::filesystem::path& folder);
const std::filesystem::path& folder();
void step(const std::string& what, Line line);  // for the log; a line of a leg is remembered for the next fault
void step(const std::string& what);
std::filesystem::path newPicture(const std::string& name);                        // where a leg's next one belongs
std::filesystem::path station(const std::string& name, const FrameCosts& costs);  // with the layouts in it; its picture
void spoken(int messageType);
void excused(const std::string& name);  // the list of exceptions has let this pass
void fault(const std::string& what);    // the leg goes on
void faultWithPicture(const std::string& what);
[[noreturn]] void lost(const std::string& why);  // with a picture and what is on the screen

// Plays something in a copy of this process. Its faults count; apart from that, the leg goes on as if nothing had happened.
void aside(const std::string& name, const std::function<void()>& play);
}  // namespace journal

std::string lastWords(const std::filesystem::path& log, int status);  // of a process that has ended badly

struct Report {
  struct Station {
    std::string file;
    FrameCosts costs;
  };
  const Leg* leg = nullptr;
  std::vector<Station> stations;
  std::vector<std::string> faults;
  std::set<std::string> layouts, messages, excused;
  double seconds = 0;

  void read(const std::filesystem::path& folder);
};

}  // namespace tour
