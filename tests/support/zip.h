#pragma once
// A packet made in memory.
#include <sys/stat.h>

#include <cstdint>
#include <string>
#include <vector>

struct ZipFile {
  std::string name, text;
  uint32_t kind = S_IFREG | 0755;
  bool packed = false;  // else a test finds the bytes
};
std::string zipOf(const std::vector<ZipFile>& files);
