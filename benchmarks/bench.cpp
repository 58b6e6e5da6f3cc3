#include "benchmarks/bench.h"

#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <new>

namespace {

struct Named {
  std::string name;
  void (*run)();
};
std::vector<Named>& all() {
  static std::vector<Named> benches;
  return benches;
}
int64_t allocated = 0;

}  // namespace

Bench::Bench(const char* name, void (*run)()) { all().push_back({name, run}); }

void figure(const std::string& name, double value, const char* unit, const char* goal) {
  std::printf("%s\t%.4g\t%s\t%s\n", name.c_str(), value, unit, goal);
  std::fflush(stdout);
}

int64_t allocations() { return allocated; }

void* operator new(size_t size) {
  ++allocated;
  void* memory = std::malloc(size ? size : 1);
  if (!memory) std::abort();
  return memory;
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

int main(int count, char** words) {
  bool alone = count == 3 && std::string(words[1]) == "--alone";
  for (const Named& bench : all()) {
    bool asked = count < 2;
    for (int i = 1; i < count; ++i) asked = asked || (alone ? bench.name == words[i] : bench.name.find(words[i]) != bench.name.npos);
    if (!asked) continue;
    if (alone) return bench.run(), 0;
    pid_t own = fork();  // a program of its own: its memory is counted as that of the client
    if (own == 0) return execl("/proc/self/exe", words[0], "--alone", bench.name.c_str(), nullptr);
    waitpid(own, nullptr, 0);
  }
}
