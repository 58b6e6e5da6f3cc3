/*
 * Passes messages to a replaceable receiver and falls back to the log.
 */
#include "core/notice.h"

#include "engine/base/log.h"
#include "engine/base/text.h"

namespace {
struct LogNotice : Notice {
  void showTip(std::string_view text) override { logLine(formatText("tip: %s", text)); }
  void showCombatChange(int64_t before, int64_t gain) override { logLine(formatText("combat power %s, changed by %s", before, gain)); }
} logNotice;
// Never null, but not owned: a receiver must be replaced through useNotice() before it is
// destroyed.
Notice* currentNotice = &logNotice;
}  // namespace

Notice& notice() { return *currentNotice; }

void useNotice(Notice* notice) { currentNotice = notice ? notice : &logNotice; }
