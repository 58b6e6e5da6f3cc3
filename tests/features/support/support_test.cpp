/*
 * Exercises the report page, the login to the help service and its question pages against two
 * fakes: the game server takes reports, and a test HTTP handler answers web requests. That handler
 * logs the URL and then calls answer, so a test sets answer, mostly through logIn, before anything
 * goes out. Frames must run before the effect of a web reply can be checked.
 */
#include "core/events/modules.h"
#include "core/modules.h"
#include "core/support_config.h"
#include "data/model/hero/gm_info.h"
#include "engine/base/md5.h"
#include "engine/scene/edit_box.h"
#include "engine/services/services.h"
#include "features/support/install.h"
#include "features/support/question_form.h"
#include "features/support/question_list.h"
#include "features/support/support_service.h"
#include "protocol/hero.h"
#include "tests/support/belongings.h"

struct SupportTest : BelongingsTest {
  SupportTest() : BelongingsTest({installSupport}) {
    supportConfig = {.host = "help.example", .key = "key"};
    http::setTestServer([this](std::string_view url) {
      // Cuts the URL at its last "&rnd=", so that a test can compare the rest as a whole string.
      // Without that part, rfind gives npos and the URL is kept in full.
      requestedUrls.emplace_back(url.substr(0, url.rfind("&rnd=")));
      return answer(url);
    });
  }
  // The handler captures this, and both it and supportConfig outlive the fixture, so they are
  // reset here.
  ~SupportTest() override {
    http::setTestServer({});
    supportConfig = {};
  }
  void logIn(const std::string& body) {
    answer = [body](std::string_view) { return body; };
    SupportService::logIn(scene());
    app().runFrames(5);
  }

  std::vector<std::string> requestedUrls;
  std::function<std::string(std::string_view url)> answer;
};

TEST_F(SupportTest, AReportsTextStaysUntilTheServerHasTakenIt) {
  modules().open(ModuleType::gm);
  auto& input = scene().at<EditBox>("input");
  input.text("卡住了");
  tap("check3");
  tap("send_btn");
  tap("send_btn");
  EXPECT_EQ(server.takeRequest(MessageType::GM_MESSAGE).value().kind, 3);
  // takeRequest has removed the first report, so zero left means that the second tap sent nothing
  // while the answer was due.
  EXPECT_EQ(server.takeRequestCount(MessageType::GM_MESSAGE), 0);
  // Result 0 is a refusal: the text stays in the box and can be sent again.
  server.send(MessageType::GM_MESSAGE, GmReportResult{0});
  EXPECT_EQ(input.text(), "卡住了");

  tap("send_btn");
  input.text("还有一件事");
  server.send(MessageType::GM_MESSAGE, GmReportResult{1});
  // The accepted report was the earlier text. What was typed since then has not been sent and must
  // survive the answer.
  EXPECT_EQ(input.text(), "还有一件事");
  tap("send_btn");
  server.send(MessageType::GM_MESSAGE, GmReportResult{1});
  EXPECT_EQ(input.text(), "");
}

TEST_F(SupportTest, ADoubleTapDoesNotSendAnEmptyReportAfterTheFirst) {
  modules().open(ModuleType::gm);
  scene().at<EditBox>("input").text("卡住了");
  app().runFrames(30);
  finger.hasTapGuard = true;
  for (int i = 0; i < 2; ++i) {
    finger.tap(widget("send_btn"));
    // Answering between the taps ends the wait for the first report, so that wait can no longer
    // hold back the second tap. By then the box is empty.
    server.send(MessageType::GM_MESSAGE, GmReportResult{1});
  }
  EXPECT_EQ(server.takeRequestCount(MessageType::GM_MESSAGE), 1);
}

