/*
 * Runs the registered benchmarks, each in its own process, and provides the measures of memory and
 * allocations that they print. Static Bench objects fill a list before main() begins. main() picks
 * entries by name and starts this same program again with `--alone` for each one; that child runs
 * the entry and reports failure through its exit code. A missed goal only marks the printed row
 * and does not change the exit code.
 */
#include "benchmarks/bench.h"

#include <malloc.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <new>

#include "tour/kit/stage.h"

namespace {

struct Entry {
  std::string name;
  void (*run)();
};
// The list is created at the first call, because static Bench objects of other files may be
// constructed before the variables of this one.
std::vector<Entry>& all() {
  static std::vector<Entry> benches;
  return benches;
}
// Each thread counts for itself, so the work of other threads does not show up in a measurement.
thread_local int64_t allocated = 0;
bool hasFailed = false;

// An empty goal is always met. The comparison is strict: 8 misses "<8". Any first character other
// than '<' counts as '>'.
bool meetsGoal(double value, const char* goal) {
  return !*goal || (*goal == '<' ? value < std::atof(goal + 1) : value > std::atof(goal + 1));
}

// `line` must include the colon, as in "VmRSS:", because whole words are compared. The result is 0
// if there is no such line.
double statusMb(std::string_view line) {
  std::ifstream file("/proc/self/status");
  double kilobytes = 0;
  for (std::string word; file >> word;)
    if (word == line) file >> kilobytes;
  return kilobytes / 1024;
}

}  // namespace

Bench::Bench(const char* name, void (*run)()) { all().push_back({name, run}); }

void printValue(const std::string& name, double value, const char* unit, const char* goal) {
  std::printf("%s\t%.4g\t%s\t%s%s\n", name.c_str(), value, unit, goal, meetsGoal(value, goal) ? "" : "\tmissed");
  std::fflush(stdout);
}

void markAsFailed() { hasFailed = true; }

int64_t allocationCount() { return allocated; }

double privateMemoryMb() { return statusMb("RssAnon:"); }
double usedMemoryMb() {
  // Hands free heap pages back to the system first, or they would still count as resident.
  malloc_trim(0);
  return privateMemoryMb();
}
void printMemory(const std::string& name, const char* goal) {
  printValue(name, privateMemoryMb(), "MB", goal);
  printValue(name + ", libraries and files included", statusMb("VmRSS:"), "MB");
}
double peakMemoryMb() { return statusMb("VmHWM:"); }

double allocatedMb() {
  auto heap = mallinfo2();
  // Large blocks that malloc maps separately are counted in `hblkhd` only, so both numbers are
  // needed.
  return static_cast<double>(heap.uordblks + heap.hblkhd) / (1 << 20);
}

bool runInOwnProcess(const std::string& name) {
  // Without this, rows still in the buffer would be missing or come after those of the child,
  // since a successful exec discards the child's copy.
  std::fflush(stdout);
  pid_t child = fork();
  if (child == 0) _exit(execl("/proc/self/exe", "bench", "--alone", name.c_str(), nullptr));
  int status = 0;
  // A status of 0 means a normal exit with code 0, so a crash, a failed fork and a failed exec all
  // count as failures.
  bool hasSucceeded = child > 0 && waitpid(child, &status, 0) == child && status == 0;
  if (!hasSucceeded) std::printf("%s has failed\n", name.c_str());
  return hasSucceeded;
}

void* operator new(size_t size) {
  allocated += !tour::Stage::uncountedWorkCount;
  // malloc(0) may return null, which would look like a lack of memory below, so an empty request
  // gets one byte.
  void* memory = std::malloc(size ? size : 1);
  if (!memory) std::abort();
  return memory;
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

int main(int count, char** arguments) {
  std::vector<std::string> wanted(arguments + 1, arguments + count);
  if (count == 3 && wanted[0] == "--alone") {
    for (const Entry& bench : all())
      if (bench.name == wanted[1]) bench.run();
    return hasFailed;
  }
  std::string names;
  for (const Entry& bench : all())
    if (!bench.name.starts_with('.')) names += (names.empty() ? "" : ", ") + bench.name;
  for (auto& word : wanted) {
    // All words are checked before anything runs, so a typing error ends the program at once with
    // code 2.
    if (names.find(word) != names.npos) continue;
    std::fprintf(stderr, "There is no benchmark \"%s\". There are: %s\n", word.c_str(), names.c_str());
    return 2;
  }
  std::puts(
      "Frames of the game: processor time of the client's main thread, with drawing and page faults, each the cheapest of\n"
      "three runs, and without a graphics card unless the row names it. Not in it: the sandbox, the workers that read files,\n"
      "sound, and handing the picture to the display. Screens are 960x640, the field is 1280x720.");
  for (const Entry& bench : all()) {
    auto isInName = [&](auto& word) { return bench.name.find(word) != bench.name.npos; };
    bool isWanted = !bench.name.starts_with('.') && (wanted.empty() || std::ranges::any_of(wanted, isInName));
    // A failure is only noted here, so the remaining benchmarks still run.
    if (isWanted && !runInOwnProcess(bench.name)) markAsFailed();
  }
  return hasFailed;
}
