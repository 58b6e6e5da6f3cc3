// bench_all [NAME...]: runs all benchmarks, or those whose name holds one of the words.
#include <cstdio>
#include <string>

#include "benchmarks/bench.h"

void row(std::string_view name, double value, std::string_view unit, double goal) {
  std::printf("%s\t%.4g\t%s\t%.4g\n", std::string(name).c_str(), value, std::string(unit).c_str(), goal);
  std::fflush(stdout);
}

int main(int count, char** words) {
  for (Bench* bench : Bench::all()) {
    bool wanted = count < 2;
    for (int i = 1; i < count; ++i) wanted |= std::string_view(bench->name).find(words[i]) != std::string_view::npos;
    if (wanted) bench->run();
  }
}
