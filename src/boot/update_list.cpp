/*
 * Turns the two text files of the update service into addresses and packets, and picks the packets
 * to install. Malformed packet names are dropped without an error. However, readUpdateList() keeps
 * a required kind in missingKinds until a well-formed line of that kind is found, so a caller can
 * tell an incomplete file. newerPackets() then compares the list with the installed versions.
 */
#include "boot/update_list.h"

#include <algorithm>
#include <map>

#include "core/game_config.h"
#include "core/split.h"
#include "engine/base/find.h"

namespace {
constexpr const char* NO_SDK = "-1";
constexpr const char* OTHER_CHANNELS = "0";
constexpr int BACKUP_KEY_OFFSET = 20000;  // key of a backup address minus key of its main address
constexpr size_t MAX_DIGITS = 9;

// Packet names become parts of URLs, so only a letter followed by digits is accepted.
std::optional<UpdatePacket> parsePacket(std::string_view name, char kind) {
  // The minimum keeps substr() from throwing on an empty name.
  std::string_view digits = name.substr(std::min<size_t>(1, name.size()));
  bool hasLetter = !name.empty() && ((name[0] >= 'a' && name[0] <= 'z') || (name[0] >= 'A' && name[0] <= 'Z'));
  // Nine digits fit an int, since 999999999 is below 2147483647. This check also ensures that
  // toNumber() below gets digits only.
  if (!hasLetter || digits.empty() || digits.size() > MAX_DIGITS || digits.find_first_not_of("0123456789") != digits.npos) return {};
  return UpdatePacket{kind, static_cast<int>(*toNumber(digits)), std::string(name)};
}

std::vector<UpdatePacket> parsePackets(const std::vector<std::string>& names, char kind) {
  std::vector<UpdatePacket> packets;
  for (const std::string& name : names)
    if (auto packet = parsePacket(name, kind)) packets.push_back(*packet);
  return packets;
}

std::vector<UpdatePacket> parseAdditions(const std::vector<std::string>& names, char kind) {
  auto additions = parsePackets(names, kind);
  // Counted after malformed names are dropped: of three names with one malformed, the others
  // become 1 and 2 of 2.
  for (auto [number, addition] : numbered(additions)) {
    addition.number = number;
    addition.count = static_cast<int>(additions.size());
  }
  return additions;
}
}  // namespace

std::vector<std::string> updateAddresses(std::string_view file, int sdkId) {
  std::map<std::string, std::string> addresses;
  for (const std::string& line : splitString(file, "\r\n")) {
    auto pieces = splitString(line, "#");
    // Other lines are ignored. If a key occurs twice, the later line wins.
    if (pieces.size() == 2) addresses[pieces[0]] = pieces[1];
  }
  std::string key = isRealSdk(sdkId) ? std::to_string(sdkId) : NO_SDK;
  // Only a real channel falls back to the common entry; NO_SDK does not.
  if (key != NO_SDK && !addresses.contains(key)) key = OTHER_CHANNELS;
  std::vector<std::string> known;
  // The backup belongs to the key finally chosen: 20035 for channel 35 if that is listed,
  // otherwise 20000 for the common entry. Either address may be absent.
  for (const std::string& each : {key, std::to_string(*toNumber(key) + BACKUP_KEY_OFFSET)})
    if (auto* address = findIn(addresses, each)) known.push_back(*address);
  return known;
}

UpdateList readUpdateList(std::string_view file) {
  UpdateList list;
  list.missingKinds = "cdf";
  for (const std::string& line : splitString(file, "\r\n")) {
    char kind = line[0];
    auto pieces = splitString(line, ",");
    switch (kind) {
      // An empty list, unlike nullopt, says that the file mentions reviews but names no version.
      case 'p': list.reviewed.emplace(); break;
      case 'h':
        list.reviewed.emplace();
        // Drops the first character of each piece, so "h539" is stored as "539".
        for (const std::string& piece : pieces) list.reviewed->push_back(piece.substr(1));
        break;
      case 'c':
      case 'd':
      case 'f':
      case 'u':
        if (auto packet = parsePacket(line, kind)) {
          list.packets.push_back(*packet);
          std::erase(list.missingKinds, kind);
        }
        break;
      // These packets keep the kind 'v', whatever letter their own names start with.
      case 'v': std::ranges::copy(parsePackets(pieces, kind), std::back_inserter(list.packets)); break;
      case 'a': list.additions = parseAdditions(pieces, kind); break;
    }
  }
  return list;
}

std::vector<UpdatePacket> newerPackets(const UpdateList& list, int sdkId, int resVersion, int additionVersion) {
  std::vector<UpdatePacket> newer;
  constexpr int SDKS_WITH_ADDITIONS[] = {35, 56, TAIWAN_SDK_ID};
  bool takesAdditions = contains(SDKS_WITH_ADDITIONS, sdkId);
  for (const UpdatePacket& packet : list.additions)
    if (takesAdditions && packet.version > additionVersion) newer.push_back(packet);
  // Additions stay in front in the order of the file, and only what follows is sorted. A count is
  // kept because push_back() may invalidate iterators.
  auto additions = static_cast<std::ptrdiff_t>(newer.size());
  for (const UpdatePacket& packet : list.packets)
    if (sdkId != 0 && packet.version > resVersion) newer.push_back(packet);
  // Stable, so packets of the same version keep the order of the file: d540, c539, d539 become
  // c539, d539, d540.
  std::stable_sort(newer.begin() + additions, newer.end(), [](auto& a, auto& b) { return a.version < b.version; });
  return newer;
}
