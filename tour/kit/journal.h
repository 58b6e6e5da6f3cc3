#pragma once
// The journal of a scenario. It is written line by line, so that a crash loses nothing, and is read when the scenario's process has ended.
#include <filesystem>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "tour/kit/frame_costs.h"
#include "tour/kit/scenario.h"

namespace tour {

struct ScenarioAborted {};  // thrown when the scenario cannot go on; the journal already holds the reason

namespace journal {
void begin(const std::filesystem::path& folder);
const std::filesystem::path& folder();
void logStep(const std::string& step, SourceLine line);  // logs the step; a fault after it is reported with this line of the scenario
void logStep(const std::string& step);
std::filesystem::path nextPictureFile(const std::string& name);
// Also records the layouts on the screen. Returns the file for the picture.
std::filesystem::path recordScreenshot(const std::string& name, const FrameCosts& costs);
void recordMessage(int messageType);
void recordExcused(const std::string& name);  // notes that tour/excused.txt lists this name, so a fault was not reported
void reportFault(const std::string& fault);   // the scenario goes on
void reportFaultWithPicture(const std::string& fault);
[[noreturn]] void abortScenario(const std::string& why);  // ends the scenario, with a picture and a list of what is on the screen

// Calls `play` in a copy of this process. Faults are reported, but otherwise the scenario goes on as if nothing had happened.
void playInFork(const std::string& name, const std::function<void()>& play);
}  // namespace journal

std::string describeCrash(const std::filesystem::path& log, int status);  // how a process has crashed or hung, from its log

struct Report {
  struct Screenshot {
    std::string file;
    FrameCosts costs;
  };
  const Scenario* scenario = nullptr;
  std::vector<Screenshot> screenshots;
  std::vector<std::string> faults;
  std::set<std::string> layouts, messages, excused;
  double seconds = 0;

  void read(const std::filesystem::path& folder);
};

}  // namespace tour
