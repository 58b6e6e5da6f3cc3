/*
 * Drives Heartbeat by advancing time by hand: first against a fake server that counts its
 * requests, then on a screen with a connection that reports a chosen silence.
 */
#include "net/heartbeat.h"

#include <gtest/gtest.h>

#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/system_date_info.h"
#include "data/models.h"
#include "protocol/system.h"
#include "tests/support/fake_server.h"
#include "tests/support/screen_test.h"

using HeartbeatTest = HeadlessTest;

TEST_F(HeartbeatTest, IsSentEveryHalfMinuteEvenIfTheClockIsSetBack) {
  Game game;
  installModels(game);
  SystemDateInfo& clock = *models::systemDateInfo;
  FakeServer server;
  Heartbeat heartbeat;
  auto advance = [](int64_t ms) { ticks().enterFrame(ticks().currentTime() + ms); };
  auto takeHeartbeatCount = [&] { return server.takeRequestCount(MessageType::ACCOUNT_HEARTBEAT); };

  clock.syncSystemDate(1'700'000'000);
  heartbeat.start();
  // Starting twice must not double the heartbeats.
  heartbeat.start();
  advance(16);
  EXPECT_EQ(takeHeartbeatCount(), 1);
  // Exactly 30000 ms is not enough; the next one goes out a millisecond later.
  advance(30000);
  EXPECT_EQ(takeHeartbeatCount(), 0);
  advance(1);
  EXPECT_EQ(takeHeartbeatCount(), 1);

  // Sets the server clock back an hour. The interval is measured in ticks, so the next heartbeat
  // is still on time.
  clock.syncSystemDate(1'700'000'000 - 3600);
  advance(30001);
  EXPECT_EQ(takeHeartbeatCount(), 1);
}

using SilentLineTest = ScreenTest;
TEST_F(SilentLineTest, ThePlayerIsWarnedWhileTheServerIsSilent) {
  int64_t silence = 0;
  FakeServer server;  // closes the connection at the end
  // The connection reads silence by reference, so later changes reach it.
  serverSocket().setTransport([&](auto&, int) { return std::make_unique<SilentConnection>(silence); });
  serverSocket().connect("server", 1, server, [](bool) {});
  selfInfo().level = 1;
  Heartbeat heartbeat;
  heartbeat.start();
  auto isWarningShown = [&](int64_t ms, int frames) {
    silence = ms;
    app().runFrames(frames);
    // The warning is recognised by something being drawn at this point.
    return scene().drawnBounds().contains({480, 146});
  };
  EXPECT_FALSE(isWarningShown(2900, 10));
  EXPECT_TRUE(isWarningShown(3000, 600));
  EXPECT_FALSE(isWarningShown(0, 40));
}