TEST_F(SupportTest, TheTextIsKeptWhileThePageIsClosed) {
  auto open = [this]() -> EditBox& {
    modules().open(ModuleType::gm);
    return scene().at<EditBox>("input");
  };
  open().text("卡在桥上");
  tap("close_btn");
  EXPECT_EQ(open().text(), "卡在桥上");
  auto sendReport = [&] {
    open().text("卡在桥上");
    tap("send_btn");
    tap("close_btn");
  };
  sendReport();
  // The answer arrives while the page is closed, and must still clear the kept text.
  server.send(MessageType::GM_MESSAGE, GmReportResult{1});
  EXPECT_EQ(open().text(), "");
  sendReport();
  open();  // before the answer arrives
  server.send(MessageType::GM_MESSAGE, GmReportResult{1});
  EXPECT_EQ(open().text(), "");

  // The first pass finds an empty box and types; the second finds that text in a newly made panel,
  // so the draft outlives dispose.
  for (const char* typed : {"", "充值没有到账"}) {
    auto page = make<SetUpQuestionInfoPanel>();
    scene().add(*page);
    EXPECT_EQ(page->at<EditBox>("contentInput").text(), typed);
    page->at<EditBox>("contentInput").text("充值没有到账");
    page->dispose();
  }
}

TEST_F(SupportTest, TheLoginIsSignedAndOnlyASafeTokenCounts) {
  selfInfo().nick = "a 明";
  selfInfo().userId = 42;
  selfInfo().serverId = 3;
  logIn(R"({"success":1,"data":"x&ac=9"})");
  // The time differs from run to run, so it is read back from the URL to compute the expected
  // signature.
  auto time = requestedUrls.at(0).substr(requestedUrls[0].find("time=") + 5);
  time.resize(time.find('&'));
  // The signature covers the raw nick, 42 twice, server 3, the time, 120 and the key, while uname
  // carries the nick in URL encoding.
  EXPECT_EQ(requestedUrls[0], "https://help.example/qvt_android_client.index.php?uname=a+%E6%98%8E&sign=" +
                                  md5("a 明42423" + time + "120key") + "&sid=3&time=" + time + "&uid=42&openid=42&ac=1001&cid=120&pay=0");
  // The "&" in this token would add a parameter to later URLs. The login therefore does not count,
  // and requestTypes sends nothing: the login stays the only request.
  EXPECT_EQ(models::gmInfo->loginSuccess, 0);
  SupportService::requestTypes(scene(), [](auto&) {});
  app().runFrames(5);
  EXPECT_EQ(requestedUrls.size(), 1u);
  logIn(R"({"success":1,"data":"t\/1"})");
  EXPECT_EQ(models::gmInfo->sinfo, "t/1");
}

TEST_F(SupportTest, EachAccountHasContactDataOfItsOwn) {
  using SupportService::Contact;
  selfInfo().account = "pq_anna";
  Contact{"安娜", "13800000000", "10001"}.save();
  selfInfo().account = "pq_bo";
  EXPECT_EQ(Contact::load().phone, "");
  selfInfo().account = "pq_anna";
  EXPECT_EQ(Contact::load().phone, "13800000000");
}

TEST_F(SupportTest, AQuestionsTitleMayHoldAnEscapedQuote) {
  logIn(R"({"success":1,"data":"t"})");
  answer = [](std::string_view) { return R"({"data":[{"sysid":9,"pb_title":"\u0022一二三四五","pb_status":6}]})"; };
  scene().add(*make<SetUpQuestionPanel>());
  app().runFrames(5);
  // The decoded title has six characters, the quote included; the label shows the first four and
  // two dots.
  EXPECT_EQ(text("slot1/titleLabel"), "\"一二三..");
  EXPECT_EQ(text("slot1/stateLabel"), texts("SetUpQuestionItem.text4"));
}

TEST_F(SupportTest, AFailedPageOfQuestionsIsNeitherEmptyNorTheLast) {
  logIn(R"({"success":1,"data":"t"})");
  answer = [](std::string_view) { return R"({"success":0,"data":"busy"})"; };
  scene().add(*make<SetUpQuestionPanel>());
  app().runFrames(5);
  // One request for the login and one for the list: the failed page is not asked for again within
  // these frames.
  EXPECT_EQ(requestedUrls.size(), 2u);
  EXPECT_FALSE(scene().at<Widget>("emptyLabel").enabled());
  EXPECT_TRUE(models::gmInfo->infoList.empty());
}
