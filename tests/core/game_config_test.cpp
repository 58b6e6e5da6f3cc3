/*
 * Checks how the game's settings are read from a JSON text for different channels, and how a
 * single host replaces the whole server list. The result goes into the global data, so the tests
 * reset it.
 */
#include "core/game_config.h"

#include <gtest/gtest.h>

#include "core/global_data.h"

namespace {
constexpr const char* FILE_TEXT =
    R"({"host": "https://login.example.com/", "ip": "10.0.0.7", "servers": [{"server_id": "7", "title": "S7-a"}],
  "channels": {"21": {"host": "https://other.example.com", "sources": "blue"}, "30": {"sources": "red"}}})";
}

TEST(GameConfig, FollowsTheChannel) {
  struct Case {
    int sdkId;
    const char *host, *sources;
    size_t servers;
  };
  // Channel 21 has a host of its own, 30 falls back to the common one, and both get no servers
  // from the common list. The version address keeps the common host in all four cases, with its
  // final slash not doubled.
  for (auto& each : {Case{0, "https://login.example.com", "", 1}, Case{SELF_UPDATING_SDK_ID, "https://login.example.com", "", 1},
                     Case{21, "https://other.example.com", "blue", 0}, Case{30, "https://login.example.com", "red", 0}}) {
    globalData = {};
    globalData.sdkId = each.sdkId;
    readConfig(FILE_TEXT);
    auto& config = globalData.config;
    EXPECT_EQ(config.serverUrl, each.host + std::string("/game/login_"));
    EXPECT_EQ(config.verUrl, "https://login.example.com/urlconfig/");
    EXPECT_EQ(globalData.sources, each.sources);
    ASSERT_EQ(config.server_list.size(), each.servers);
    // The server names neither address nor port, so it takes the common "ip" and port 6510.
    for (auto& server : config.server_list) EXPECT_EQ(std::pair(server.ip, server.port), std::pair(std::string("10.0.0.7"), 6510));
    EXPECT_EQ(config.resVersion, 538);
  }
  // A text that cannot be read must leave the settings as they were.
  readConfig("{broken");
  EXPECT_EQ(globalData.config.verUrl, "https://login.example.com/urlconfig/");
  globalData = {};
}

TEST(GameConfig, TakesOneServerForEverything) {
  struct Case {
    const char *host, *login, *game;
  };
  for (auto& each :
       {Case{"game.example.com", "https://game.example.com", "game.example.com"},
        Case{"http://127.0.0.1:8080", "http://127.0.0.1:8080", "127.0.0.1"}, Case{"http://[::1]:8080", "http://[::1]:8080", "::1"}}) {
    GameConfig config;
    config.useSingleServer(each.host);
    EXPECT_EQ(config.serverUrl, each.login + std::string("/game/login_"));
    ASSERT_EQ(config.server_list.size(), 1u);
    EXPECT_EQ(config.server_list[0].ip, each.game);
  }
}
