#pragma once
// Unpacks a packet from outside: whole or not at all, plain files only, none of them beside the folder.
#include <string>

// Everything goes to the folder `aside` first. "" = done; otherwise why not.
std::string unpackInto(const std::string& zip, const std::string& aside, const std::string& folder);
