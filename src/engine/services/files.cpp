/*
 * Turns relative game paths into files on the disk, where a copy in the update folder hides the
 * shipped one. Lookups by such a path go through diskPaths(), which refuses unsafe paths and sets
 * the search order. Two text files in the update folder keep state between runs: updated.txt lists
 * checksums and paths of updated files, and broken.txt marks that an updated file was put aside.
 * The two folder names are globals without a lock, so setFolders() must run before other threads
 * look up files.
 */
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
std::vector<std::string> diskPaths(std::string_view path) {
  if (!isSafePath(path)) {
    if (!path.empty()) logOnce("path " + std::string(path), "refused path: " + std::string(path));
    return {};
  }
  // With a user folder there are two entries and the first is the update copy; without one there
  // is a single entry. disableUpdatedFile() relies on this.
  std::vector<std::string> paths;
  if (!user.empty()) paths.push_back(updateFolder() + "/" + std::string(path));
  paths.push_back(shipped + "/" + std::string(path));
  return paths;
}

std::string notesPath(const std::string& folder) { return folder + "/updated.txt"; }

// A file that cannot be read gets the checksum of empty content, so callers that care must check
// that it exists.
std::string checksumNote(const std::string& path, const std::string& diskPath) {
  return md5(readFromDisk(diskPath).value_or("")) + " " + path;
}

// Whether this file comes from an update. A file that the player has changed since the update counts as the player's own.
bool isFromUpdate(const std::set<std::string>& notes, const std::string& path, const std::string& diskPath) {
  return notes.contains(checksumNote(path, diskPath));
}

// Updates append to the notes, so one path may occur with several checksums. A file that matches
// one of them counts as updated, even if it is from an earlier update.
std::set<std::string> readNotes(const std::string& folder) {
  std::istringstream lines(readFromDisk(notesPath(folder)).value_or(""));
  std::set<std::string> notes;
  for (std::string line; std::getline(lines, line);) notes.insert(line);
  return notes;
}

std::string brokenMarkPath() { return updateFolder() + "/broken.txt"; }

// Names the formats that the game can read, because a player may have added a file that only other programs can read.
std::string_view formatAdvice(std::string_view path) {
  if (path.ends_with(".png") || path.ends_with(".jpg")) return " A picture is a PNG, or a JPEG in RGB or grey.";
  if (path.ends_with(".mp3")) return " A sound is MP3, Ogg, FLAC or WAV, in mono or stereo.";
  if (path.ends_with(".ttc")) return " A font is TrueType or OpenType.";
  return "";
}
}  // namespace

bool isSafePath(std::string_view path) {
  if (path.empty() || path.front() == '/') return false;
  for (char c : path)
    if (static_cast<unsigned char>(c) < ' ' || c == '\\' || c == ':') return false;
  // Checks the parts between slashes. For "a/.." the parts are "a" (0 to 1) and ".." (2 to 4), so
  // it is refused, while "a..b" passes. The `<=` lets `from` reach the end after a final slash,
  // where substr() still works and gives an empty part.
  for (size_t from = 0; from <= path.size();) {
    size_t to = std::min(path.find('/', from), path.size());
    if (path.substr(from, to - from) == "..") return false;
    from = to + 1;
  }
  return true;
}

std::optional<std::string> read(std::string_view path) {
  std::string fullPath = diskPath(path);
  return fullPath.empty() ? std::nullopt : readFromDisk(fullPath);
}

// An empty file gives an empty string; a missing, oversized or incompletely read one gives
// nullopt. A folder also ends as nullopt, because it has no file size.
std::optional<std::string> readFromDisk(const std::string& diskPath) {
  std::FILE* file = std::fopen(diskPath.c_str(), "rb");
  if (!file) return {};
  std::error_code error;
  auto size = fs::file_size(diskPath, error);
  bool hasValidSize = !error && size <= MAX_FILE_BYTES;
  std::string bytes(hasValidSize ? size : 0, '\0');
  bool isComplete = hasValidSize && std::fread(bytes.data(), 1, bytes.size(), file) == bytes.size();
  std::fclose(file);
  return isComplete ? std::optional(std::move(bytes)) : std::nullopt;
}

bool isUpdated(std::string_view path) {
  std::error_code error;
  return !user.empty() && isSafePath(path) && fs::is_regular_file(updateFolder() + "/" + std::string(path), error);
}

bool exists(std::string_view path) { return !diskPath(path).empty(); }

