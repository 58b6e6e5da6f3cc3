// The way in through a channel's SDK: it knows the player, the game's own service knows his servers.
#include <algorithm>

#include "boot/base_sdk_handler.h"
#include "core/events/global.h"
#include "core/game.h"
#include "core/sdk_call.h"
#include "data/model/hero/self_player_info.h"
#include "engine/base/json.h"
#include "tests/boot/road.h"

namespace {
// The test bridge is one shared object, so calls that an earlier test left in it are dropped
// first. The handler is kept last, when the bridge and the SDK id are already set.
void installSdk(Game& game) {
  testSdkBridge().calls.clear();
  useSdkBridge(&testSdkBridge());
  globalData.sdkId = testSdkBridge().sdkId();
  game.keep<BaseSdkHandler>();
}

class SdkRoadTest : public RoadTest {
 protected:
  explicit SdkRoadTest(Install channel = installSdk) : RoadTest(channel) { modules().open(ModuleType::startLib); }
  // The bridge in use is a setting that outlives the fixture, so it is taken back here for the
  // tests that follow.
  ~SdkRoadTest() override { useSdkBridge(nullptr); }
  // Finds calls by the number their text begins with and erases them. A later true therefore means
  // that the client has asked anew.
  static bool asked(int call) {
    return std::erase_if(testSdkBridge().calls, [&](auto& one) { return one.starts_with(std::to_string(call)); }) > 0;
  }
  // Waits until the client asks for the login page, then answers as the SDK would: a script name,
  // the separator #@$ and the values. False means that the page was not asked for. True says only
  // that the answer was sent, so a refused password returns true as well.
  bool sdkLogin(const std::string& account, const char* password = "secret") {
    if (!app().until([] { return asked(SdkCall::showSDKLoginPage); })) return false;
    testSdkBridge().report(SdkReport::sdkLoginSuccess, "dev#@$user_name=" + account + "&password=" + password);
    return true;
  }
};

// The id is replaced after installSdk, which sets the bridge's own id and would overwrite an
// earlier 29.
struct TwoKindsOfAccounts : SdkRoadTest {
  TwoKindsOfAccounts()
      : SdkRoadTest([](Game& installing) {
          installSdk(installing);
          globalData.sdkId = 29;
        }) {}
};
}  // namespace

TEST_F(SdkRoadTest, LeadsThroughTheQueueToAHero) {
  // With this queue the first tap on quickBtn leads to a wait that can be cancelled. The second
  // tap, after the cancelling, is the one that must reach the creation of a hero.
  game.trouble.queue = 3;
  ASSERT_TRUE(sdkLogin("anna"));
  ASSERT_TRUE(app().until([&] { return text("server_label") == "S1-青云镇"; }));
  EXPECT_EQ(text("name_label"), "tester");  // as the SDK calls the player
  tap("quickBtn");
  ASSERT_TRUE(comes("CancelBtn"));
  tap("CancelBtn");
  EXPECT_FALSE(scene().find("CancelBtn"));
  tap("quickBtn");
  ASSERT_TRUE(comes("createBtn"));  // the place was reached
  tap("createBtn");
  ASSERT_TRUE(arrives());
  for (const char* report : {"setPlayerInfo", "createRole", "enterGameServer"})
    EXPECT_TRUE(std::ranges::any_of(testSdkBridge().calls, [&](auto& call) { return call.find(report) != call.npos; })) << report;
}

TEST_F(TwoKindsOfAccounts, AreOfferedUntilOneHasLoggedIn) {
  for (auto [button, kind] : {std::pair{"qqLoginBtn", '1'}, {"weChatLoginBtn", '2'}}) {
    // Calls from the start are dropped, so that the one call counted below comes from the tap. Its
    // last character tells the kind of account.
    testSdkBridge().calls.clear();
    tap(button);
    ASSERT_EQ(testSdkBridge().calls.size(), 1u);
    EXPECT_TRUE(testSdkBridge().calls[0].ends_with(kind)) << testSdkBridge().calls[0];
  }
  ASSERT_TRUE(sdkLogin("anna"));
  EXPECT_TRUE(app().until([&] { return !scene().find("subLoginView"); }));
}

