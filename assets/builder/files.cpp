/*
 * Reads, writes, finds and hashes files for the build steps, and spreads work over threads. Hashes
 * decide whether a step runs again, so they must depend only on names and contents. Writing goes
 * through a temporary file, and a failed write ends the program.
 */
#include "builder/files.h"

#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <fstream>
#include <iostream>
#include <sstream>
#include <thread>

void fail(const fs::path& file, std::string_view reason) {
  std::cerr << file.string() << ": " << reason << "\n";
  std::exit(1);
}

void warn(const fs::path& file, std::string_view reason) { std::cerr << "warning: " << file.string() << ": " << reason << "\n"; }

std::string readFile(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  std::ostringstream bytes;
  if (in) bytes << in.rdbuf();
  return bytes.str();
}

void writeIfChanged(const fs::path& file, std::string_view bytes) {
  if (fs::exists(file) && readFile(file) == bytes) return;
  fs::create_directories(file.parent_path());
  // Renamed at the end, so that an interruption or a full disk leaves no incomplete file.
  fs::path temporary = file.string() + ".part";
  std::ofstream out(temporary, std::ios::binary);
  out.write(bytes.data(), std::streamsize(bytes.size()));
  // Flushing before the rename reveals a write error while the old file is still in place.
  if (!out.flush()) fail(file, "cannot be written");
  out.close();
  fs::rename(temporary, file);
}

std::vector<fs::path> findFiles(const fs::path& folder, std::string_view endings) {
  std::vector<fs::path> files;
  if (!fs::is_directory(folder)) return files;
  for (auto& entry : fs::recursive_directory_iterator(folder)) {
    std::string ending = entry.path().extension().string();
    if (entry.is_regular_file() && !ending.empty() && endings.find(ending) != endings.npos) files.push_back(entry.path());
  }
  // Directory iteration has no fixed order, and hashOfFiles() gives another result for another
  // order.
  std::sort(files.begin(), files.end());
  return files;
}

void removeFilesExcept(const fs::path& folder, const std::set<fs::path>& stems) {
  for (auto& file : findFiles(folder, ".jpg .mp3"))
    if (!stems.contains(file.stem())) fs::remove(file);
}

uint64_t hashOf(std::string_view bytes, uint64_t start) {
  for (unsigned char c : bytes) start = (start ^ c) * 1099511628211u;
  return start;
}

// Chains name and content of each file through `start`, so renaming a file changes the hash too.
uint64_t hashOfFiles(const fs::path& folder, std::string_view endings, std::string_view except) {
  uint64_t hash = hashOf("");
  for (auto& file : findFiles(folder, endings))
    if (file.filename() != except) hash = hashOf(readFile(file), hashOf(file.filename().string(), hash));
  return hash;
}

void runInParallel(size_t count, const std::function<void(size_t)>& work) {
  std::atomic<size_t> next = 0;
  std::vector<std::jthread> workers;
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
    workers.emplace_back([&] {
      // The shared counter hands out each index once. The jthreads join when `workers` is
      // destroyed, so the function returns after the last job.
      for (size_t job = next++; job < count; job = next++) work(job);
    });
}
