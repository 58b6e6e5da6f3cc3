/*
 * Plays the part of a channel's SDK and checks how the client answers it. A test reports a status,
 * with values joined by #@$, through the shared test bridge; the handler turns it into a call back
 * to the SDK, a web request or a login event, and the fixture collects these in lists. Checks come
 * after a few frames, since requests and events need time to pass through the client. The SdkStart
 * tests run a whole client instead, whose start waits for the SDK's first report.
 */
#include "boot/base_sdk_handler.h"
#include "core/events/global.h"
#include "core/events/modules.h"
#include "core/global_data.h"
#include "core/sdk_call.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/welfare/pay_template.h"
#include "engine/base/json.h"
#include "tests/boot/running_client.h"
#include "ui/rules/payment.h"

namespace {
// Set to 0 in the body of SdkTest's constructor, after the base class has installed the game, so
// openings during the installation do not count.
int loginsOpened;

// Listens where the start module would be opened and only counts, so a log-out can be checked
// without the login screen.
struct Logins : Owner {
  Logins() { bus().addEventListener(ModuleType::startLib, &Logins::open, this); }
  void open() { ++loginsOpened; }
};

void installSdkHandler(Game& game) {
  useSdkBridge(&testSdkBridge());
  game.install<BaseSdkHandler>();
  game.install<Logins>();
}

struct SdkTest : ScreenTest, Owner {
  TestSdkBridge& bridge = testSdkBridge();
  std::vector<std::string> requestedUrls;  // without the random number at their end
  std::vector<int64_t> logins;  // "rs" in the data of each global_sdkLoginSuccess; -1 if the data has no "rs", as after a log-out
  std::string reply;

  SdkTest() : ScreenTest({installSdkHandler}) {
    // The address is cut at its last '&', which removes the random number; one without '&' is kept
    // whole. The reply is read when the request comes, so a test must set it before its report.
    http::setTestServer([this](std::string_view url) {
      requestedUrls.emplace_back(url.substr(0, url.rfind('&')));
      return reply;
    });
    globalData.config.serverUrl = "https://x/login_";
    globalData.config.payUrl = "https://x/pay_";
    bus().addEventListener(GlobalEventType::global_sdkLoginSuccess, &SdkTest::recordLogin, this);
    loginsOpened = 0;
  }
  // The test server's function holds a pointer to this fixture and the bridge holds a callback, so
  // both are emptied before the fixture is gone.
  ~SdkTest() override {
    http::setTestServer({});
    bridge.onCallback({});
    useSdkBridge(nullptr);
  }
  void recordLogin(const Json& login) { logins.push_back(login["rs"].asInt(-1)); }
  // The frames let the request, its reply and the event that follows pass before the test looks at
  // the lists.
  void report(int status, const std::string& values = {}) {
    bridge.report(status, values);
    app().runFrames(4);
  }
  // Empties the list as well, so a call of one case cannot pass for the answer in the next. The
  // result is "" if nothing was called.
  std::string takeLastCall() {
    auto calls = std::exchange(bridge.calls, {});
    return calls.empty() ? "" : calls.back();
  }
};
}  // namespace

TEST_F(SdkTest, AnswersReports) {
  // After a successful payment these three values follow the call number 7 and the word
  // paySuccess, in their order: 7#@$paySuccess#@$5#@$1#@$7.
  globalData.lastPayList = {"5", "1", "7"};
  struct Case {
    int status;
    const char *values, *call;
  };
  // Only "exit" makes a confirmed dialog call back, with 10. The confirmed "pay", the empty value
  // and the unknown status 999 must cause no call at all.
  for (auto& each : {Case{SdkReport::startLeaving_call, "", "9"}, Case{SdkReport::dialogOk_call, "exit", "10"},
                     Case{SdkReport::dialogOk_call, "pay", ""}, Case{SdkReport::dialogOk_call, "", ""},
                     Case{SdkReport::sdkPaySuccess, "", "7#@$paySuccess#@$5#@$1#@$7"}, Case{999, "x", ""}}) {
    report(each.status, each.values);
    EXPECT_EQ(takeLastCall(), each.call) << each.status;
  }
  globalData.lastPayList.clear();  // as if the payment had begun before the client was restarted
  report(SdkReport::sdkPaySuccess);
  EXPECT_EQ(takeLastCall(), "");
}

