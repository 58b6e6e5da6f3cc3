#pragma once
// Files of the game. Paths such as "res/..." are searched in the update folder first, then among the files shipped with the game.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace files {
constexpr uint64_t MAX_FILE_BYTES = 64 << 20;  // largest file that can be read, because files are read whole

std::optional<std::string> read(std::string_view path);  // absolute paths and ".." are refused
bool exists(std::string_view path);
bool isUpdated(std::string_view path);  // whether the update folder contains the file
// Renames a broken file in the update folder, so that the shipped one is used again. Returns false if the update folder has no such file.
bool disableUpdatedFile(std::string_view path);
bool hasBrokenUpdate();  // whether disableUpdatedFile() has renamed a file since the last removeUpdate()
// Records which files in the update folder come from an update, one per line of `notes`. A newer build of the game removes these with
// removeUpdate(); what players have put there themselves stays.
bool recordUpdatedFiles(const std::string& folder, std::string_view notes);
// Records the files of an update before they are moved from `from` to `folder`. Renames a player's own files that they will replace.
bool recordUpdatedFiles(const std::string& folder, const std::string& from, const std::vector<std::string>& paths);
void removeUpdate();
// Reads a file and returns the result of `parse`. If `parse` fails (its result converts to false) for a file in the update folder, that
// file is renamed by disableUpdatedFile(), and the shipped file is parsed instead.
template <class Parse>
auto readAndParse(std::string_view path, Parse parse) {
  auto result = parse(read(path).value_or(""));
  if (result || !disableUpdatedFile(path)) return result;
  return parse(read(path).value_or(""));
}
std::string diskPath(std::string_view path);             // the file's path on the disk; "" = there is no such file
std::vector<std::string> list(std::string_view folder);  // names of the files there, both updated and shipped, sorted
bool isSafePath(std::string_view path);                  // whether a relative path stays below its folder on every platform
std::string updateFolder();
std::string userFolder();  // updateFolder() and userFolder() return "" if the game has no user folder, as in most tests
std::optional<std::string> readFromDisk(const std::string& diskPath);
bool writeAtomically(const std::string& diskPath, std::string_view bytes);  // writes a temporary file and renames it
std::string temporaryPath(const std::string& diskPath);  // the name of writeAtomically()'s temporary file, different in each process
void setFolders(std::string data, std::string user);     // for the application: sets the folders of the game and of the user
}  // namespace files
