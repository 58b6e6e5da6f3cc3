#include "engine/services/files.h"

#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <set>
#include <sstream>

#include "engine/base/log.h"
#include "engine/base/md5.h"

namespace fs = std::filesystem;

namespace files {
namespace {
std::string shipped = ".";
std::string user;

// Where a file may be on the disk: first in the update folder, then among the shipped files.
std::vector<std::string> places(std::string_view path) {
  if (!below(path)) {
    if (!path.empty()) logOnce("path " + std::string(path), "refused path: " + std::string(path));
    return {};
  }
  std::vector<std::string> all;
  if (!user.empty()) all.push_back(updateFolder() + "/" + std::string(path));
  all.push_back(shipped + "/" + std::string(path));
  return all;
}

std::string listOf(const std::string& folder) { return folder + "/updated.txt"; }

std::string noteOf(const std::string& path, const std::string& place) { return md5(readPlace(place).value_or("")) + " " + path; }

// Whether this file comes from an update. A file that the player has changed since the update counts as the player's own.
bool isBrought(const std::set<std::string>& notes, const std::string& path, const std::string& place) {
  return notes.contains(noteOf(path, place));
}

std::set<std::string> notesIn(const std::string& folder) {
  std::istringstream lines(readPlace(listOf(folder)).value_or(""));
  std::set<std::string> notes;
  for (std::string line; std::getline(lines, line);) notes.insert(line);
  return notes;
}

std::string brokenMark() { return updateFolder() + "/broken.txt"; }

// Names the formats that the game can read, because a player may have added a file that only other programs can read.
std::string_view whatItMayBe(std::string_view path) {
  if (path.ends_with(".png") || path.ends_with(".jpg")) return " A picture is a PNG, or a JPEG in RGB or grey.";
  if (path.ends_with(".mp3")) return " A sound is MP3, Ogg, FLAC or WAV, in mono or stereo.";
  if (path.ends_with(".ttc")) return " A font is TrueType or OpenType.";
  return "";
}
}  // namespace

bool below(std::string_view path) {
  if (path.empty() || path.front() == '/') return false;
  for (char c : path)
    if (static_cast<unsigned char>(c) < ' ' || c == '\\' || c == ':') return false;
  for (size_t from = 0; from <= path.size();) {
    size_t to = std::min(path.find('/', from), path.size());
    if (path.substr(from, to - from) == "..") return false;
    from = to + 1;
  }
  return true;
}

std::optional<std::string> read(std::string_view path) {
  std::string found = place(path);
  return found.empty() ? std::nullopt : readPlace(found);
}

std::optional<std::string> readPlace(const std::string& place) {
  std::FILE* file = std::fopen(place.c_str(), "rb");
  if (!file) return {};
  std::error_code error;
  auto size = fs::file_size(place, error);
  bool fits = !error && size <= MOST_BYTES;
  std::string bytes(fits ? size : 0, '\0');
  bool whole = fits && std::fread(bytes.data(), 1, bytes.size(), file) == bytes.size();
  std::fclose(file);
  return whole ? std::optional(std::move(bytes)) : std::nullopt;
}

bool isUpdated(std::string_view path) {
  std::error_code error;
  return !user.empty() && below(path) && fs::is_regular_file(updateFolder() + "/" + std::string(path), error);
}

bool exists(std::string_view path) { return !place(path).empty(); }

bool dropUpdated(std::string_view path) {
  std::error_code error;
  auto copies = places(path);
  if (copies.size() < 2 || !fs::is_regular_file(copies[0], error)) return false;
  fs::rename(copies[0], copies[0] + ".broken", error);  // not deleted, because it may be a player's own work
  if (error) return false;
  logLine(copies[0] + " cannot be read: put aside as .broken." + std::string(whatItMayBe(path)));
  writeWhole(brokenMark(), path);
  return true;
}

bool updateWasBroken() { return !user.empty() && readPlace(brokenMark()); }

bool noteUpdated(const std::string& folder, std::string_view notes) {
  return writeWhole(listOf(folder), readPlace(listOf(folder)).value_or("") + std::string(notes));
}

bool noteUpdated(const std::string& folder, const std::string& from, const std::vector<std::string>& paths) {
  std::set<std::string> known = notesIn(folder);
  std::string notes;
  std::error_code error;
  for (const std::string& path : paths) {
    notes += noteOf(path, from + "/" + path) + '\n';
    std::string place = folder + "/" + path;
    if (!fs::is_regular_file(place, error) || isBrought(known, path, place)) continue;
    fs::rename(place, place + ".own", error);
    logLine("an update replaces " + place + ": put aside as .own.");
  }
  return noteUpdated(folder, notes);
}

void dropUpdate() {
  if (user.empty()) return;
  std::error_code error;
  std::set<std::string> notes = notesIn(updateFolder());
  for (const std::string& note : notes) {
    size_t blank = note.find(' ');
    std::string path = note.substr(blank + 1), place = updateFolder() + "/" + path;
    if (!below(path)) continue;
    if (isBrought(notes, path, place)) fs::remove(place, error);
    else if (blank == note.npos) fs::rename(place, place + ".own", error);  // no checksum to compare, so it may be the player's own
  }
  for (const std::string& note : {listOf(updateFolder()), brokenMark()}) fs::remove(note, error);
}

std::string place(std::string_view path) {
  std::error_code error;
  for (const std::string& place : places(path))
    if (fs::is_regular_file(place, error)) return place;
  return {};
}

std::vector<std::string> list(std::string_view folder) {
  std::set<std::string> names;
  std::error_code error;
  for (const std::string& place : places(folder.empty() ? "." : folder))
    for (fs::directory_iterator at(place, error), end; !error && at != end; at.increment(error))
      names.insert(at->path().filename().string());
  return {names.begin(), names.end()};
}

std::string updateFolder() { return user.empty() ? "" : user + "/update"; }
std::string userFolder() { return user; }

std::string aside(const std::string& place) { return place + "." + std::to_string(getpid()) + ".part"; }

bool writeWhole(const std::string& place, std::string_view bytes) {
  std::error_code error;
  fs::create_directories(fs::path(place).parent_path(), error);
  std::string part = aside(place);
  std::FILE* file = std::fopen(part.c_str(), "wb");
  bool written =
      file && std::fwrite(bytes.data(), 1, bytes.size(), file) == bytes.size() && std::fflush(file) == 0 && fsync(fileno(file)) == 0;
  if (file) written = std::fclose(file) == 0 && written;
  if (written) fs::rename(part, place, error);
  if (written && !error) return true;
  logLine("cannot write " + place + ": " + (error ? error.message() : std::generic_category().message(errno)));
  fs::remove(part, error);
  return false;
}

void folders(std::string data, std::string own) {
  shipped = data.empty() ? "." : std::move(data);
  user = std::move(own);
}
}  // namespace files
