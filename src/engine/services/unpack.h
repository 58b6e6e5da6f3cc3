#pragma once
// Unpacks an untrusted archive. It may only contain regular files below res/. If any file is refused or damaged, none is installed.
#include <string>

struct UnpackProblem {
  std::string why;        // "" = no problem
  bool isOfDisk = false;  // whether the disk is at fault, not the archive
};

// Unpacks everything into the temporary folder first, then moves it to `folder`.
UnpackProblem unpackInto(const std::string& zip, const std::string& temporaryFolder, const std::string& folder);
