/*
 * Sets one fault after another on a running sandbox and checks what a client notices when it logs
 * in. Each assignment replaces the whole set, so the faults do not add up, and each part connects
 * a new client.
 */
#include "tests/sandbox/fake_client.h"

namespace {

TEST(InjectedFaults, HappenOnRequest) {
  sandbox::Sandbox game;
  Clock clock{game};

  game.injectedFaults = {.version = 51};
  auto list = FakeClient(clock).login("anna");
  ASSERT_TRUE(list);
  EXPECT_EQ(list->version, 51);

  game.injectedFaults = {.refusalCode = AccountLostConnect::full};
  FakeClient late(clock);
  EXPECT_FALSE(late.login("anna"));
  EXPECT_TRUE(late.isClosedSoon());

  game.injectedFaults = {.delayMs = 3000};
  EXPECT_FALSE(FakeClient(clock).login("anna"));

  game.injectedFaults = {.truncatedType = MessageType::ACCOUNT_USRE_RETURN};
  EXPECT_FALSE(FakeClient(clock).login("anna"));

  game.injectedFaults = {.hangUpType = MessageType::ACCOUNT_LOGIN};
  FakeClient dropped(clock);
  dropped.login("anna");
  EXPECT_TRUE(dropped.isClosedSoon());

  game.injectedFaults = {.unansweredTypes = {MessageType::ACCOUNT_LOGIN}};
  FakeClient ignored(clock);
  ignored.login("anna");
  // Unlike a hang-up, a missing answer leaves the connection open.
  EXPECT_FALSE(ignored.isClosedSoon());
  EXPECT_TRUE(game.complaints.lines.empty());
}

}  // namespace