TEST_F(SdkTest, LogsInAndOut) {
  struct Case {
    const char *script, *reply;
    int64_t result;
    size_t requestCount;
  };
  // The text before the first #@$ names the script to request. A reply that is not JSON still ends
  // in a login event, with -1. The name with "../" must cause no request: the prepared reply would
  // give 1, so -1 and 0 requests show that nobody fetched it.
  for (auto& each : {Case{"a_1#@$user=5&sign=x==", R"({"rs":1,"data":{}})", 1, 1}, Case{"a_1#@$user=5", R"({"rs":4})", 4, 1},
                     Case{"a_1#@$user=5", "<html>", -1, 1}, Case{"../../evil#@$user=5", R"({"rs":1})", -1, 0}}) {
    requestedUrls.clear();
    reply = each.reply;
    report(SdkReport::sdkLoginSuccess, each.script);
    EXPECT_EQ(logins.back(), each.result);
    EXPECT_EQ(requestedUrls.size(), each.requestCount);
  }
  // This report brings the service's reply itself, percent-encoded: {"rs":1}.
  report(SdkReport::cpLogin_call, "%7B%22rs%22%3A1%7D");
  EXPECT_EQ(logins.back(), 1);
  report(SdkReport::logout);
  EXPECT_EQ(logins.back(), -1);
  // Five logins and one log-out were reported, and only the log-out may open the start module.
  EXPECT_EQ(loginsOpened, 1);
}

TEST_F(SdkTest, TheNextAccountDoesNotInheritTheChannelsPlayerId) {
  constexpr int CHANNEL_WITH_IDS = 201;
  globalData.sdkId = CHANNEL_WITH_IDS;
  // The first login sets the id to 77. The second one, with channel_id 103, must leave it empty
  // and neither keep 77 nor take 5.
  for (auto [login, id] : {std::pair{"a_1#@$channel_id=102&user_id=77", "77"}, {"a_1#@$channel_id=103&user_id=5", ""}}) {
    report(SdkReport::sdkLoginSuccess, login);
    EXPECT_EQ(globalData.openId, id);
  }
}

// Values come as key#@$value. The client's own key keeps "ours", the key for payment data is
// stored, and "alone", which has no separator, must do no harm.
TEST_F(SdkTest, AnSdkCannotOverwriteTheClientsOwnSettings) {
  storage().text("PACKET_DOWNLOAD", "ours");
  for (const char* values : {"PACKET_DOWNLOAD#@$theirs", "appStorePayData#@$receipt", "alone"})
    report(SdkReport::saveKeyValue_call, values);
  EXPECT_EQ(storage().text("PACKET_DOWNLOAD"), "ours");
  EXPECT_EQ(storage().text("appStorePayData"), "receipt");
}

TEST_F(SdkTest, ChecksPaymentsOfOneChannel) {
  globalData.sdkId = YYB_SDK_ID;
  selfInfo().serverId = 12;
  reply = "{}";
  // The payment check below builds on this login: "qq" becomes part of pay_qq.php, and openid and
  // pf are sent again. Values that the login did not bring, such as openkey, are sent empty.
  report(SdkReport::sdkLoginSuccess, "qq#@$openid=a%2Fb&pf=p");
  requestedUrls.clear();
  // The check takes 60 and the last value, the bill number, from this list. The '&' in the bill
  // number becomes %26, while the openid, already encoded as a%2Fb, is not encoded twice.
  globalData.lastPayList = {"5", "12", "1", "name", "nick", "1", "0", "60", "gold", "t_12_a&b"};
  reply = "100";
  bus().dispatch(GlobalEventType::global_pay);
  app().runFrames(4);
  EXPECT_EQ(requestedUrls,
            std::vector<std::string>{"https://x/pay_qq.php?session_id=&session_type=&openid=a%2Fb&openkey=&pay_token=&pf=p&pfkey=&channel=&"
                                     "zoneid=12&billno=t_12_a%26b&pay_money=60"});
  EXPECT_EQ(takeLastCall(), "5#@$12#@$1#@$name#@$nick#@$1#@$0#@$60#@$gold#@$t_12_a&b");
}

