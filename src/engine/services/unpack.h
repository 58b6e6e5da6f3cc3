#pragma once
// Unpacks an untrusted archive. It may only contain regular files below res/. If any file is refused or damaged, none is installed.
#include <string>

struct UnpackProblem {
  std::string why;      // "" = no problem
  bool ofDisk = false;  // whether the disk is at fault, not the archive
};

// Unpacks everything into the folder `aside` first, then moves it to `folder`.
UnpackProblem unpackInto(const std::string& zip, const std::string& aside, const std::string& folder);
