// Login through the SDK of a distribution channel. The SDK supplies the player's account, and the game's own web service supplies the
// servers.
#include <algorithm>

#include "boot/base_sdk_handler.h"
#include "core/events/global.h"
#include "core/game.h"
#include "core/sdk_call.h"
#include "data/model/hero/self_player_info.h"
#include "engine/base/json.h"
#include "tests/boot/login_test.h"

namespace {
// The bridge is shared by the tests of this program, so calls left by an earlier test are removed
// before they can be taken for new ones.
void installSdk(Game& game) {
  testSdkBridge().calls.clear();
  useSdkBridge(&testSdkBridge());
  globalData.sdkId = testSdkBridge().sdkId();
  game.install<BaseSdkHandler>();
}

// Plays the part of the SDK: takeCall() notices what the game asks of it, and sdkLogin() answers.
// The login screen is opened in the constructor, after the base class has connected the sandbox,
// so each test starts with a login request on its way.
class SdkLoginTest : public LoginTest {
 protected:
  explicit SdkLoginTest(Install channel = installSdk) : LoginTest(channel) { modules().open(ModuleType::startLib); }
  ~SdkLoginTest() override { useSdkBridge(nullptr); }
  // Removes the calls that it finds, so a second true means that the game has asked again.
  static bool takeCall(int call) {
    return std::erase_if(testSdkBridge().calls, [&](auto& one) { return one.starts_with(std::to_string(call)); }) > 0;
  }
  // Waits until the game asks for the login page, and returns false if it doesn't. True means that
  // the answer was sent, not that the service accepted it: a wrong password gives true as well.
  bool sdkLogin(const std::string& account, const char* password = "secret") {
    if (!app().runUntil([] { return takeCall(SdkCall::showSDKLoginPage); })) return false;
    testSdkBridge().report(SdkReport::sdkLoginSuccess, "dev#@$user_name=" + account + "&password=" + password);
    return true;
  }
};

struct TwoKindsOfAccounts : SdkLoginTest {
  TwoKindsOfAccounts()
      : SdkLoginTest([](Game& installing) {
          // installSdk() sets the id from the bridge, so the other id has to be assigned after it.
          installSdk(installing);
          globalData.sdkId = YYB_SDK_ID;
        }) {}
};
}  // namespace

TEST_F(SdkLoginTest, LeadsThroughTheServersQueueToANewHero) {
  game.injectedFaults.queueLength = 3;
  ASSERT_TRUE(sdkLogin("anna"));
  // The server's name appears once the web service has replied. A tap on the button before that
  // would have no server to enter.
  ASSERT_TRUE(app().runUntil([&] { return text("server_label") == "S1-青云镇"; }));
  EXPECT_EQ(text("name_label"), "tester");  // the name that the SDK has reported
  tap("quickBtn");
  ASSERT_TRUE(waitForWidget("CancelBtn"));
  tap("CancelBtn");
  EXPECT_FALSE(has("CancelBtn"));
  tap("quickBtn");
  ASSERT_TRUE(waitForWidget("createBtn"));  // the wait in the queue is over
  tap("createBtn");
  ASSERT_TRUE(waitForWorld());
  // Checks that each report was made at some time, but not in which order.
  for (const char* report : {"setPlayerInfo", "createRole", "enterGameServer"})
    EXPECT_TRUE(std::ranges::any_of(testSdkBridge().calls, [&](auto& call) { return call.find(report) != call.npos; })) << report;
}

TEST_F(TwoKindsOfAccounts, AreOfferedUntilOneHasLoggedIn) {
  for (auto [button, kind] : {std::pair{"qqLoginBtn", '1'}, {"weChatLoginBtn", '2'}}) {
    // Without this, the count below would include the calls made before the tap.
    testSdkBridge().calls.clear();
    tap(button);
    ASSERT_EQ(testSdkBridge().calls.size(), 1u);
    EXPECT_TRUE(testSdkBridge().calls[0].ends_with(kind)) << testSdkBridge().calls[0];
  }
  ASSERT_TRUE(sdkLogin("anna"));
  EXPECT_TRUE(app().runUntil([&] { return !has("subLoginView"); }));
}

