#pragma once
// What the update service offers, as its two text files tell.
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct UpdatePacket {
  char kind = 0;
  int version = 0;
  std::string name;          // one letter and digits: "c539"
  int index = 0, count = 0;  // of an addition: its place in the list, from 1, and the length of the list
};

// "url.txt": the address for this channel, then the backup. None: there is nothing to update from.
std::vector<std::string> updateAddresses(std::string_view file, int sdkId);

// "version.txt", in the order of the file.
struct UpdateList {
  std::vector<UpdatePacket> packets, additions;
  std::optional<std::vector<std::string>> reviewed;  // versions that a store is reviewing; none = the file does not speak of them
  std::string missing;                               // kinds that must be there and are not: the file was cut off
};
UpdateList readUpdateList(std::string_view file);

// What is newer than what is installed, in the order of installing.
std::vector<UpdatePacket> newerPackets(const UpdateList& list, int sdkId, int resVersion, int additionVersion);
