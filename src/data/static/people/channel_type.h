#pragma once
#include <array>
#include <string>
#include <string_view>

// The channels of chat lines. Chat messages use only numbers up to 100. The client gives the higher ones to notices and other news.
namespace ChannelType {

enum : int {
  WORLD = 1,
  CLUB = 3,
  TEAM = 4,
  NEARLY = 5,
  SPEAKER = 6,
  ALLIANCE = 7,
  FRIEND = 8,
  GRIDDLE = 9,
  SYSTEM = 99,
  PRIVATE = 100,
  EVENT = 201,
  SYSTEM_NOTICE = 901,
  WORLD_NOTICE = 902,
  CLUB_NOTICE = 904,
  TEAM_NOTICE = 905,
};

inline constexpr std::array<int, 5> CHANNELLIST = {WORLD, CLUB, TEAM, SPEAKER, SYSTEM};  // the tabs of the chat window

bool isInFilter(int tab, int channel);          // whether the tab shows the channel
std::string getChannelName(int channel);        // "" for channels whose lines show no name
std::string_view getChannelColor(int channel);  // as markup, such as "[0x2FECDC]"

}  // namespace ChannelType
