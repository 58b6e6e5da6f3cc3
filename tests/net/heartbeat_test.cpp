#include "net/heartbeat.h"

#include <gtest/gtest.h>

#include "core/ticks.h"
#include "data/model/system_date_info.h"
#include "data/models.h"
#include "protocol/system.h"
#include "tests/support/headless.h"
#include "tests/support/server_end.h"

using HeartbeatTest = HeadlessTest;

TEST_F(HeartbeatTest, BeatsEveryHalfMinuteAlsoAfterTheClockFellBack) {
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
