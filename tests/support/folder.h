#pragma once
// A temporary folder for a test. Its destructor deletes the folder and resets the engine's own folders.
#include <stdlib.h>

#include <filesystem>
#include <string>

#include "engine/services/files.h"

class TestFolder {
 public:
  TestFolder() : path_(base() + "/test-XXXXXX") {
    if (!mkdtemp(path_.data())) std::abort();
  }
  TestFolder(const TestFolder&) = delete;
  ~TestFolder() {
    files::setFolders(".", "");
    std::error_code error;
    std::filesystem::remove_all(path_, error);
  }
  std::string operator/(std::string_view name) const { return path_ + "/" + std::string(name); }

 private:
  static std::string base() { return std::filesystem::exists("/dev/shm") ? "/dev/shm" : std::filesystem::temp_directory_path().string(); }
  std::string path_;
};
