/*
 * Appends what happens in a scenario to a text file, one entry per line, and reads the entries
 * back into a Report. An entry is a kind, a space and a text. begin() has to come first, because
 * the paths are built from the folder it stores. Steps go to stdout instead, and describeCrash()
 * later picks them out of the log to which stdout was redirected. The functions share
 * journalState, which a fork inherits as a copy: its entries in the file remain, but its changes
 * to the state never reach the parent.
 */
#include "tour/kit/journal.h"

#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdio>
#include <deque>
#include <fstream>

#include "engine/app/app.h"
#include "engine/base/background.h"
#include "engine/base/text.h"
#include "protocol/message_type.h"
#include "tour/kit/screen.h"
#include "tour/kit/stage.h"

namespace tour {
namespace {

constexpr const char* JOURNAL_FILE_NAME = "journal.txt";
constexpr char LINE_BREAK = '\v';  // stands for a line break within an entry

struct {
  std::filesystem::path folder;
  std::string stepLocation;  // current line of the scenario
  std::string forkName;      // what this process plays if playInFork() has made it
  std::set<std::string> faults;
  int pictureCount = 0;
} journalState;

// Opens and closes the file for each entry, so nothing stays in a buffer of this process. Line
// breaks at the end are dropped and inner ones replaced, because Report::read() takes one line as
// one entry.
void write(const std::string& kind, std::string text) {
  while (text.ends_with('\n')) text.pop_back();
  std::ranges::replace(text, '\n', LINE_BREAK);
  std::ofstream(journalState.folder / JOURNAL_FILE_NAME, std::ios::app) << kind << ' ' << text << '\n';
}

// Gives the third picture named bag the file name 03-bag.png. The number also rises when no
// picture is taken, so the names do not depend on that option.
std::string nextFile(const std::string& name) {
  ++journalState.pictureCount;
  return formatText("%s%s-%s.png", journalState.pictureCount < 10 ? "0" : "", journalState.pictureCount, name);
}

std::string takePicture(const std::string& name) {
  std::string file = nextFile(name);
  if (!app().savePicture((journalState.folder / file).string())) journal::reportFault("cannot write " + file);
  return file;
}

}  // namespace

void journal::begin(const std::filesystem::path& folder) { journalState.folder = folder; }

const std::filesystem::path& journal::folder() { return journalState.folder; }

// Keeps the path from tour/scenarios/ on. A step from another file leaves the earlier location in
// place, so a fault in a helper is reported with the scenario's line that led to it.
void journal::logStep(const std::string& step, SourceLine line) {
  std::string_view file = line.file_name();
  if (size_t at = file.find("tour/scenarios/"); at != file.npos)
    journalState.stepLocation = formatText("%s:%s: ", file.substr(at), line.line());
  logStep(step);
}

void journal::logStep(const std::string& step) {
  // The time fills nine columns, with the point at index 6 and two spaces at index 9.
  // describeCrash() recognizes a step by these positions, so both must change together.
  std::printf("%9.2f  %s\n", static_cast<double>(timeMs()) / 1000, step.c_str());
  // Text left in the buffer would be lost in a crash.
  std::fflush(stdout);
}

std::filesystem::path journal::recordScreenshot(const std::string& name, const FrameCosts& costs) {
  std::string file = stage().options.takesPictures ? takePicture(name) : nextFile(name);
  // Must be written before the costs, which Report::read() gives to the last screenshot it has
  // seen.
  write("screenshot", file);
  write("costs", costs.text());
  for (auto& layout : visibleLayouts()) write("layout", layout);
  return journalState.folder / file;
}

std::filesystem::path journal::nextPictureFile(const std::string& name) { return journalState.folder / nextFile(name); }

void journal::recordMessage(int messageType) {
  // Within a fork nothing is written, so the report holds only messages recorded by the scenario's
  // own process.
  if (journalState.forkName.empty()) write("message", messageName(messageType));
}

void journal::recordExcused(const std::string& name) { write("excused", name); }

void journal::reportFault(const std::string& fault) {
  // Repeats are recognized by the text without its location, so the same fault at a later step is
  // dropped too.
  if (!journalState.faults.insert(fault).second) return;
  logStep("FAULT " + fault);
  write("fault", journalState.stepLocation + (journalState.forkName.empty() ? "" : "aside (" + journalState.forkName + "): ") + fault);
}

void journal::reportFaultWithPicture(const std::string& fault) {
  reportFault(fault + "\npicture: " + (journalState.folder / takePicture("FAULT" + journalState.forkName)).string());
}

void journal::abortScenario(const std::string& cause) {
  std::string fault = cause + "\n" + describeScreens();
  // Removes the last line break. The text cannot be empty here, even without any screens, because
  // a line break follows the cause.
  fault.pop_back();
  reportFaultWithPicture(fault);
  throw ScenarioAborted{};
}

void journal::playInFork(const std::string& name, const std::function<void()>& play) {
  std::filesystem::path log = journalState.folder / formatText("%s-%s.log", journalState.pictureCount, name);
  // Only the calling thread goes on in a forked process, so work pending on another thread would
  // never end there.
  background::finishAll();
  // Otherwise the buffered text would exist in both processes and be printed twice.
  std::fflush(stdout);
  pid_t child = fork();
  if (child == 0) {
    // Ends the fork when its parent dies, so that it does not run on alone.
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    if (!std::freopen(log.c_str(), "a", stdout)) _exit(1);
    dup2(STDOUT_FILENO, STDERR_FILENO);
    journalState.forkName = name;
    stage().options.interruptions = Options::Interruptions::none;  // a fork makes no further forks
    try {
      play();
    } catch (const ScenarioAborted&) {}
    // An aborted scenario also ends with status 0, because its fault is in the journal already and
    // must not count as a crash. _exit() skips the exit handlers and destructors that belong to
    // the parent's state.
    _exit(0);
  }
  int status = 0;
  if (child < 0 || waitpid(child, &status, 0) != child) reportFault("no process could be started for " + name);
  else if (status != 0) reportFault(formatText("aside (%s): %s", name, describeCrash(log, status)));
}

// Returns the last steps, and the beginning of the output after them, because the first lines of a sanitizer's report say the most.
std::string describeCrash(const std::filesystem::path& log, int status) {
  constexpr size_t MAX_STEPS = 8, MAX_LINES = 36, MAX_LETTERS = 220;
  std::deque<std::string> lines;
  std::ifstream in(log);
  for (std::string line; std::getline(in, line);) {
    // For example, "    12.34  tap" is a step: the point is at index 6, the spaces are at 9 and
    // 10.
    bool isStep = line.size() > 10 && line[6] == '.' && line.substr(9, 2) == "  ";
    if (line.find("/include/c++/") != line.npos) continue;  // frames of the standard library
    // A step always gets in and pushes out the oldest lines until eight are left. Other lines get
    // in only while there are fewer than 36, so after eight steps the first 28 lines of a
    // sanitizer's report are kept.
    if (isStep || lines.size() < MAX_LINES) lines.push_back(line.substr(0, MAX_LETTERS));
    while (isStep && lines.size() > MAX_STEPS) lines.pop_front();
  }
  // SIGXCPU comes from the limit on processor time, SIGPROF from the monkey test's watchdog.
  bool hangs = WIFSIGNALED(status) && (WTERMSIG(status) == SIGXCPU || WTERMSIG(status) == SIGPROF);
  std::string description = hangs ? "it does not end:\n" : "it crashed:\n";
  for (auto& line : lines) description += line + "\n";
  return description + "all of it: " + log.string();
}

void Report::read(const std::filesystem::path& folder) {
  std::ifstream in(folder / JOURNAL_FILE_NAME);
  for (std::string kind, text; in >> kind && in.get() && std::getline(in, text);) {
    std::ranges::replace(text, LINE_BREAK, '\n');
    if (kind == "screenshot") screenshots.push_back({text, {}});
    else if (kind == "costs") screenshots.back().costs = FrameCosts::read(text);
    else if (kind == "layout") layouts.insert(text);
    else if (kind == "message") messages.insert(text);
    else if (kind == "excused") excused.insert(text);
    else faults.push_back(text);
  }
  // write() appends, so entries left here would show up in the report of the next run in this
  // folder.
  std::filesystem::remove(folder / JOURNAL_FILE_NAME);
}

}  // namespace tour
