#include "tests/fuzz/fuzz.h"

#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/time.h>
#include <unistd.h>

#include <chrono>
#include <climits>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <random>

#include "engine/base/crash.h"
#include "engine/base/log.h"

// Both sanitizers end the process with SIGABRT, whose handler prints the input.
extern "C" const char* __asan_default_options() { return "abort_on_error=1:max_allocation_size_mb=1024"; }
extern "C" const char* __ubsan_default_options() { return "abort_on_error=1"; }

namespace {
constexpr int HANGS = 10;  // an input that takes so many seconds of processor time counts as a hang

// Ends the process after so many seconds of processor time, so that a busy machine does not count as a hang. A second, longer limit in real
// time is for readers that wait for ever. With 0 seconds, stops both limits.
void windWatchdog(int seconds) {
  constexpr int SLOWEST_MACHINE = 30;
  const itimerval once{{}, {seconds, 0}};
  setitimer(ITIMER_PROF, &once, nullptr);
  alarm(seconds * SLOWEST_MACHINE);
}

uint64_t setting(const char* name, uint64_t otherwise) {
  const char* value = std::getenv(name);
  return value ? std::strtoull(value, nullptr, 10) : otherwise;
}

// The current input, to be printed after a failure.
struct {
  const char* name;
  uint64_t seed;
  int round;
  std::string_view input;
} current;

void tellInput() {
  std::fprintf(stderr, "\nfuzz %s: seed %llu, input %d: ", current.name, static_cast<unsigned long long>(current.seed), current.round);
  for (char c : current.input) std::fprintf(stderr, "%02x", static_cast<uint8_t>(c));
  std::fprintf(stderr, "\n");
}

// Keeps stderr silent, because libraries complain about thousands of broken inputs. After a failure, speak() prints the last lines.
class Hush {
 public:
  Hush() : console_(dup(STDERR_FILENO)), kept_(memfd_create("kept", 0)) {
    dup2(kept_, STDERR_FILENO);
    setLogSink([](std::string_view) {});
  }
  ~Hush() {
    dup2(console_, STDERR_FILENO);
    close(console_);
    close(kept_);
    setLogSink({});
  }
  void speak() {
    char last[30'000];
    off_t end = lseek(kept_, 0, SEEK_END);
    ssize_t size = pread(kept_, last, sizeof last, std::max<off_t>(0, end - static_cast<off_t>(sizeof last)));
    dup2(console_, STDERR_FILENO);
    std::fwrite(last, 1, static_cast<size_t>(std::max<ssize_t>(0, size)), stderr);
    tellInput();
  }

 private:
  int console_, kept_;
};
Hush* hushed;

void onSignal(int signal) {
  if (signal != SIGABRT) std::fprintf(stderr, "\nfuzz: no end in sight\n");
  hushed->speak();
  _exit(1);
}

class Changes {
 public:
  Changes(uint64_t seed, const std::vector<std::string>& samples) : source_(seed), samples_(samples) {}

  std::string next() {
    std::string text = any();
    for (size_t count = 1 + below(6); count > 0; --count) change(text);
    return text;
  }

 private:
  size_t below(size_t end) { return end ? source_() % end : 0; }
  const std::string& any() { return samples_[below(samples_.size())]; }

  // Overwrites a few bytes with a number that often breaks counts and lengths.
  void number(std::string& text) {
    const int64_t numbers[] = {0,
                               1,
                               -1,
                               INT8_MAX,
                               INT8_MIN,
                               INT16_MAX,
                               INT16_MIN,
                               INT32_MAX,
                               INT32_MIN,
                               INT64_MAX,
                               INT64_MIN,
                               static_cast<int64_t>(text.size()),
                               static_cast<int64_t>(source_())};
    int64_t value = numbers[below(std::size(numbers))];
    size_t size = std::min<size_t>(size_t{1} << below(4), text.size());
    std::memcpy(text.data() + below(text.size() - size + 1), &value, size);
  }

  void change(std::string& text) {
    size_t at = below(text.size() + 1), length = below(std::min<size_t>(text.size() - at, 32) + 1);
    switch (below(8)) {
      case 0: text.insert(at, 1, static_cast<char>(source_())); break;
      case 1: text.erase(at, length); break;
      case 2: text.insert(at, std::string(text, at, length)); break;
      case 3: text.insert(at, any().substr(0, below(64))); break;
      case 4: text.resize(at); break;
      case 5: text.insert(at, std::to_string(static_cast<int64_t>(source_()) >> below(64))); break;
      case 6:
        if (at < text.size()) text[at] = static_cast<char>(text[at] ^ 1 << below(8));
        break;
      default: number(text);
    }
  }

  std::mt19937_64 source_;
  const std::vector<std::string>& samples_;
};

class Run : public testing::Test {
 public:
  Run(const char* name, const std::vector<std::string>& samples, std::function<Fuzz::Reader()> begin)
      : name_(name), samples_(samples), begin_(std::move(begin)) {}

  void TestBody() override {
    current = {name_, setting("FUZZ_SEED", 1), 0, {}};
    Hush hush;
    hushed = &hush;
    reportCrashes();  // sets signal handlers, so it comes before those below; later calls by an application do nothing
    for (int signal : {SIGABRT, SIGALRM, SIGPROF}) std::signal(signal, onSignal);
    read_ = begin_();
    for (const std::string& sample : samples_)
      for (size_t length = sample.size() + 1; length-- > 0 && feed(sample.substr(0, length));) {}
    Changes changes(current.seed, samples_);
    // Unless a longer search is wanted, a fast machine tries no more inputs than others do, and so finds no fault by chance.
    constexpr int MAX_INPUTS = 50'000;
    int maxInputs = std::getenv("FUZZ_SECONDS") ? INT_MAX : MAX_INPUTS;
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(setting("FUZZ_SECONDS", 2));
    while (std::chrono::steady_clock::now() < end && current.round < maxInputs && feed(changes.next())) {}
    windWatchdog(0);
    read_ = {};
    for (int signal : {SIGABRT, SIGALRM, SIGPROF}) std::signal(signal, SIG_DFL);
    std::printf("fuzz %s: seed %llu, %d inputs\n", name_, static_cast<unsigned long long>(current.seed), current.round);
  }

 private:
  bool feed(const std::string& input) {
    ++current.round;
    current.input = input;
    windWatchdog(HANGS);
    read_(input);
    if (HasFailure()) hushed->speak();
    return !HasFailure();
  }

  const char* name_;
  const std::vector<std::string>& samples_;
  std::function<Fuzz::Reader()> begin_;
  Fuzz::Reader read_;
};

void add(const char* name, std::vector<std::string> samples, std::function<Fuzz::Reader()> begin) {
  testing::RegisterTest("Fuzz", name, nullptr, nullptr, __FILE__, __LINE__,
                        [=, samples = std::move(samples)]() -> testing::Test* { return new Run(name, samples, begin); });
}
}  // namespace

Fuzz::Fuzz(const char* name, std::vector<std::string> samples, void (*read)(std::string_view)) {
  add(name, std::move(samples), [read]() -> Reader { return read; });
}
Fuzz::Fuzz(const char* name, std::vector<std::string> samples, Reader (*begin)()) { add(name, std::move(samples), begin); }

std::string hex(std::string_view digits) {
  std::string bytes;
  int half = -1;
  for (char c : digits) {
    if (c == ' ') continue;
    int value = c <= '9' ? c - '0' : (c | 32) - 'a' + 10;
    if (half >= 0) bytes += static_cast<char>(half << 4 | value);
    half = half >= 0 ? -1 : value;
  }
  return bytes;
}
