#pragma once
// What the update service offers. It is read from two text files.
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct UpdatePacket {
  char kind = 0;
  int version = 0;
  std::string name;  // one letter and digits: "c539"
  // For additions:
  int number = 0;  // in the list, counted from 1
  int count = 0;   // length of the list
};

// Reads "url.txt". Returns the address for the distribution channel `sdkId`, then its backup. If the result is empty, there are no updates.
std::vector<std::string> updateAddresses(std::string_view file, int sdkId);

// The contents of "version.txt", in the order of the file. Additions are update packets for a few distribution channels, with
// version numbers of their own.
struct UpdateList {
  std::vector<UpdatePacket> packets, additions;
  std::optional<std::vector<std::string>> reviewed;  // versions that a store is reviewing; nullopt if the file says nothing about reviews
  std::string missingKinds;  // letters of the required packet kinds that the file lacks, because it was cut off; "" = complete
};
UpdateList readUpdateList(std::string_view file);

// The update packets that are newer than the installed versions, in the order of installation.
std::vector<UpdatePacket> newerPackets(const UpdateList& list, int sdkId, int resVersion, int additionVersion);
