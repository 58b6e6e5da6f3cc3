// Requests leave as one line each; here stand those that remember something, and those that no screen tries.
#include <gtest/gtest.h>

#include "core/ticks.h"
#include "protocol/drop_pickups.h"
#include "protocol/items.h"
#include "protocol/system.h"
#include "protocol/tasks.h"
#include "protocol/world.h"
#include "tests/support/server_end.h"

TEST(Requests, AMapIsAskedForOnceUntilTheAnswerComes) {
  ServerEnd server;
  globalData.hadSendChangeMap = false;
  SceneMessageSender::sendMapEnter(-1);
  SceneMessageSender::sendMapEnter(5);
  EXPECT_EQ(server.heard<MapEnterRequest>(MessageType::MAP_ENTER)->gateId, -1);
  EXPECT_EQ(server.count(MessageType::MAP_ENTER), 0);
  globalData.hadSendChangeMap = false;
  SceneMessageSender::sendMapEnter(5);
  EXPECT_EQ(server.count(MessageType::MAP_ENTER), 1);
  globalData.hadSendChangeMap = false;
}

TEST(Requests, AStepAtTheSamePlaceIsNotTold) {
  ServerEnd server;
  SceneMessageSender::sendWalkStep({100, 200}, 3);
  SceneMessageSender::sendWalkStep({100, 200}, PlayerMoveStepRequest::STOPPED);
  SceneMessageSender::sendWalkStep({100, 240}, 4);
  EXPECT_EQ(server.count(MessageType::PLAYER_MOVE_STEP), 2);
}

TEST(Requests, ThatNoScreenSendsLeaveUnderTheirOwnNumbers) {
  ServerEnd server;
  CommonMessageAdder::sendCancelTask(30001);
  CommonMessageAdder::sendZhenyaoReflesh(1);
  CommonMessageAdder::sendLingzhuReflesh(2);
  CommonMessageAdder::sendTest(3, "ping");
  EXPECT_EQ(server.heard<TaskRequest>(MessageType::TASK_CANCEL).value().taskId, 30001);
  EXPECT_EQ(server.heard<TaskRefreshRequest>(MessageType::TASK_ZHENYAO_REFRESH).value().kind, 1);
  EXPECT_EQ(server.heard<TaskRefreshRequest>(MessageType::TASK_LINGZHU_REFRESH).value().kind, 2);
  EXPECT_EQ(server.heard<TestRequest>(MessageType::test).value().text, "ping");
}

TEST(Requests, ADropIsAskedForASecondAfterItWasLastWanted) {
  ServerEnd server;
  DropPickups pickups;
  auto frames = [](int count) {
    while (count--) ticks().enterFrame(ticks().currentTime() + 16);
  };
  pickups.sendGetDrop(7);
  frames(30);
  pickups.sendGetDrop(7);
  frames(60);
  EXPECT_FALSE(server.heard<PlayerGetDropitemRequest>(MessageType::PLAYER_GET_DROPITEM));
  frames(1);
  EXPECT_EQ(server.heard<PlayerGetDropitemRequest>(MessageType::PLAYER_GET_DROPITEM)->dropId, 7);
}
