/*
 * Turns the reports of played scenarios into a text file, a web page and console lines, and
 * compares what they showed with what the game has. The existing layouts are read from the folders
 * under assets/layouts and the messages from allMessageTypes(); both are matched by name against
 * the reports. Writing the summary builds one Coverage and hands it to both writers, so their
 * totals agree. The coverage check gathers its own sets and leaves the verdict to checkExcused.
 * The page looks for its pictures on disk, so they must be saved before it is written.
 */
#include "tour/kit/summary.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <fstream>
#include <map>

#include "engine/base/text.h"
#include "protocol/message_type.h"
#include "tour/kit/excused.h"

namespace tour {
namespace {

namespace fs = std::filesystem;

// The search goes on behind the inserted text, so a replacement may contain `old`: a newline can
// become a newline and four spaces without an endless loop. `old` must not be empty.
std::string replaceAll(std::string text, std::string_view old, std::string_view replacement) {
  for (size_t at = text.find(old); at != text.npos; at = text.find(old, at + replacement.size())) text.replace(at, old.size(), replacement);
  return text;
}

// The key is the folder directly below assets/layouts, however deep the file lies:
// shop/cells/row.json counts as "row" of "shop". Files beside those folders are skipped. The path
// is relative, so the tour must run from the folder that holds assets, or the iterator throws.
std::map<std::string, std::set<std::string>> layoutsByFeature() {
  std::map<std::string, std::set<std::string>> layouts;
  for (auto& feature : fs::directory_iterator("assets/layouts"))
    if (feature.is_directory())
      for (auto& file : fs::recursive_directory_iterator(feature))
        if (file.path().extension() == ".json") layouts[feature.path().filename()].insert(file.path().stem());
  return layouts;
}

struct Coverage {
  std::map<std::string, std::string> missingLayouts;  // by feature: a line with the layouts that no scenario has shown
  std::string missingMessages, totals;

