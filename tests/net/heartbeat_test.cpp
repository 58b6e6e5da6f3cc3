#include "net/heartbeat.h"

#include <gtest/gtest.h>

#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/system_date_info.h"
#include "data/models.h"
#include "protocol/system.h"
#include "tests/support/screen_test.h"
#include "tests/support/server_end.h"

using HeartbeatTest = HeadlessTest;

TEST_F(HeartbeatTest, IsSentEveryHalfMinuteEvenIfTheClockIsSetBack) {
  Game game;
  installModels(game);
  SystemDateInfo& clock = *models::systemDateInfo;
  ServerEnd server;
  Heartbeat heartbeat;
  auto pass = [](int64_t ms) { ticks().enterFrame(ticks().currentTime() + ms); };
  auto beats = [&] { return server.count(MessageType::ACCOUNT_HEARTBEAT); };

  clock.syncSystemDate(1'700'000'000);
  heartbeat.start();
  heartbeat.start();
  pass(16);
  EXPECT_EQ(beats(), 1);
  pass(30000);
  EXPECT_EQ(beats(), 0);
  pass(1);
  EXPECT_EQ(beats(), 1);

  clock.syncSystemDate(1'700'000'000 - 3600);
  pass(30001);
  EXPECT_EQ(beats(), 1);
}

using SilentLineTest = ScreenTest;
TEST_F(SilentLineTest, ThePlayerIsWarnedWhileTheServerIsSilent) {
  int64_t silence = 0;
  ServerEnd server;  // closes the connection at the end
  serverSocket().transport([&](auto&, int) { return std::make_unique<SilentLine>(silence); });
  serverSocket().connect("server", 1, server, [](bool) {});
  selfInfo().level = 1;
  Heartbeat heartbeat;
  heartbeat.start();
  auto speaksAt = [&](int64_t ms, int frames) {
    silence = ms;
    app().frames(frames);
    return scene().drawnBounds().holds({480, 146});
  };
  EXPECT_FALSE(speaksAt(2900, 10));
  EXPECT_TRUE(speaksAt(3000, 600));
  EXPECT_FALSE(speaksAt(0, 40));
}
