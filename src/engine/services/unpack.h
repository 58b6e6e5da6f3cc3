#pragma once
// Unpacks an untrusted archive: all or nothing, regular files below res/ only.
#include <string>

struct UnpackProblem {
  std::string why;      // "" = none
  bool ofDisk = false;  // which says nothing about the packet
};

// Everything goes to the folder `aside` first.
UnpackProblem unpackInto(const std::string& zip, const std::string& aside, const std::string& folder);
