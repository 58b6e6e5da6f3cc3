#pragma once
// Unpacks an untrusted archive: all or nothing, regular files only, and none outside the target folder.
#include <string>

// Everything goes to the folder `aside` first. "" = done; otherwise why not.
std::string unpackInto(const std::string& zip, const std::string& aside, const std::string& folder);