  explicit Coverage(const std::vector<Report>& reports) {
    std::set<std::string> shown, spoken;
    for (auto& report : reports) {
      shown.insert(report.layouts.begin(), report.layouts.end());
      spoken.insert(report.messages.begin(), report.messages.end());
    }
    int layouts = 0, layoutsShown = 0, messagesSpoken = 0;
    for (auto& [feature, names] : layoutsByFeature()) {
      std::string missing;
      for (auto& name : names) {
        // A name that two features use counts twice here, and one showing covers both, because the
        // reports name layouts without their feature.
        ++layouts;
        if (shown.contains(name)) ++layoutsShown;
        else missing += " " + name;
      }
      if (!missing.empty()) missingLayouts[feature] = formatText("not shown of %s:%s\n", feature, missing);
    }
    for (int type : allMessageTypes()) {
      std::string name = messageName(type);
      if (spoken.contains(name)) ++messagesSpoken;
      else missingMessages += formatText(" %s", name);
    }
    // Stays empty when every message was spoken, so that writeText can print it without a test.
    if (!missingMessages.empty()) missingMessages = "not spoken:" + missingMessages + "\n";
    totals =
        formatText("layouts shown: %s of %s\nmessages spoken: %s of %s\n", layoutsShown, layouts, messagesSpoken, allMessageTypes().size());
  }
};

void writeText(const std::vector<Report>& reports, const Coverage& coverage, const fs::path& file) {
  std::ofstream out(file);
  for (auto& report : reports) {
    out << describeResult(report);
    // The times are rounded to one decimal: 16.27 becomes 163 and then 16.3.
    for (auto& screenshot : report.screenshots)
      out << formatText("  %s/%s  slowest frame %s ms, %s ms since the last touch\n", report.scenario->name, screenshot.file,
                        std::round(screenshot.costs.slowestMs() * 10) / 10, std::round(screenshot.costs.slowestSinceTouchMs() * 10) / 10);
  }
  for (auto& [feature, line] : coverage.missingLayouts) out << line;
  out << coverage.missingMessages << coverage.totals;
}

void writePage(const std::vector<Report>& reports, const Coverage& coverage, const fs::path& folder) {
  std::ofstream out(folder / "index.html");
  out << "<!doctype html><meta charset=utf-8><title>The tour</title>\n"
         "<style>body{font-family:sans-serif;background:#222;color:#eee}a{color:#9cf}figure{display:inline-block;margin:4px}"
         "img{width:480px}.fault{color:#f88}</style>\n<h1>The tour</h1><pre>"
      << coverage.totals << "</pre>\n";
  for (auto& report : reports) out << formatText("<a href='#%s'>%s</a>\n", report.scenario->name, report.scenario->name);
  std::string feature;
  for (auto& report : reports) {
    const std::string& scenario = report.scenario->name;
    // A heading is written when the feature differs from that of the report before, so the reports
    // of one feature must stand together, or its heading appears again.
    if (feature != report.scenario->feature) {
      feature = report.scenario->feature;
      out << "<h2>" << feature << "</h2>\n";
    }
    out << formatText("<h3 id='%s'><a href='%s/log.txt'>%s</a></h3>\n", scenario, scenario, scenario);
    // Ampersands are replaced first. The other way round, the ampersand that stands for an escaped
    // bracket would itself be escaped.
    for (auto& fault : report.faults) out << "<pre class=fault>" << replaceAll(replaceAll(fault, "&", "&amp;"), "<", "&lt;") << "</pre>\n";
    // The set sorts the names, because a directory iterator gives files in no fixed order. Its
    // folder must exist, even for a scenario without pictures.
    std::set<std::string> pictures;
    for (auto& file : fs::directory_iterator(folder / scenario))
      if (file.path().extension() == ".png") pictures.insert(file.path().filename());
    for (auto& file : pictures)
      out << formatText("<figure><a href='%s/%s'><img loading=lazy src='%s/%s'></a><figcaption>%s</figcaption></figure>\n", scenario, file,
                        scenario, file, fs::path(file).stem().string());
  }
}

}  // namespace

// The folder is created first, because iterating over a missing one throws. Subfolders are not
// entered, so files deeper down stay.
void clearPictures(const fs::path& folder) {
  fs::create_directories(folder);
  for (auto& old : fs::directory_iterator(folder))
    if (auto kind = old.path().extension(); kind == ".png" || kind == ".txt" || kind == ".log") fs::remove(old);
}

std::string describeResult(const Report& report) {
  std::string lines = formatText("%s %s: %s screenshots, %s s\n", report.faults.empty() ? "passed" : "FAILED", report.scenario->name,
                                 report.screenshots.size(), std::round(report.seconds * 10) / 10);
  // The first line of a fault is indented by two spaces and its further lines by four, which keeps
  // the faults apart.
  for (auto& fault : report.faults) lines += "  " + replaceAll(fault, "\n", "\n    ") + "\n";
  return lines;
}

void writeSummary(const std::vector<Report>& reports, const fs::path& folder) {
  Coverage coverage(reports);
  writeText(reports, coverage, folder / "tour.txt");
  writePage(reports, coverage, folder);
  // The console names missing layouts only for features with at least one report, so that a tour
  // of a few scenarios does not list the whole game. tour.txt gets them all.
  for (auto& [feature, line] : coverage.missingLayouts)
    if (std::ranges::any_of(reports, [name = feature](auto& report) { return report.scenario->feature == name; }))
      std::fputs(line.c_str(), stdout);
  std::printf("Pictures are in %s; tour.txt there names what is left.\n%s", folder.c_str(), coverage.totals.c_str());
}

bool checkCoverage(const std::vector<Report>& reports) {
  // Layout and message names share these sets, so a name that is both is met by either.
  std::set<std::string> expected, met;
  for (auto& [feature, names] : layoutsByFeature()) expected.insert(names.begin(), names.end());
  for (int type : allMessageTypes()) expected.insert(messageName(type));
  for (auto& report : reports) {
    met.insert(report.layouts.begin(), report.layouts.end());
    met.insert(report.messages.begin(), report.messages.end());
    // Excused names join the expected ones, so checkExcused gets them even if no layout or message
    // bears that name.
    expected.insert(report.excused.begin(), report.excused.end());
  }
  auto faults = checkExcused(expected, met);
  if (!faults.empty()) std::printf("FAILED the tour as a whole, by tour/excused.txt:\n");
  for (auto& fault : faults) std::printf("  %s\n", fault.c_str());
  return faults.empty();
}

}  // namespace tour
