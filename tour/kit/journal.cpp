#include "tour/kit/journal.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <fstream>

#include "core/split.h"
#include "engine/app/app.h"
#include "engine/base/text.h"
#include "protocol/message_type.h"
#include "tour/kit/screen.h"

namespace tour {
namespace {

constexpr const char* JOURNAL = "journal.txt";
constexpr char LINE_BREAK = '\v';  // within an entry

struct {
  std::filesystem::path folder;
  std::string place;  // in the leg
  std::set<std::string> faults;
  int pictures = 0;
} written;

void write(const std::string& kind, std::string text) {
  while (text.ends_with('\n')) text.pop_back();
  std::ranges::replace(text, '\n', LINE_BREAK);
  std::ofstream(written.folder / JOURNAL, std::ios::app) << kind << ' ' << text << '\n';
}

std::string takePicture(const std::string& name) {
  std::string file = format("%s%s-%s.png", written.pictures < 9 ? "0" : "", written.pictures + 1, name);
  ++written.pictures;
  if (!app().savePicture((written.folder / file).string())) journal::fault("cannot write " + file);
  return file;
}

}  // namespace

void journal::begin(const std::filesystem::path& folder) { written.folder = folder; }

void journal::step(const std::string& what, Line line) {
  std::string_view file = line.file_name();
  if (size_t at = file.find("tour/legs/"); at != file.npos) written.place = format("%s:%s: ", file.substr(at), line.line());
  step(what);
}

void journal::step(const std::string& what) {
  std::printf("%9.2f  %s\n", static_cast<double>(timeMs()) / 1000, what.c_str());
  std::fflush(stdout);
}

void journal::station(const std::string& name, double slowestMs) {
  write("station", format("%s %s", std::round(slowestMs * 10) / 10, takePicture(name)));
  for (auto& layout : layoutsInSight()) write("layout", layout);
}

void journal::spoken(int messageType) { write("message", messageName(messageType)); }

void journal::fault(const std::string& what) {
  if (!written.faults.insert(what).second) return;
  step("FAULT " + what);
  write("fault", written.place + what);
}

void journal::faultWithPicture(const std::string& what) { fault(what + "\npicture: " + (written.folder / takePicture("FAULT")).string()); }

void journal::lost(const std::string& why) {
  std::string all = why + "\n" + describeScreens();
  all.pop_back();
  faultWithPicture(all);
  throw Lost{};
}

void Report::read(const std::filesystem::path& folder) {
  std::ifstream in(folder / JOURNAL);
  for (std::string kind, text; in >> kind && in.get() && std::getline(in, text);) {
    std::ranges::replace(text, LINE_BREAK, '\n');
    if (kind == "station") stations.push_back({text.substr(text.find(' ') + 1), text.substr(0, text.find(' '))});
    else if (kind == "layout") layouts.insert(text);
    else if (kind == "message") messages.insert(text);
    else faults.push_back(text);
  }
  std::filesystem::remove(folder / JOURNAL);
}

}  // namespace tour
