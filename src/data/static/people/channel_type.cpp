/*
 * Sorts chat lines into tabs and chooses a channel's name and colour markup. The functions are
 * independent switches without shared state, and a number that has no case gets a neutral answer:
 * hidden, nameless or white.
 */
#include "data/static/people/channel_type.h"

#include "core/texts.h"

namespace ChannelType {

bool isInFilter(int tab, int channel) {
  switch (tab) {
    // SPEAKER lines show under two tabs, this one and their own.
    case WORLD: return channel == SYSTEM_NOTICE || channel == WORLD_NOTICE || channel == WORLD || channel == SPEAKER;
    case CLUB: return channel == CLUB_NOTICE || channel == CLUB;
    case TEAM: return channel == TEAM_NOTICE || channel == TEAM;
    case SPEAKER:
    // SYSTEM_NOTICE does not match here; it shows under WORLD.
    case SYSTEM: return channel == tab;
  }
  // PRIVATE as a tab, for example, matches nothing, not even its own channel.
  return false;
}

std::string getChannelName(int channel) {
  switch (channel) {
    case WORLD: return texts("ChannelType.text1");
    case WORLD_NOTICE:
    case TEAM_NOTICE:
    case CLUB_NOTICE: return texts("ChannelType.text2");
    case CLUB: return texts("ChannelType.text3");
    case TEAM: return texts("ChannelType.text4");
    case NEARLY: return texts("ChannelType.text5");
    case SPEAKER: return texts("ChannelType.text6");
    case SYSTEM_NOTICE: return texts("ChannelType.text8");
  }
  return {};
}

std::string_view getChannelColor(int channel) {
  switch (channel) {
    case WORLD: return "[0x2FECDC]";
    case WORLD_NOTICE:
    case TEAM_NOTICE:
    case CLUB_NOTICE:
    case SYSTEM_NOTICE: return "[0xFFF45C]";
    case CLUB: return "[0x00E820]";
    case TEAM: return "[0xB4F000]";
    case NEARLY: return "[0x88DCE1]";
    case SPEAKER: return "[0xFFE500]";
    case PRIVATE: return "[0xCCFFFF]";
  }
  return "[0xFFFFFF]";
}

}  // namespace ChannelType