struct SdkStart : testing::Test {
  static constexpr int WITH_SDK = 21;  // an SDK id
  TestFolder folder;
  // Clients are local to the tests, so they are closed before the server's function is removed and
  // the folder goes.
  ~SdkStart() override { http::setTestServer({}); }
};

TEST_F(SdkStart, WaitsForTheSdk) {
  http::setTestServer([](std::string_view) { return ""; });
  RunningClient client(folder / "user", WITH_SDK);
  // The tip says that there is no answer. It must not end the waiting: the report that comes after
  // it still starts the game.
  ASSERT_TRUE(client.waitForTip("没有回应"));
  testSdkBridge().report(SdkReport::initComplete_call);
  EXPECT_TRUE(client.waitForGame());
  EXPECT_EQ(globalData.config.bigVersion, "1.0");
}

TEST_F(SdkStart, UpdatesOnceWhenTheSdkAnswersTooLate) {
  int updates = 0;
  http::setTestServer([&](std::string_view url) {
    // Counts the updates by their requests for url.txt; the comparison adds 1 or 0.
    updates += url.find("url.txt") != url.npos;
    return "";
  });
  RunningClient client(folder / "user", WITH_SDK);
  ASSERT_TRUE(client.waitForTip("没有回应"));
  // Skipping goes on without the SDK. Its late report must then not begin a second update.
  client.tap("skipBtn");
  testSdkBridge().report(SdkReport::initComplete_call);
  EXPECT_TRUE(client.waitForGame());
  EXPECT_EQ(updates, 1);
}

TEST_F(SdkTest, APaymentIsStartedOnceUntilTheSdkAnswersOrTakesTooLong) {
  globalData.sdkId = 100;
  globalData.config.billUrl = "http://bills/o.php";
  selfInfo().serverId = 12;
  selfInfo().shortAccount = "a&b";
  PayTemplateInfo offer;
  offer.money = 6;
  offer.productId = "gold6";
  // Counts the calls caused by two payments in a row: 1 if the first is let through, 0 if an
  // earlier one still blocks both.
  auto ordersAfterTwoTaps = [&] {
    bridge.calls.clear();
    payHandler(offer);
    payHandler(offer);
    return bridge.calls.size();
  };
  EXPECT_EQ(ordersAfterTwoTaps(), 1u);
  EXPECT_EQ(globalData.lastPayList.size(), 17u);
  // The tenth value ends with the server id and the account as they are; only the request to the
  // bill service below encodes the account, as a%26b.
  EXPECT_TRUE(globalData.lastPayList[9].ends_with("_12_a&b"));
  EXPECT_TRUE(bridge.calls.at(0).ends_with("#@$gold6#@$#@$"));
  app().runUntil([&] { return !requestedUrls.empty(); });
  EXPECT_NE(requestedUrls.at(0).find("&s=12&u=a%26b&t="), std::string::npos);

  // The cancelling frees the way at once, long before the time limit.
  bridge.report(SdkReport::sdkPayCancel, "");
  app().runFrames(2);
  EXPECT_EQ(ordersAfterTwoTaps(), 1u);
  runSeconds(9);
  // The limit lies between 9 and 11 seconds after the last order. The taps refused here must not
  // start it anew, or the order 2 seconds later would be refused too.
  EXPECT_EQ(ordersAfterTwoTaps(), 0u);
  runSeconds(2);
  EXPECT_EQ(ordersAfterTwoTaps(), 1u);
}
