#pragma once
// Small helpers for the build steps. A step that finds a mistake in a source file stops the build with fail().
#include <cstdint>
#include <filesystem>
#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace fs = std::filesystem;

[[noreturn]] void fail(const fs::path& file, std::string_view reason);
void warn(const fs::path& file, std::string_view reason);           // prints a line that scripts/build shows after the build
std::string readFile(const fs::path& file);                         // returns "" if there is no such file
void writeIfChanged(const fs::path& file, std::string_view bytes);  // leaves an equal file alone, so that nothing is rebuilt without need
// Returns the files with one of these endings in the folder and all its subfolders, sorted. `endings` is a list such as ".cpp .h".
std::vector<fs::path> findFiles(const fs::path& folder, std::string_view endings);
// Deletes pictures and sounds whose stem is not in `stems`.
void removeFilesExcept(const fs::path& folder, const std::set<fs::path>& stems);
uint64_t hashOf(std::string_view bytes, uint64_t start = 14695981039346656037u);
uint64_t hashOfFiles(const fs::path& folder, std::string_view endings, std::string_view except = {});
// A change of this file redraws neither figures nor maps, because they show no emblems.
constexpr std::string_view EMBLEM_FILE_NAME = "emblem_list.cpp";
void runInParallel(size_t count, const std::function<void(size_t)>& work);

// Remembers the hash of the sources from which something was built, including the drawing code, so that slow steps run only after a change:
//   if (!stamp.startIfChanged()) return;
//   ...
//   stamp.save();
class Stamp {
 public:
  Stamp(fs::path file, uint64_t sources) : file_(std::move(file)), text_(std::to_string(sources)) {}
  // Returns whether the sources have changed. If so, it also forgets the old hash, so that a step that is interrupted runs again even if
  // the change has been reverted.
  bool startIfChanged() {
    if (readFile(file_) == text_) return false;
    writeIfChanged(file_, "");  // the file itself stays, because makeMaps() finds the folders of maps by it
    return true;
  }
  void save() { writeIfChanged(file_, text_); }

 private:
  fs::path file_;
  std::string text_;
};
