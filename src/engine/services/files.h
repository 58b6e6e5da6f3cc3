#pragma once
// Files of the game. Paths such as "res/..." are searched in the update folder first, then in the shipped one.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace files {
constexpr uint64_t MOST_BYTES = 64 << 20;  // of a file: all are read whole

std::optional<std::string> read(std::string_view path);  // absolute paths and ".." are refused
bool exists(std::string_view path);
bool isUpdated(std::string_view path);  // it lies in the update folder
// Puts the updated copy of a broken file aside, so that the shipped one counts again. False: there is none.
bool dropUpdated(std::string_view path);
bool updateWasBroken();  // a file was dropped since dropUpdate()
// The update folder notes what updates bring: a newer build drops that, and what players have put there stays.
bool noteUpdated(const std::string& folder, std::string_view notes);
// The same for files that still lie in another folder. What a player has drawn in their places is put aside.
bool noteUpdated(const std::string& folder, const std::string& from, const std::vector<std::string>& paths);
void dropUpdate();
// What `parse` makes of a file, or of the shipped one where that comes out as false.
template <class Parse>
auto readSound(std::string_view path, Parse parse) {
  auto result = parse(read(path).value_or(""));
  return result || !dropUpdated(path) ? result : parse(read(path).value_or(""));
}
std::string place(std::string_view path);                // where it lies on the disk; "" = nowhere
std::vector<std::string> list(std::string_view folder);  // names in it, sorted, from both folders
bool below(std::string_view path);                       // a relative path that stays below its folder on every platform
std::string updateFolder();
std::string userFolder();                                           // both "" until the application has started
std::optional<std::string> readPlace(const std::string& place);     // these two take a place on the disk, not a path of the game
bool writeWhole(const std::string& place, std::string_view bytes);  // written aside and renamed
std::string aside(const std::string& place);                        // where this process writes a file before it takes its place
void folders(std::string data, std::string user);                   // for the application: where it all lies
}  // namespace files
