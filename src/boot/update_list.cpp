#include "boot/update_list.h"

#include <algorithm>
#include <map>

#include "core/split.h"

namespace {
constexpr const char* NO_SDK = "-1";
constexpr const char* OTHER_CHANNELS = "0";
constexpr int BACKUP_KEY_OFFSET = 20000;  // key of a backup address minus key of its main address
constexpr size_t MAX_DIGITS = 9;

// Packet names become parts of URLs, so only a letter followed by digits is accepted.
std::optional<UpdatePacket> parsePacket(std::string_view name, char kind) {
  std::string_view digits = name.substr(std::min<size_t>(1, name.size()));
  bool letter = !name.empty() && ((name[0] >= 'a' && name[0] <= 'z') || (name[0] >= 'A' && name[0] <= 'Z'));
  if (!letter || digits.empty() || digits.size() > MAX_DIGITS || digits.find_first_not_of("0123456789") != digits.npos) return {};
  return UpdatePacket{kind, static_cast<int>(*toNumber(digits)), std::string(name)};
}
}  // namespace

std::vector<std::string> updateAddresses(std::string_view file, int sdkId) {
  std::map<std::string, std::string> addresses;
  for (const std::string& line : splitString(file, "\r\n")) {
    auto pieces = splitString(line, "#");
    if (pieces.size() == 2) addresses[pieces[0]] = pieces[1];
  }
  std::string key = sdkId == 0 || sdkId == 9999999 ? NO_SDK : std::to_string(sdkId);
  if (key != NO_SDK && !addresses.contains(key)) key = OTHER_CHANNELS;
  std::vector<std::string> known;
  for (const std::string& each : {key, std::to_string(*toNumber(key) + BACKUP_KEY_OFFSET)})
    if (auto address = addresses.find(each); address != addresses.end()) known.push_back(address->second);
  return known;
}

UpdateList readUpdateList(std::string_view file) {
  UpdateList list;
  list.missing = "cdf";
  for (const std::string& line : splitString(file, "\r\n")) {
    char kind = line[0];
    auto pieces = splitString(line, ",");
    if (kind == 'p') list.reviewed.emplace();
    if (kind == 'h') {
      list.reviewed.emplace();
      for (const std::string& piece : pieces) list.reviewed->push_back(piece.substr(1));
    }
    if (kind == 'c' || kind == 'd' || kind == 'f' || kind == 'u') {
      auto packet = parsePacket(line, kind);
      if (!packet) continue;
      list.packets.push_back(*packet);
      std::erase(list.missing, kind);
    }
    if (kind == 'v')
      for (const std::string& piece : pieces)
        if (auto packet = parsePacket(piece, kind)) list.packets.push_back(*packet);
    if (kind == 'a') {
      list.additions.clear();
      for (const std::string& piece : pieces)
        if (auto packet = parsePacket(piece, kind)) list.additions.push_back(*packet);
      for (size_t i = 0; i < list.additions.size(); ++i) {
        list.additions[i].index = static_cast<int>(i) + 1;
        list.additions[i].count = static_cast<int>(list.additions.size());
      }
    }
  }
  return list;
}

std::vector<UpdatePacket> newerPackets(const UpdateList& list, int sdkId, int resVersion, int additionVersion) {
  std::vector<UpdatePacket> newer;
  bool takesAdditions = sdkId == 56 || sdkId == 35 || sdkId == 32;
  for (const UpdatePacket& packet : list.additions)
    if (takesAdditions && packet.version > additionVersion) newer.push_back(packet);
  auto additions = static_cast<std::ptrdiff_t>(newer.size());
  for (const UpdatePacket& packet : list.packets)
    if (sdkId != 0 && packet.version > resVersion) newer.push_back(packet);
  std::stable_sort(newer.begin() + additions, newer.end(), [](auto& a, auto& b) { return a.version < b.version; });
  return newer;
}
