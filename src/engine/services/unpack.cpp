#include "engine/services/unpack.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zip.h>

#include <cstdio>
#include <filesystem>
#include <memory>
#include <set>
#include <vector>

#include "engine/base/background.h"
#include "engine/services/files.h"

namespace fs = std::filesystem;

namespace {
constexpr zip_int64_t MAX_PACKET_FILES = 100000;
constexpr uint64_t MAX_UNPACKED_BYTES = uint64_t{4} << 30;  // of all files together

struct Entry {
  zip_uint64_t index;
  std::string name;
  uint64_t size;
};
using Zip = std::unique_ptr<zip_t, void (*)(zip_t*)>;

// Returns the files of an update packet. If the packet has to be refused, `why` gets the reason.
std::vector<Entry> readEntries(zip_t* zip, std::string& why) {
  std::vector<Entry> entries;
  std::set<std::string> names;
  uint64_t bytes = 0;
  zip_int64_t count = zip_get_num_entries(zip, 0);
  if (count > MAX_PACKET_FILES) why = "too many files";
  for (zip_int64_t i = 0; i < count && why.empty(); ++i) {
    zip_stat_t about;
    auto index = static_cast<zip_uint64_t>(i);
    if (zip_stat_index(zip, index, 0, &about) != 0 || !(about.valid & ZIP_STAT_NAME) || !(about.valid & ZIP_STAT_SIZE)) {
      why = "damaged list of files";
      break;
    }
    std::string name = fs::path(about.name).lexically_normal();  // "a//b" and "./a/b" are "a/b"
    zip_uint8_t system = 0;
    zip_uint32_t attributes = 0;
    zip_file_get_external_attributes(zip, index, 0, &system, &attributes);
    uint32_t kind = attributes >> 16 & S_IFMT;  // 0 if the packet was made on a system without file types
    if (about.size <= files::MAX_FILE_BYTES) bytes += about.size;
    if (!files::isSafePath(about.name)) why = "a path that leads outside: " + name;
    else if (kind != 0 && kind != S_IFREG && kind != S_IFDIR) why = "a link or device: " + name;
    else if (about.size > files::MAX_FILE_BYTES || bytes > MAX_UNPACKED_BYTES) why = "too large";
    else if (name == "." || name.back() == '/') continue;
    else if (!name.starts_with("res/")) why = "a file outside res/: " + name;
    else if (!names.insert(name).second) why = "the same name twice: " + name;
    else entries.push_back({index, name, about.size});
  }
  return entries;
}

UnpackProblem cannotWrite(const std::string& path, int reason) {
  return {"cannot write " + path + ": " + std::generic_category().message(reason), true};
}

// Does not compare the checksum, because zip_fread() does so when it reads the last byte.
UnpackProblem unpackFile(zip_t* zip, const Entry& entry, const std::string& path) {
  std::error_code error;
  fs::create_directories(fs::path(path).parent_path(), error);
  std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> from(zip_fopen_index(zip, entry.index, 0), zip_fclose);
  if (!from) return {"cannot read " + entry.name + ": " + zip_strerror(zip)};
  std::FILE* to = std::fopen(path.c_str(), "wb");
  if (!to && error) errno = error.value();  // its folder could not be created
  if (!to && (errno == ENOTDIR || errno == EISDIR || errno == EEXIST)) return {entry.name + " is a file and a folder"};
  if (!to && (errno == ENAMETOOLONG || errno == EINVAL || errno == EILSEQ)) return {"an impossible name: " + entry.name};
  if (!to) return cannotWrite(path, errno);
  std::vector<char> buffer(256 * 1024);
  uint64_t unpackedBytes = 0;
  zip_int64_t count = 0;
  bool isWritten = true;
  while (isWritten && unpackedBytes <= entry.size) {
    count = zip_fread(from.get(), buffer.data(), buffer.size());
    if (count <= 0) break;
    unpackedBytes += static_cast<uint64_t>(count);
    isWritten = std::fwrite(buffer.data(), 1, static_cast<size_t>(count), to) == static_cast<size_t>(count);
  }
  isWritten = isWritten && std::fflush(to) == 0;
  int reason = errno;
  std::fclose(to);
  if (!isWritten) return cannotWrite(path, reason);
  if (count < 0 || unpackedBytes != entry.size) return {"damaged file " + entry.name};
  return {};
}

// Writes all unpacked files to the disk before any is moved to its folder, because otherwise a power cut could leave empty files.
// Flushing each file separately would take minutes.
UnpackProblem flushToDisk(const std::string& folder) {
  int opened = open(folder.c_str(), O_RDONLY);
  if (opened < 0) return {};  // there is no folder if the packet was empty
  int reason = syncfs(opened) == 0 ? 0 : errno;
  close(opened);
  return reason ? cannotWrite(folder, reason) : UnpackProblem{};
}

// Moves a file into `folder`. Removes old files that are now folders, and old folders that are now files.
UnpackProblem moveFile(const fs::path& from, const fs::path& folder, const std::string& name) {
  std::error_code error;
  fs::path parent = folder;
  for (const fs::path& step : fs::path(name).parent_path()) {
    parent /= step;
    if (!fs::is_directory(parent, error)) fs::remove(parent, error);
  }
  fs::create_directories((folder / name).parent_path(), error);
  if (fs::is_directory(folder / name, error)) fs::remove_all(folder / name, error);
  fs::rename(from, folder / name, error);
  return error ? cannotWrite(folder / name, error.value()) : UnpackProblem{};
}
}  // namespace

UnpackProblem unpackInto(const std::string& zip, const std::string& temporaryFolder, const std::string& folder) {
  int code = 0;
  Zip opened(zip_open(zip.c_str(), ZIP_RDONLY | ZIP_CHECKCONS, &code), zip_discard);
  if (!opened) {
    zip_error_t error;
    zip_error_init_with_code(&error, code);
    std::string why = "cannot open " + zip + ": " + zip_error_strerror(&error);
    zip_error_fini(&error);
    return {why};
  }
  UnpackProblem problem;
  std::vector<Entry> entries = readEntries(opened.get(), problem.why);
  std::vector<std::string> names;
  for (const Entry& entry : entries) names.push_back(entry.name);
  std::error_code error;
  fs::remove_all(temporaryFolder, error);
  for (size_t i = 0; i < entries.size() && problem.why.empty(); ++i)
    problem = background::isStopping() ? UnpackProblem{"interrupted"}
                                       : unpackFile(opened.get(), entries[i], temporaryFolder + "/" + entries[i].name);
  if (problem.why.empty()) problem = flushToDisk(temporaryFolder);
  if (problem.why.empty() && !files::recordUpdatedFiles(folder, temporaryFolder, names)) problem = {"cannot write to " + folder, true};
  for (size_t i = 0; i < entries.size() && problem.why.empty(); ++i)
    problem = moveFile(temporaryFolder + "/" + entries[i].name, folder, entries[i].name);
  fs::remove_all(temporaryFolder, error);
  return problem;
}
