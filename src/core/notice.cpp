#include "core/notice.h"

#include "engine/base/log.h"
#include "engine/base/text.h"

namespace {
struct LogNotice : Notice {
  void tip(std::string_view text) override { logLine(filled("tip: %s", text)); }
  void fightChange(int64_t before, int64_t gain) override { logLine(filled("combat power %s, changed by %s", before, gain)); }
} logNotice;
Notice* current = &logNotice;
}  // namespace

Notice& notice() { return *current; }

void useNotice(Notice* notice) { current = notice ? notice : &logNotice; }
