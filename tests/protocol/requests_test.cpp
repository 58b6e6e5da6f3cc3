// Most requests are tested with the screens that send them. These tests are for requests that depend on earlier ones, and for those that no
// screen sends.
#include <gtest/gtest.h>

#include "core/ticks.h"
#include "protocol/arena.h"
#include "protocol/child.h"
#include "protocol/companions.h"
#include "protocol/drop_pickups.h"
#include "protocol/duel.h"
#include "protocol/hero.h"
#include "protocol/item_uses.h"
#include "protocol/items.h"
#include "protocol/shop.h"
#include "protocol/system.h"
#include "protocol/tasks.h"
#include "protocol/team.h"
#include "protocol/welfare.h"
#include "protocol/wheels.h"
#include "protocol/world.h"
#include "tests/support/fake_server.h"
#include "tests/support/headless.h"

using PaidRequest = HeadlessTest;
// The cases run in order, and each is judged against the taps before it. The same ware at 50 and
// then at 55 counts as one tap, while another ware, or the same ware far away at 300, is paid for
// again.
TEST_F(PaidRequest, OnlyTheFirstOfTwoQuickTapsPays) {
  FakeServer server;
  struct {
    const char* what;
    float x;
    int shopId, sent;
  } cases[] = {
      {"first", 50, 1, 1}, {"again", 55, 1, 0}, {"another ware", 55, 2, 1}, {"the same elsewhere", 300, 2, 1}, {"at once", 300, 2, 0}};
  auto buy = [&](float x, int shopId) {
    // The touch must come before the purchase: goodsBuy() gets no position, so only the latest
    // touch tells the cases apart.
    touches().press(0, {x, 50});
    touches().lift(0);
    CommonMessageAdder::goodsBuy(shopId, 1);
    // Otherwise a request could be held back because the previous one is unanswered, and the test
    // would not show the rule for taps.
    serverSocket().endWaits();  // the answer arrives immediately
    return server.takeRequestCount(MessageType::GOODS_BUY);
  };
  for (auto& [what, x, shopId, sent] : cases) EXPECT_EQ(buy(x, shopId), sent) << what;
  // 13 frames at 60 per second are about 0.217 s, while 12 would be exactly 0.2 s.
  app().runFrames(13);  // more than 0.2 s, after which a tap at the same place pays again
  EXPECT_EQ(buy(300, 2), 1);
}

TEST_F(PaidRequest, RequestsWithoutAQuestionAreNotRepeatedBeforeTheirAnswer) {
  FakeServer server;
  struct {
    int type;
    std::function<void()> send;
    int sent;
  } cases[] = {{MessageType::CHILD_UP_LEVEL, ChildMessageSender::childUpLevel, 1},
               {MessageType::CHILD_TEACH, ChildMessageSender::childTeach, 1},
               {MessageType::CHILD_RANDOM_SKILL, [] { ChildMessageSender::randomSkill(1); }, 1},
               {MessageType::GOD_TALENT_UP_LEVEL, CommonMessageAdder::sendGodTalentUpLevel, 1},
               {MessageType::LINGMAI_UPDATE, CommonMessageAdder::sendLingMaiUpdate, 1},
               {MessageType::ONLINE_AWARD_INFO, OnlineRewardsMessageSender::sendGetAwardInfo, 1},
               {MessageType::WELFARE_EXP_BUY, CommonMessageAdder::sendExpBuy, 2}};  // both are sent, because the player confirms each
  for (auto& each : cases) each.send();
  // No answer arrives in this time, so the second round shows that waiting alone does not allow a
  // repetition.
  runSeconds(20);
  for (auto& each : cases) each.send();
  // The requests are counted once, after both rounds, so 1 means that the second was held back.
  for (auto& [type, send, sent] : cases) EXPECT_EQ(server.takeRequestCount(type), sent) << type;
}

TEST(Requests, ThatNoScreenSendsHaveTheirOwnNumbers) {
  using namespace CommonMessageAdder;
  using namespace MessageType;
  using namespace WelfareMessageSender;
  // The table holds plain function pointers, so the lambdas may not capture anything. Functions
  // without parameters are entered directly.
  const std::pair<int, void (*)()> cases[] = {
      {TASK_CANCEL, [] { sendCancelTask(30001); }},
      {TASK_ZHENYAO_REFRESH, [] { sendZhenyaoReflesh(1); }},
      {TASK_LINGZHU_REFRESH, [] { sendLingzhuReflesh(2); }},
      {TEAM_CREATE, sendTeamCreate},
      {TEAM_DISBAND, sendTeamDisband},
      {TEAM_NOFULL_INFO, sendTeamNoFullInfo},
      {ARENA_ADD_TIME, [] { sendAddTime(ArenaKind::honour); }},
      {ZX_ADDTIME, zhanXianAddTime},
      {GOODS_SPLIT, [] { goodsSplit(31, 2); }},
      {SHOP_DISCOUNT_UPDATE, [] { sendShopDiscountUpdate(1); }},
      {VIP_MALL_REFRESH, sendVipMallUpdate},
      {VIP_MALL_UPDATE, sendVipMallUpdateInfo},
      {MONTH_AWARD_SIGN_ALL, monthAwardResign},
      {LOSS_INFO, getLossInfo},
      {LOSS_FETCH, [] { getLossExp(true); }},
      {test, [] { sendTest(3, "ping"); }},
  };
  FakeServer server;
  for (auto [type, send] : cases) {
    send();
    // A sender that used another number would leave 0 requests of the expected type.
    EXPECT_EQ(server.takeRequestCount(type), 1) << messageName(type);
  }
}

// Drives the ticks itself in steps of 16 ms. The second call comes after 30 frames, and 60 frames
// later, at 960 ms, nothing has been sent, although 1440 ms have passed since the first call. So
// the second call restarted the wait. The next frame, at 976 ms, sends a request.
TEST(Requests, ADropIsRequestedASecondAfterTheLastCall) {
  FakeServer server;
  DropPickups pickups;
  auto runFrames = [](int count) {
    for (int frame = 0; frame < count; ++frame) ticks().enterFrame(ticks().currentTime() + 16);
  };
  pickups.sendGetDrop(7);
  runFrames(30);
  pickups.sendGetDrop(7);
  runFrames(60);
  EXPECT_FALSE(server.takeRequest(MessageType::PLAYER_GET_DROPITEM));
  runFrames(1);
  EXPECT_EQ(server.takeRequest(MessageType::PLAYER_GET_DROPITEM)->dropId, 7);
}
