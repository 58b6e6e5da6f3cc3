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

constexpr const char* JOURNAL = "journal.txt";
constexpr char LINE_BREAK = '\v';  // stands for a line break within an entry

struct {
  std::filesystem::path folder;
  std::string place;  // current line of the scenario
  std::string aside;  // what this process plays if it is a copy made by aside()
  std::set<std::string> faults;
  int pictures = 0;
} written;

void write(const std::string& kind, std::string text) {
  while (text.ends_with('\n')) text.pop_back();
  std::ranges::replace(text, '\n', LINE_BREAK);
  std::ofstream(written.folder / JOURNAL, std::ios::app) << kind << ' ' << text << '\n';
}

std::string nextFile(const std::string& name) {
  ++written.pictures;
  return filled("%s%s-%s.png", written.pictures < 10 ? "0" : "", written.pictures, name);
}

std::string takePicture(const std::string& name) {
  std::string file = nextFile(name);
  if (!app().savePicture((written.folder / file).string())) journal::fault("cannot write " + file);
  return file;
}

}  // namespace

void journal::begin(const std::filesystem::path& folder) { written.folder = folder; }

const std::filesystem::path& journal::folder() { return written.folder; }

void journal::step(const std::string& what, Line line) {
  std::string_view file = line.file_name();
  if (size_t at = file.find("tour/legs/"); at != file.npos) written.place = filled("%s:%s: ", file.substr(at), line.line());
  step(what);
}

void journal::step(const std::string& what) {
  std::printf("%9.2f  %s\n", static_cast<double>(timeMs()) / 1000, what.c_str());
  std::fflush(stdout);
}

std::filesystem::path journal::station(const std::string& name, const FrameCosts& costs) {
  std::string file = stage().options.pictures ? takePicture(name) : nextFile(name);
  write("station", file);
  write("costs", costs.text());
  for (auto& layout : layoutsInSight()) write("layout", layout);
  return written.folder / file;
}

std::filesystem::path journal::newPicture(const std::string& name) { return written.folder / nextFile(name); }

void journal::spoken(int messageType) {
  if (written.aside.empty()) write("message", messageName(messageType));
}

void journal::excused(const std::string& name) { write("excused", name); }

void journal::fault(const std::string& what) {
  if (!written.faults.insert(what).second) return;
  step("FAULT " + what);
  write("fault", written.place + (written.aside.empty() ? "" : "aside (" + written.aside + "): ") + what);
}

void journal::faultWithPicture(const std::string& what) {
  fault(what + "\npicture: " + (written.folder / takePicture("FAULT" + written.aside)).string());
}

void journal::lost(const std::string& why) {
  std::string all = why + "\n" + describeScreens();
  all.pop_back();
  faultWithPicture(all);
  throw Lost{};
}

void journal::aside(const std::string& name, const std::function<void()>& play) {
  std::filesystem::path log = written.folder / filled("%s-%s.log", written.pictures, name);
  background::rest();
  std::fflush(stdout);
  pid_t copy = fork();
  if (copy == 0) {
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    if (!std::freopen(log.c_str(), "a", stdout)) _exit(1);
    dup2(STDOUT_FILENO, STDERR_FILENO);
    written.aside = name;
    stage().options.cuts = Options::Cuts::none;  // a copy of the process makes no further copies
    try {
      play();
    } catch (const Lost&) {}
    _exit(0);
  }
  int status = 0;
  if (copy < 0 || waitpid(copy, &status, 0) != copy) fault("no process could be started for " + name);
  else if (status != 0) fault(filled("aside (%s): %s", name, lastWords(log, status)));
}

// Returns the last steps, and the beginning of the output after them, because the first lines of a sanitizer's report say the most.
std::string lastWords(const std::filesystem::path& log, int status) {
  constexpr size_t STEPS = 8, MOST_LINES = 36, MOST_LETTERS = 220;
  std::deque<std::string> lines;
  std::ifstream in(log);
  for (std::string line; std::getline(in, line);) {
    bool isStep = line.size() > 10 && line[6] == '.' && line.substr(9, 2) == "  ";
    if (line.find("/include/c++/") != line.npos) continue;  // frames of the standard library
    if (isStep || lines.size() < MOST_LINES) lines.push_back(line.substr(0, MOST_LETTERS));
    while (isStep && lines.size() > STEPS) lines.pop_front();
  }
  bool hangs = WIFSIGNALED(status) && (WTERMSIG(status) == SIGXCPU || WTERMSIG(status) == SIGPROF);
  std::string all = hangs ? "it does not end:\n" : "it crashed:\n";
  for (auto& line : lines) all += line + "\n";
  return all + "all of it: " + log.string();
}

void Report::read(const std::filesystem::path& folder) {
  std::ifstream in(folder / JOURNAL);
  for (std::string kind, text; in >> kind && in.get() && std::getline(in, text);) {
    std::ranges::replace(text, LINE_BREAK, '\n');
    if (kind == "station") stations.push_back({text, {}});
    else if (kind == "costs") stations.back().costs = FrameCosts::read(text);
    else if (kind == "layout") layouts.insert(text);
    else if (kind == "message") messages.insert(text);
    else if (kind == "excused") excused.insert(text);
    else faults.push_back(text);
  }
  std::filesystem::remove(folder / JOURNAL);
}

}  // namespace tour
