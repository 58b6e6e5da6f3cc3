#pragma once
// Small helpers of the build steps. A step stops the build with `fail` when a source is wrong: file and reason, nothing half done.
#include <cstdint>
#include <filesystem>
#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace fs = std::filesystem;

[[noreturn]] void fail(const fs::path& file, std::string_view reason);
void warn(const fs::path& file, std::string_view reason);  // scripts/build shows it
std::string read(const fs::path& file);                    // "" when it is not there
void write(const fs::path& file, std::string_view bytes);  // only when the content differs, so that nothing is rebuilt in vain
std::vector<fs::path> filesIn(const fs::path& folder, std::string_view endings);  // all levels, sorted; endings such as ".cpp .h"
void removeOthers(const fs::path& folder, const std::set<fs::path>& names);       // pictures and sounds that no source has any more
uint64_t hashOf(std::string_view bytes, uint64_t start = 14695981039346656037u);
uint64_t hashOfFiles(const fs::path& folder, std::string_view endings, std::string_view except = {});
constexpr std::string_view EMBLEMS = "emblem_list.cpp";  // no figure shows one: a new emblem draws none anew
void inParallel(size_t count, const std::function<void(size_t)>& work);

// Remembers from which sources something was made, so that slow steps run only when these changed:
//   if (!stamp.begins()) return;
//   ...
//   stamp.keep();
class Stamp {
 public:
  Stamp(fs::path file, uint64_t sources) : file_(std::move(file)), text_(std::to_string(sources)) {}
  // If so it forgets the old ones: a step that is stopped half way begins anew, also when the change has been taken back.
  bool begins() {
    if (read(file_) == text_) return false;
    write(file_, "");  // it still tells whose folder this is
    return true;
  }
  void keep() { write(file_, text_); }

 private:
  fs::path file_;
  std::string text_;
};
