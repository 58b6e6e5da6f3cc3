#include "engine/base/crash.h"

#include <execinfo.h>
#include <signal.h>
#include <unistd.h>

#include <cstdlib>
#include <cstring>
#include <exception>
#include <utility>

namespace {
struct Fault {
  int signal;
  const char* message;
  struct sigaction previousHandler;
};
Fault faults[] = {{SIGSEGV, "memory fault", {}},
                  {SIGBUS, "memory fault", {}},
                  {SIGFPE, "division by zero", {}},
                  {SIGILL, "impossible instruction", {}},
                  {SIGABRT, "aborted", {}}};

void print(const char* text) { [[maybe_unused]] ssize_t written = write(STDERR_FILENO, text, std::strlen(text)); }

// Must not allocate memory, because the heap may be damaged.
void report(const char* message) {
  static bool isReported = false;
  if (isReported) return;
  isReported = true;
  constexpr const char* LINE = "----------------------------------------\n";
  void* stack[64];
  print(LINE);
  print(message);
  print("\n");
  backtrace_symbols_fd(stack, backtrace(stack, 64), STDERR_FILENO);
  print(LINE);
}

// Reports the fault and restores the handler that was there before, a sanitizer's or the system's. After the return, the fault happens
// again and reaches that handler.
void onSignal(int signal, siginfo_t* info, void*) {
  for (Fault& fault : faults) {
    if (fault.signal != signal) continue;
    report(fault.message);
    sigaction(signal, &fault.previousHandler, nullptr);
    if (info->si_code <= 0) raise(signal);  // a signal sent by a process, as by "kill -ABRT", does not occur again by itself
  }
}

void onTerminate() {
  try {
    if (auto error = std::current_exception()) std::rethrow_exception(error);
    report("terminated");
  } catch (const std::exception& error) { report(error.what()); } catch (...) {
    report("unknown exception");
  }
  std::abort();
}
}  // namespace

void reportCrashes() {
  static bool isInstalled = false;
  if (isInstalled) return;
  isInstalled = true;
  void* warmUp[1];
  backtrace(warmUp, 1);  // the first call loads a library, which is not safe during a crash
  std::set_terminate(onTerminate);
  static char ownStack[65536];  // a separate stack, because the fault may be a stack overflow
  stack_t stack{ownStack, 0, sizeof ownStack};
  sigaltstack(&stack, nullptr);
  struct sigaction action{};
  action.sa_sigaction = onSignal;
  action.sa_flags = SA_ONSTACK | SA_SIGINFO;
  for (Fault& fault : faults) sigaction(fault.signal, &action, &fault.previousHandler);
}