bool disableUpdatedFile(std::string_view path) {
  std::error_code error;
  auto copies = diskPaths(path);
  if (copies.size() < 2 || !fs::is_regular_file(copies[0], error)) return false;
  // If the rename fails, the result is false, so that readAndParse() does not parse the same
  // broken file twice.
  fs::rename(copies[0], copies[0] + ".broken", error);  // not deleted, because it may be a player's own work
  if (error) return false;
  logLine(copies[0] + " cannot be read: put aside as .broken." + std::string(formatAdvice(path)));
  writeAtomically(brokenMarkPath(), path);
  return true;
}

// Without a user folder the mark's path would begin at the root of the disk, hence the first
// check.
bool hasBrokenUpdate() { return !user.empty() && readFromDisk(brokenMarkPath()); }

// Adds to the existing notes by writing the whole file anew. `notes` should end with a line break,
// because none is added before the next record.
bool recordUpdatedFiles(const std::string& folder, std::string_view notes) {
  return writeAtomically(notesPath(folder), readFromDisk(notesPath(folder)).value_or("") + std::string(notes));
}

bool recordUpdatedFiles(const std::string& folder, const std::string& from, const std::vector<std::string>& paths) {
  std::set<std::string> known = readNotes(folder);
  std::string notes;
  std::error_code error;
  for (const std::string& path : paths) {
    // The checksum is taken from the new file in `from`, since the old one may still be in
    // `folder`. `known` holds the notes from before this update, so it tells whether that old file
    // is the player's.
    notes += checksumNote(path, from + "/" + path) + '\n';
    std::string diskPath = folder + "/" + path;
    if (!fs::is_regular_file(diskPath, error) || isFromUpdate(known, path, diskPath)) continue;
    fs::rename(diskPath, diskPath + ".own", error);
    logLine("an update replaces " + diskPath + ": put aside as .own.");
  }
  return recordUpdatedFiles(folder, notes);
}

void removeUpdate() {
  if (user.empty()) return;
  std::error_code error;
  std::set<std::string> notes = readNotes(updateFolder());
  for (const std::string& note : notes) {
    // The first blank ends the checksum, so a path may contain blanks. In a line without one, npos
    // + 1 is 0 and the whole line is the path.
    size_t blank = note.find(' ');
    std::string path = note.substr(blank + 1);
    std::string diskPath = updateFolder() + "/" + path;
    if (!isSafePath(path)) continue;
    if (isFromUpdate(notes, path, diskPath)) fs::remove(diskPath, error);
    else if (blank == note.npos) fs::rename(diskPath, diskPath + ".own", error);  // no checksum to compare, so it may be the player's own
  }
  // The notes go last, so that a removal which was interrupted can be repeated.
  for (const std::string& note : {notesPath(updateFolder()), brokenMarkPath()}) fs::remove(note, error);
}

std::string diskPath(std::string_view path) {
  std::error_code error;
  for (const std::string& diskPath : diskPaths(path))
    if (fs::is_regular_file(diskPath, error)) return diskPath;
  return {};
}

std::vector<std::string> list(std::string_view folder) {
  std::set<std::string> names;
  std::error_code error;
  // An empty folder name becomes ".", because isSafePath() refuses an empty path. The set merges
  // names that occur in both folders.
  for (const std::string& diskPath : diskPaths(folder.empty() ? "." : folder))
    for (fs::directory_iterator at(diskPath, error), end; !error && at != end; at.increment(error))
      names.insert(at->path().filename().string());
  return {names.begin(), names.end()};
}

std::string updateFolder() { return user.empty() ? "" : user + "/update"; }
std::string userFolder() { return user; }

std::string temporaryPath(const std::string& diskPath) { return diskPath + "." + std::to_string(getpid()) + ".part"; }

bool writeAtomically(const std::string& diskPath, std::string_view bytes) {
  std::error_code error;
  fs::create_directories(fs::path(diskPath).parent_path(), error);
  std::string temporary = temporaryPath(diskPath);
  std::FILE* file = std::fopen(temporary.c_str(), "wb");
  // The bytes must be on the disk before the rename. Otherwise a power failure could leave the
  // final name with incomplete content.
  bool isWritten =
      file && std::fwrite(bytes.data(), 1, bytes.size(), file) == bytes.size() && std::fflush(file) == 0 && fsync(fileno(file)) == 0;
  // Closes the file even after a failed write, and counts a failed close as a failed write.
  bool isClosed = file && std::fclose(file) == 0;
  isWritten = isWritten && isClosed;
  if (isWritten) fs::rename(temporary, diskPath, error);
  if (isWritten && !error) return true;
  logLine("cannot write " + diskPath + ": " + (error ? error.message() : std::generic_category().message(errno)));
  fs::remove(temporary, error);
  return false;
}

void setFolders(std::string data, std::string userFolder) {
  // An empty name would make the paths start at the root of the disk, so the current folder is
  // used.
  shipped = data.empty() ? "." : std::move(data);
  user = std::move(userFolder);
}
}  // namespace files
