/*
 * Lets a child process crash by exception, abort and signal, and matches what it prints.
 */
#include "engine/base/crash.h"

#include <gtest/gtest.h>
#include <signal.h>

#include <stdexcept>
#include <thread>

// Each crash prints 40 dashes, the message, the stack and 40 dashes.
TEST(CrashDeathTest, PrintsTheFaultAndTheStack) {
  const std::string line = "(^|\n)-{40}\n", stack = "\n(.*\\[0x[0-9a-f]+\\]\n)+-{40}\n";
  // The comma puts reportCrashes() into the child process too. An exception that leaves a thread
  // ends the program.
  EXPECT_DEATH((reportCrashes(), std::thread([] { throw std::runtime_error("no such thing"); }).join()), line + "no such thing" + stack);
  EXPECT_DEATH((reportCrashes(), std::abort()), line + "aborted" + stack);
  EXPECT_DEATH((reportCrashes(), raise(SIGSEGV)), line + "memory fault" + stack);
}
