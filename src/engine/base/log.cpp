#include "engine/base/log.h"

#include <cstdio>
#include <mutex>
#include <set>

namespace {
struct Log {
  std::recursive_mutex lock;  // background threads log too, and a sink may log
  std::function<void(std::string_view)> sink;
  std::set<std::string, std::less<>> once;
};
Log& log() {
  static Log* log = new Log;  // never destroyed, because destructors may log at the very end
  return *log;
}
}  // namespace

void logLine(std::string_view line) {
  std::string text(line);
  for (char& c : text)  // control characters in names from outside must not affect the terminal
    if ((static_cast<unsigned char>(c) < ' ' && c != '\n' && c != '\t') || c == 0x7f) c = '?';
  std::scoped_lock guard(log().lock);
  if (auto sink = log().sink) return sink(text);
  text += '\n';
  std::fwrite(text.data(), 1, text.size(), stderr);
}

void logOnce(std::string_view about, std::string_view line) {
  std::scoped_lock guard(log().lock);
  if (log().once.contains(about)) return;
  log().once.emplace(about);
  logLine(line);
}

void setLogSink(std::function<void(std::string_view)> sink) {
  std::scoped_lock guard(log().lock);
  log().sink = std::move(sink);
}

void resetLogOnce() {
  std::scoped_lock guard(log().lock);
  log().once.clear();
}