TEST_F(SdkRoadTest, AsksAgainForWhoeverTheServiceRefuses) {
  ASSERT_TRUE(sdkLogin("bo", "right"));
  ASSERT_TRUE(app().until([&] { return text("server_label") == "S1-青云镇"; }));
  // After this report the client has to ask for the login page again, or the next sdkLogin would
  // wait in vain.
  testSdkBridge().report(SdkReport::logout);
  ASSERT_TRUE(sdkLogin("bo", "wrong"));
  // True only if the page was asked for once more, which shows that the refusal of "wrong" led
  // back to the SDK.
  EXPECT_TRUE(sdkLogin("bo", "right"));
  EXPECT_TRUE(app().until([&] { return text("server_label") == "S1-青云镇"; }));
}

// An SDK that remembers its player answers by itself, each time.
TEST_F(SdkRoadTest, ALoginPageThatIsDownIsAskedLessAndLess) {
  away = true;
  int times = 0;
  // The SDK answers in the same frame in which it is asked, so only the client's own pauses keep
  // the count low. One request in every 60 frames would already make 60 of them here, far above
  // the limit of 10.
  for (int frame = 0; frame < 60 * 60; ++frame) {
    if (asked(SdkCall::showSDKLoginPage)) testSdkBridge().report(SdkReport::sdkLoginSuccess, "dev#@$user_name=anna"), ++times;
    app().frames(1);
  }
  EXPECT_LT(times, 10);
  tap("quickBtn");  // nobody has to wait
  EXPECT_TRUE(asked(SdkCall::showSDKLoginPage));
  // Unlike those in the loop, the request after the tap gets no answer. The client must then leave
  // the page alone for these 1860 frames.
  app().frames(60 * 31);
  EXPECT_FALSE(asked(SdkCall::showSDKLoginPage)) << "while he writes into its page";
}

TEST_F(SdkRoadTest, ALogOutDropsTheWayInThatWasAskedFor) {
  game.trouble.queue = 3;
  ASSERT_TRUE(sdkLogin("anna"));
  ASSERT_TRUE(app().until([&] { return text("server_label") == "S1-青云镇"; }));
  tap("quickBtn");
  // Sent directly after the tap, with no frame between, so that the way in is still under way. The
  // empty object has no "rs", just like the data after a log-out.
  bus().dispatch(GlobalEventType::global_sdkLoginSuccess, Json());  // before the gateway has answered
  ASSERT_TRUE(sdkLogin("bo"));
  ASSERT_TRUE(app().until([&] { return text("server_label") == "S1-青云镇"; }));
  EXPECT_FALSE(scene().find("CancelBtn"));
  EXPECT_FALSE(serverSocket().connected());
}

TEST_F(SdkRoadTest, ALoginThatFailsInTheGameLeavesTheWayBack) {
  ASSERT_TRUE(sdkLogin("anna"));
  ASSERT_TRUE(app().until([&] { return text("server_label") == "S1-青云镇"; }));
  tap("quickBtn");
  ASSERT_TRUE(comes("createBtn"));
  tap("createBtn");
  ASSERT_TRUE(arrives());
  // The service is away only while the repeated login is tried. It is back before the socket
  // closes, so the button can lead into the game again.
  away = true;
  testSdkBridge().report(SdkReport::sdkLoginSuccess, "dev#@$user_name=anna&password=secret");
  app().frames(5);
  away = false;
  serverSocket().close();
  ASSERT_TRUE(comes("nomalBtn1"));
  tap("nomalBtn1");
  EXPECT_TRUE(arrives());
}

TEST_F(SdkRoadTest, AnotherAccountInTheMiddleOfTheGameStartsAnew) {
  ASSERT_TRUE(sdkLogin("anna"));
  ASSERT_TRUE(app().until([&] { return text("server_label") == "S1-青云镇"; }));
  tap("quickBtn");
  ASSERT_TRUE(comes("createBtn"));
  // Reported without waiting for a request, because here the SDK changes the account by itself
  // while the client is already connected.
  testSdkBridge().report(SdkReport::sdkLoginSuccess, "dev#@$user_name=bo&password=x");
  ASSERT_TRUE(comes("quickBtn"));
  EXPECT_FALSE(serverSocket().connected());
  tap("quickBtn");  // the new account is there already
  ASSERT_TRUE(comes("createBtn"));
  tap("createBtn");
  ASSERT_TRUE(arrives());
  // The account carries the new player's name, so the hero was not made with what was left of
  // anna's login.
  EXPECT_EQ(selfInfo().account, "sandbox_bo");
}