TEST_F(SdkLoginTest, AsksForTheAccountAgainIfTheServiceRefusesIt) {
  // The first login settles the password of this account, which is why another one is refused
  // later.
  ASSERT_TRUE(sdkLogin("bo", "right"));
  ASSERT_TRUE(app().runUntil([&] { return text("server_label") == "S1-青云镇"; }));
  testSdkBridge().report(SdkReport::logout);
  ASSERT_TRUE(sdkLogin("bo", "wrong"));
  // This also proves that the refusal led to a new request, because sdkLogin() waits for one.
  EXPECT_TRUE(sdkLogin("bo", "right"));
  EXPECT_TRUE(app().runUntil([&] { return text("server_label") == "S1-青云镇"; }));
}

// An SDK that remembers the account answers each login request immediately, without asking the player.
TEST_F(SdkLoginTest, AServiceThatIsDownIsAskedLessAndLessOften) {
  isOffline = true;
  int times = 0;
  // 3600 frames of 17 ms are about a minute on the test's clock. Each request is answered at once
  // and fails again, so only growing pauses keep the count below 10.
  for (int frame = 0; frame < 60 * 60; ++frame) {
    if (takeCall(SdkCall::showSDKLoginPage)) {
      testSdkBridge().report(SdkReport::sdkLoginSuccess, "dev#@$user_name=anna");
      ++times;
    }
    app().runFrames(1);
  }
  EXPECT_LT(times, 10);
  tap("quickBtn");  // the player can try again immediately
  EXPECT_TRUE(takeCall(SdkCall::showSDKLoginPage));
  runSeconds(31);
  EXPECT_FALSE(takeCall(SdkCall::showSDKLoginPage)) << "not asked again while the player types into the SDK's page";
}

TEST_F(SdkLoginTest, ALogOutCancelsTheLoginThatWasUnderWay) {
  game.injectedFaults.queueLength = 3;
  ASSERT_TRUE(sdkLogin("anna"));
  ASSERT_TRUE(app().runUntil([&] { return text("server_label") == "S1-青云镇"; }));
  tap("quickBtn");
  // The event without account data stands for the log-out. It has to follow the tap directly, with
  // no frame between them, so that the old login is still waiting for its reply.
  bus().dispatch(GlobalEventType::global_sdkLoginSuccess, Json());  // before the service has returned the server's address
  ASSERT_TRUE(sdkLogin("bo"));
  ASSERT_TRUE(app().runUntil([&] { return text("server_label") == "S1-青云镇"; }));
  // With three players in the queue, the first login would have shown the panel with this button
  // if it had gone on.
  EXPECT_FALSE(has("CancelBtn"));
  EXPECT_FALSE(serverSocket().isConnected());
}

TEST_F(SdkLoginTest, AfterAFailedLoginDuringTheGameTheConnectionCanBeRestored) {
  ASSERT_TRUE(sdkLogin("anna"));
  ASSERT_TRUE(app().runUntil([&] { return text("server_label") == "S1-青云镇"; }));
  tap("quickBtn");
  ASSERT_TRUE(waitForWidget("createBtn"));
  tap("createBtn");
  ASSERT_TRUE(waitForWorld());
  isOffline = true;
  testSdkBridge().report(SdkReport::sdkLoginSuccess, "dev#@$user_name=anna&password=secret");
  // The frames let the request to the service fail while the network is away. It is back before
  // the connection closes, so the retry below tests just the effect of the failed login.
  app().runFrames(5);
  isOffline = false;
  serverSocket().close();
  ASSERT_TRUE(waitForWidget("nomalBtn1"));
  tap("nomalBtn1");
  EXPECT_TRUE(waitForWorld());
}

TEST_F(SdkLoginTest, AnotherAccountDuringTheGameBeginsAtTheLoginScreen) {
  ASSERT_TRUE(sdkLogin("anna"));
  ASSERT_TRUE(app().runUntil([&] { return text("server_label") == "S1-青云镇"; }));
  tap("quickBtn");
  ASSERT_TRUE(waitForWidget("createBtn"));
  // The hero of anna is not created yet, but the connection already belongs to her account, so it
  // must be closed before bo can enter.
  testSdkBridge().report(SdkReport::sdkLoginSuccess, "dev#@$user_name=bo&password=x");
  ASSERT_TRUE(waitForWidget("quickBtn"));
  EXPECT_FALSE(serverSocket().isConnected());
  tap("quickBtn");  // with the new account, which is logged in already
  ASSERT_TRUE(waitForWidget("createBtn"));
  tap("createBtn");
  ASSERT_TRUE(waitForWorld());
  // The sandbox puts its own prefix before the account's name. The rest shows that bo is playing
  // and not anna.
  EXPECT_EQ(selfInfo().account, "sandbox_bo");
}
