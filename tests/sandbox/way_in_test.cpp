/*
 * Checks how clients come in: creating, keeping and choosing a hero, passwords, lost connections,
 * the server's clock and its answers to bad or too many messages. Visitors send single protocol
 * messages while the test clock moves the sandbox on. The fixture gives a test its own sandbox and
 * expects the list of complaints to be empty at the end; tests that provoke trouble or complaints
 * build a sandbox themselves.
 */
#include <filesystem>

#include "core/split.h"
#include "engine/base/json.h"
#include "protocol/system.h"
#include "protocol/world.h"
#include "sandbox/server/world_clock.h"
#include "tests/sandbox/visitor.h"

namespace {

struct WayIn : testing::Test {
  sandbox::Sandbox game;
  Clock clock{game};
  // Refusals alone do not count as complaints: the thief, the wrong password and the flood below
  // must leave the list empty too.
  void TearDown() override { EXPECT_EQ(game.complaints.lines, std::vector<std::string>()); }
};

TEST_F(WayIn, AHeroIsCreatedOnceAndKept) {
  // The process id keeps test runs at the same time from sharing a file.
  auto file = std::filesystem::temp_directory_path() / ("sandbox_test_" + std::to_string(getpid()) + ".db");
  int64_t id = 0;
  {
    // This sandbox is gone before the second one opens the file, so what the second knows of the
    // hero comes from there.
    sandbox::Sandbox today(file);
    Clock time{today};
    Visitor anna(time);
    auto none = anna.login("anna");
    ASSERT_TRUE(none);
    EXPECT_TRUE(none->roles.empty());
    // Order matters: the third case creates the hero, and only then is the name taken for the
    // fourth. An empty message means success, so id is set once.
    for (auto& [name, career, message] : {std::tuple{"安", 1, "名字应为2至6个字"},
                                          {"安娜", 7, "没有这个职业"},
                                          {"安娜", 2, ""},
                                          {"安娜", 1, "这个名字已经有人用了，换一个吧"}}) {
      anna.send(MessageType::ACCOUNT_CREATE, AccountCreateRequest{career, 1, name});
      auto answer = anna.hear<AccountCreate>(MessageType::ACCOUNT_CREATE);
      ASSERT_TRUE(answer);
      EXPECT_EQ(answer->message, message);
      EXPECT_EQ(answer->ok, answer->message.empty());
      if (answer->ok) id = answer->userId;
    }
  }
  {
    sandbox::Sandbox tomorrow(file);
    Clock time{tomorrow};
    Visitor anna(time);
    auto list = anna.login("anna");
    ASSERT_TRUE(list);
    ASSERT_EQ(list->roles.size(), 1u);
    EXPECT_EQ(list->roles[0].nickName, "安娜");
    anna.send(MessageType::ACCOUNT_SELECT, AccountSelectRequest{id});
    auto login = anna.hear<Login>(MessageType::LOGIN);
    ASSERT_TRUE(login);
    EXPECT_EQ(login->userId, id);
    EXPECT_EQ(login->self.detail.figure.career, 2);
    EXPECT_GT(login->self.bagSize, 0);
  }
  std::filesystem::remove(file);
}

TEST_F(WayIn, ASecondLoginTakesOverTheHeroAndClosesTheFirstConnection) {
  Visitor first(clock), second(clock);
  auto login = first.enter("anna", "安娜");
  ASSERT_TRUE(login);
  second.send(MessageType::ACCOUNT_LOGIN, AccountLoginRequest{1, 0, 0, login->userId, 0, "anna", "", 0});
  auto again = second.hear<Login>(MessageType::LOGIN);
  ASSERT_TRUE(again);
  EXPECT_EQ(again->userId, login->userId);
  auto reason = first.hear<AccountLostConnect>(MessageType::ACCOUNT_LOST_CONNECT);
  ASSERT_TRUE(reason);
  EXPECT_EQ(reason->reason, AccountLostConnect::elsewhere);
  EXPECT_TRUE(first.closed());
}

TEST_F(WayIn, NobodyEntersWithTheHeroOfAnotherAccount) {
  Visitor anna(clock), thief(clock);
  auto login = anna.enter("anna", "安娜");
  ASSERT_TRUE(login);
  thief.login("thief");
  thief.send(MessageType::ACCOUNT_SELECT, AccountSelectRequest{login->userId});
  EXPECT_TRUE(thief.hear<AccountLostConnect>(MessageType::ACCOUNT_LOST_CONNECT));
}

TEST_F(WayIn, PasswordsAreCheckedOnTheWebAndSignaturesOnTheSocket) {
  clock.pass(50);
  auto ask = [&](const char* password) {
    return Json::parse(game.web.get(std::string("/game/login_dev.php?user_name=bo&password=") + password).body);
  };
  // The first password given for bo is accepted and from then on is the one that counts.
  auto first = ask("right");
  EXPECT_EQ(first["rs"].asInt(), 1);
  EXPECT_EQ(ask("wrong")["rs"].asInt(), 2);
  EXPECT_EQ(ask("right")["rs"].asInt(), 1);
  auto data = first["data"];
  auto account = data["user_name"].asText();
  // An account from the web page needs the sign and time handed out with it; the name alone is
  // refused.
  EXPECT_FALSE(Visitor(clock).login(account));
  EXPECT_TRUE(Visitor(clock).login(account, 0, data["sign"].asText(), static_cast<int>(data["time"].asInt())));

  auto gate = unescape(data["server_list"][0]["url"].asText());
  EXPECT_TRUE(gate.ends_with("/gate"));
  EXPECT_EQ(Json::parse(game.web.get("/gate").body)["data"]["ip"].asText(), "127.0.0.1");
}

TEST_F(WayIn, ListensOnTheLoopbackAddress) {
  game.listen(sandbox::Doors::open(0, 0));
  EXPECT_FALSE(sandbox::Doors::open(0, game.web.port)) << "a second sandbox waits for the port";
  EXPECT_EQ(errno, EADDRINUSE);  // the second sandbox waits only after this error
  auto browser = tcpTransport("127.0.0.1", game.web.port);
  for (int i = 0; i < 1000 && browser->state() == Transport::State::Connecting; ++i) usleep(1000);
  browser->send("GET /urlconfig/url.txt?17 HTTP/1.1\r\nHost: x\r\n\r\n");
  std::string page;
  // The server answers while the test clock passes, so each of up to 1000 rounds gives it 50 ms
  // and then collects more of the page.
  for (int i = 0; i < 1000 && page.find("###") == std::string::npos; ++i, usleep(1000)) {
    clock.pass(50);
    page += browser->receive();
  }
  EXPECT_TRUE(page.starts_with("HTTP/1.1 200")) << page;
  EXPECT_NE(page.find("-1###http://127.0.0.1:" + std::to_string(game.web.port) + "/update/\n"), std::string::npos) << page;
}

TEST(WorldClock, GoesOnWhenTheMachinesClockIsSetBack) {
  sandbox::WorldClock clock;
  struct Case {
    int64_t machine, steady, world;
  };
  // The clock takes the machine's time unless that is behind the last world time plus the steady
  // time since. At 1010 the machine has gone back, so the result is 9000 + (60 - 50) = 9010; at
  // 9500 it is ahead of 9020 + 10 = 9030 and counts again.
  for (auto [machine, steady, world] : {Case{9000, 50, 9000}, {1010, 60, 9010}, {1020, 70, 9020}, {9500, 80, 9500}, {9510, 90, 9510}})
    EXPECT_EQ(clock.at(machine, steady), world);
}

TEST_F(WayIn, PlayersAreSentTheTimeAfterTheMachinesClockHasLeapt) {
  Visitor anna(clock);
  anna.enter("anna", "安娜");
  anna.forget();
  // In 12 seconds of even time no SYS_DATE comes; the leap of 3,600,000 ms, one hour, brings one.
  EXPECT_FALSE(anna.hear<SysDate>(MessageType::SYS_DATE, 12'000));
  clock.ms += 3'600'000;
  EXPECT_EQ(anna.expect<SysDate>(MessageType::SYS_DATE).seconds, clock.ms / 1000);
}

TEST_F(WayIn, AClientThatFloodsTheServerIsAnsweredInPortions) {
  constexpr int ASKED = 1000;
  Visitor loud(clock);
  loud.login("loud");
  // The name x is shorter than two characters, so each request gets a refusal and no hero is
  // created.
  for (int i = 0; i < ASKED; ++i) loud.send(MessageType::ACCOUNT_CREATE, AccountCreateRequest{1, 1, "x"});
  int answers = 0, steps = 0;
  // A wait of 0 collects what has arrived without moving the clock; the limit on steps ends the
  // loop if answers stay out.
  for (; answers < ASKED && steps < ASKED; ++steps, clock.pass(50))
    while (loud.hear<AccountCreate>(MessageType::ACCOUNT_CREATE, 0)) ++answers;
  EXPECT_EQ(answers, ASKED);
  EXPECT_GT(steps, 3);
}

TEST(Trouble, IsMadeOnRequest) {
  sandbox::Sandbox game;
  Clock clock{game};

  // Each assignment replaces the whole struct, so the trouble of the step before is over.
  game.trouble = {.version = 51};
  auto list = Visitor(clock).login("anna");
  ASSERT_TRUE(list);
  EXPECT_EQ(list->version, 51);

  game.trouble = {.turnAway = AccountLostConnect::full};
  Visitor late(clock);
  EXPECT_FALSE(late.login("anna"));
  EXPECT_TRUE(late.closed());

  game.trouble = {.delay = 3000};
  EXPECT_FALSE(Visitor(clock).login("anna"));

  game.trouble = {.cut = MessageType::ACCOUNT_USRE_RETURN};
  EXPECT_FALSE(Visitor(clock).login("anna"));

  game.trouble = {.hangUp = MessageType::ACCOUNT_LOGIN};
  Visitor dropped(clock);
  dropped.login("anna");
  EXPECT_TRUE(dropped.closed());

  game.trouble = {.unanswered = {MessageType::ACCOUNT_LOGIN}};
  Visitor ignored(clock);
  ignored.login("anna");
  EXPECT_FALSE(ignored.closed());
  EXPECT_TRUE(game.complaints.lines.empty());
}

TEST(Complaints, TellWhatAClientDidWrong) {
  sandbox::Sandbox game;
  Clock clock{game};
  Visitor visitor(clock), broken(clock);
  visitor.login("anna");
  visitor.send(MessageType::MAP_ENTER, MapEnterRequest{});
  visitor.send(MessageType::ACCOUNT_SELECT);
  // The length is given because the text would otherwise end at the first zero. A visitor of its
  // own sends it, as the server then closes the connection.
  broken.sendBytes(std::string_view("\x01\0\0\0\0\0\0\0", 8));
  clock.pass(100);
  EXPECT_EQ(game.complaints.lines, (std::vector<std::string>{"MAP_ENTER before a hero was chosen",
                                                             "ACCOUNT_SELECT of another form: 0 bytes", "a message of impossible length"}));
  EXPECT_TRUE(broken.closed());
}

}  // namespace
