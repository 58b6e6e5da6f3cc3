#pragma once
// Creates a zip archive in memory.
#include <sys/stat.h>

#include <cstdint>
#include <string>
#include <vector>

struct ZipFile {
  std::string name, text;
  uint32_t kind = S_IFREG | 0755;
  bool isCompressed = false;  // false: stored without compression, so that a test can change its bytes
};
std::string createZip(const std::vector<ZipFile>& files);
