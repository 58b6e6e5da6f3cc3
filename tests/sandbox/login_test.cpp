/*
 * Tests the way into the game, from the web page that checks a password, through the signed login
 * on the socket, to creating and choosing a hero. Clients talk to a sandbox in the same process,
 * and answers arrive as the test clock moves on. Refusals are tested as closely as successes: a
 * bad name, another account's hero, a missing signature, a flood of requests. The test of the
 * loopback address opens real sockets and so needs real time as well.
 */
#include "engine/base/json.h"
#include "protocol/system.h"
#include "protocol/world.h"
#include "tests/sandbox/fake_client.h"
#include "tests/support/folder.h"

namespace {

struct LoginTest : testing::Test {
  sandbox::Sandbox game;
  Clock clock{game};
  // Each test of this fixture must end without a complaint in the shared sandbox. Provoking
  // complaints therefore needs a test outside the fixture, as Complaints does with a sandbox of
  // its own.
  void TearDown() override { EXPECT_EQ(game.complaints.lines, std::vector<std::string>()); }
};

TEST_F(LoginTest, AHeroIsCreatedOnceAndKept) {
  const TestFolder folder;
  const std::string file = folder / "heroes.db";
  int64_t id = 0;
  {
    sandbox::Sandbox today(file);
    Clock time{today};
    FakeClient anna(time);
    auto none = anna.login("anna");
    ASSERT_TRUE(none);
    EXPECT_TRUE(none->roles.empty());
    // The order matters: the third attempt creates the hero, and only then is the name taken for
    // the fourth. The refusals before it must leave the connection usable.
    for (auto& [name, career, message] : {std::tuple{"安", 1, "名字应为2至6个字"},
                                          {"安娜", 7, "没有这个职业"},
                                          {"安娜", 2, ""},
                                          {"安娜", 1, "这个名字已经有人用了，换一个吧"}}) {
      anna.send(MessageType::ACCOUNT_CREATE, {Career{career}, 1, name});
      auto answer = anna.receive(MessageType::ACCOUNT_CREATE);
      ASSERT_TRUE(answer);
      EXPECT_EQ(answer->message, message);
      EXPECT_EQ(answer->ok, answer->message.empty());
      if (answer->ok) id = answer->userId;
    }
  }
  {
    // Knows the hero only from the file, since the first sandbox is gone. One role with career 2
    // shows that none of the refused attempts was stored.
    sandbox::Sandbox tomorrow(file);
    Clock time{tomorrow};
    FakeClient anna(time);
    auto list = anna.login("anna");
    ASSERT_TRUE(list);
    ASSERT_EQ(list->roles.size(), 1u);
    EXPECT_EQ(list->roles[0].nickName, "安娜");
    anna.send(MessageType::ACCOUNT_SELECT, {id});
    auto login = anna.receive(MessageType::LOGIN);
    ASSERT_TRUE(login);
    EXPECT_EQ(login->userId, id);
    EXPECT_EQ(login->self.detail.figure.career, 2);
    EXPECT_GT(login->self.bagSize, 0);
  }
}

TEST_F(LoginTest, ASecondLoginTakesOverTheHeroAndClosesTheFirstConnection) {
  FakeClient first(clock), second(clock);
  auto login = first.enter("anna", "安娜");
  ASSERT_TRUE(login);
  // Logs in with the hero's id while the first connection is still open. The first one is told the
  // reason before it is closed, so its player can see what happened.
  second.send(MessageType::ACCOUNT_LOGIN, reconnectRequest(login->userId));
  auto again = second.receive(MessageType::LOGIN);
  ASSERT_TRUE(again);
  EXPECT_EQ(again->userId, login->userId);
  auto reason = first.receive(MessageType::ACCOUNT_LOST_CONNECT);
  ASSERT_TRUE(reason);
  EXPECT_EQ(reason->reason, AccountLostConnect::elsewhere);
  EXPECT_TRUE(first.isClosedSoon());
}

TEST_F(LoginTest, NobodyEntersWithTheHeroOfAnotherAccount) {
  FakeClient anna(clock), thief(clock);
  auto login = anna.enter("anna", "安娜");
  ASSERT_TRUE(login);
  // The thief has a valid login of his own, so it is the choice of a foreign hero that costs him
  // the connection.
  thief.login("thief");
  thief.send(MessageType::ACCOUNT_SELECT, {login->userId});
  EXPECT_TRUE(thief.receive(MessageType::ACCOUNT_LOST_CONNECT));
}

TEST_F(LoginTest, PasswordsAreCheckedOnTheWebAndSignaturesOnTheSocket) {
  clock.advance(50);
  auto ask = [&](const char* password) {
    return Json::parse(game.web.answer(std::string("/game/login_dev.php?user_name=bo&password=") + password).body);
  };
  // Nothing has set up this account before, so the first password given becomes the valid one, and
  // a different one is then answered with 2.
  auto first = ask("right");
  EXPECT_EQ(first["rs"].asInt(), 1);
  EXPECT_EQ(ask("wrong")["rs"].asInt(), 2);
  EXPECT_EQ(ask("right")["rs"].asInt(), 1);
  auto data = first["data"];
  auto account = data["user_name"].asText();
  // The name alone is refused. The same name passes with the signature and the time that came from
  // the web page, which ties the two steps together.
  EXPECT_FALSE(FakeClient(clock).login(account));
  EXPECT_TRUE(FakeClient(clock).login(account, 0, data["sign"].asText(), static_cast<int>(data["time"].asInt())));

  auto gate = unescape(data["server_list"][0]["url"].asText());
  EXPECT_TRUE(gate.ends_with("/gate"));
  EXPECT_EQ(Json::parse(game.web.answer("/gate").body)["data"]["ip"].asText(), "127.0.0.1");
}

TEST_F(LoginTest, ListensOnTheLoopbackAddress) {
  // Port 0 lets the system pick a free port; game.web.port then names the one in use.
  game.listen(sandbox::Listeners::open(0, 0));
  EXPECT_FALSE(sandbox::Listeners::open(0, game.web.port)) << "a second sandbox waits for the port";
  EXPECT_EQ(errno, EADDRINUSE);  // the second sandbox waits only after this error
  auto browser = tcpTransport("127.0.0.1", game.web.port);
  // The connection is a real one, so this waits in real time, for about a second at most.
  for (int i = 0; i < 1000 && browser->state() == Transport::State::Connecting; ++i) usleep(1000);
  browser->send("GET /urlconfig/url.txt?17 HTTP/1.1\r\nHost: x\r\n\r\n");
  std::string page;
  for (int i = 0; i < 1000 && page.find("###") == std::string::npos; ++i) {
    // Both clocks are needed: the sandbox serves the page when its own time advances, and usleep
    // gives the socket time to carry the bytes.
    clock.advance(50);
    page += browser->receive();
    usleep(1000);
  }
  EXPECT_TRUE(page.starts_with("HTTP/1.1 200")) << page;
  EXPECT_NE(page.find("-1###http://127.0.0.1:" + std::to_string(game.web.port) + "/update/\n"), std::string::npos) << page;
}

TEST_F(LoginTest, PlayersAreSentTheTimeAfterTheMachinesClockHasLeapt) {
  FakeClient anna(clock);
  anna.enter("anna", "安娜");
  anna.dropMessages();
  // While the clock runs evenly, 12 seconds pass without a time message, so the one below must
  // come from the leap.
  EXPECT_FALSE(anna.receive(MessageType::SYS_DATE, 12'000));
  // Set directly instead of with advance(), so that the server meets the whole hour in its next
  // step.
  clock.ms += 3'600'000;
  EXPECT_EQ(anna.expect(MessageType::SYS_DATE).seconds, clock.ms / 1000);
}

TEST_F(LoginTest, AClientThatFloodsTheServerIsAnsweredInPortions) {
  constexpr int ASKED = 1000;
  FakeClient loud(clock);
  loud.login("loud");
  // The name is too short, so each request is answered with a refusal and no hero is created.
  for (int i = 0; i < ASKED; ++i) loud.send(MessageType::ACCOUNT_CREATE, {Career{1}, 1, "x"});
  int answers = 0, steps = 0;
  for (; answers < ASKED && steps < ASKED; ++steps) {
    while (loud.receive(MessageType::ACCOUNT_CREATE, 0)) ++answers;
    clock.advance(50);
  }
  EXPECT_EQ(answers, ASKED);
  EXPECT_GT(steps, 3);
}

TEST(Complaints, TellWhatAClientDidWrong) {
  sandbox::Sandbox game;
  Clock clock{game};
  FakeClient client(clock), broken(clock);
  client.login("anna");
  client.send(MessageType::MAP_ENTER, {});
  client.send(ClientMessage<NoFields>(MessageType::ACCOUNT_SELECT));
  // The length is given because the text contains zero bytes, at the first of which a plain C
  // string would end.
  broken.sendBytes(std::string_view("\x01\0\0\0\0\0\0\0", 8));
  clock.advance(100);
  EXPECT_EQ(game.complaints.lines, (std::vector<std::string>{"MAP_ENTER before a hero was chosen",
                                                             "ACCOUNT_SELECT of another form: 0 bytes", "a message of impossible length"}));
  // The connection is closed after the message of impossible length; for the other client, the
  // test asks only for the complaints.
  EXPECT_TRUE(broken.isClosedSoon());
}

}  // namespace
