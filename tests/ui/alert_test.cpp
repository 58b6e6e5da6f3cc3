/*
 * Checks when a question box closes, which callback it runs, and when it is not shown at all. The
 * fixture is the owner of most questions, and their callbacks append to `answers`, so one string
 * shows which callbacks ran, how often and in which order. Time is driven in two ways: frames
 * advance the countdown, while syncSystemDate() moves the clock that decides about midnight.
 */
#include "ui/kit/windows/alert.h"

#include "core/events/scene.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/system_date_info.h"
#include "engine/base/text.h"
#include "engine/services/services.h"
#include "tests/support/screen_test.h"
#include "ui/kit/windows/container_manager.h"

struct AlertTest : ScreenTest, Owner {
  std::string answers;
  Alert::Question question() {
    return {.text = "?", .onOk = [this] { answers += "ok "; }, .onCancel = [this] { answers += "cancel "; }};
  }
  bool isQuestionOpen() { return has("titleLabel_Copy0"); }
};

TEST_F(AlertTest, TheBoxClosesBeforeItsCallbackRuns) {
  auto first = question();
  // The callback opens a second question with the same buttons. If the first box closed after its
  // callback, it could take the new one with it.
  first.onOk = [this] { Alert::ask(*this, question()); };
  Alert::ask(*this, first);
  tap("nomalBtn1");
  EXPECT_TRUE(isQuestionOpen());  // the next question
  tap("nomalBtn2");
  EXPECT_FALSE(isQuestionOpen());
  EXPECT_EQ(answers, "cancel ");
}

TEST_F(AlertTest, CountsDownAndAnswersItself) {
  struct Case {
    Alert::Kind kind;
    const char* counting;
    const char* answer;
  };
  for (const Case& each : std::initializer_list<Case>{
           {Alert::Ok, "nomalBtn1", "ok "}, {Alert::OkCancel, "nomalBtn1", "ok "}, {Alert::CancelOnTimeout, "nomalBtn2", "cancel "}}) {
    answers = "";
    auto timed = question();
    timed.kind = each.kind;
    timed.timeoutSeconds = 2;
    Alert::ask(*this, timed);
    EXPECT_TRUE(text(each.counting).ends_with("2"));
    // At 60 frames per second this is about 1.2 seconds, so the display goes from 2 to 1. The next
    // second passes the timeout.
    app().runFrames(70);
    EXPECT_TRUE(text(each.counting).ends_with("1"));
    runSeconds(1);
    EXPECT_EQ(answers, each.answer);
  }
}

TEST_F(AlertTest, ASilencedQuestionCountsAsConfirmedUntilMidnight) {
  models::systemDateInfo->syncSystemDate(1700000000);
  auto silent = question();
  silent.noAlertKey = NoAlertUtils::EXPAND_BAG;
  Alert::ask(*this, silent);
  tap("checkBox");
  tap("nomalBtn2");  // cancelled, so the check box has no effect
  // The second round confirms with the box checked, so the third ask() opens nothing and runs onOk
  // at once. This explains the two "ok" in the answers.
  Alert::ask(*this, silent);
  tap("checkBox");
  tap("nomalBtn1");
  Alert::ask(*this, silent);
  EXPECT_FALSE(isQuestionOpen());
  EXPECT_EQ(answers, "cancel ok ok ");
  // A whole day later, so midnight has passed in whatever time zone is set.
  models::systemDateInfo->syncSystemDate(1700000000 + 86400);
  Alert::ask(*this, silent);
  EXPECT_TRUE(isQuestionOpen());
  tap("nomalBtn2");
  // Writes to the entry of this question, hero and currency directly. A value this far in the
  // future must not silence the question for good.
  storage().number(formatText("%s_%s_%s", NoAlertUtils::EXPAND_BAG, selfInfo().userId, Price{}.payType),
                   INT64_MAX);  // as in a damaged file
  Alert::ask(*this, silent);
  EXPECT_TRUE(isQuestionOpen());
}

TEST_F(AlertTest, AnOpenQuestionIsCancelledAtMidnight) {
  // A multiple of 86400 seconds, and so midnight in the time zone 0 set below.
  constexpr int64_t MIDNIGHT = 19676 * 86400;
  models::systemDateInfo->setTimeZone(0);
  // One second before 23:00, so the two seconds that follow cross a full hour that is not
  // midnight.
  models::systemDateInfo->syncSystemDate(MIDNIGHT - 3601);
  Alert::ask(*this, question());
  runSeconds(2);
  EXPECT_TRUE(isQuestionOpen()) << "questions stay open at every other full hour";
  models::systemDateInfo->syncSystemDate(MIDNIGHT - 1);
  runSeconds(2);
  EXPECT_FALSE(isQuestionOpen());
  EXPECT_EQ(answers, "cancel ");
}

TEST_F(AlertTest, DoNotAskAgainAppliesToOneHeroOneCurrencyAndNoHigherPrice) {
  models::systemDateInfo->syncSystemDate(1700000000);
  // Returns whether a box was opened: ask() gives back an empty reference for a silenced question.
  auto isAsked = [this](Price price) {
    auto paid = question();
    paid.noAlertKey = NoAlertUtils::SEND_FLOWER;
    paid.price = price;
    auto box = Alert::ask(*this, paid);
    return box.get() != nullptr;
  };
  ASSERT_TRUE(isAsked({PayType::BINGDGOLD, 10}));
  tap("checkBox");
  tap("nomalBtn1");
  EXPECT_FALSE(isAsked({PayType::BINGDGOLD, 10}));
  // The confirmed price was 10, so 10 passes silently, but 11 must be asked again.
  EXPECT_TRUE(isAsked({PayType::BINGDGOLD, 11}));
  EXPECT_TRUE(isAsked({PayType::GOLD, 10}));
  selfInfo().userId = 8;
  EXPECT_TRUE(isAsked({PayType::BINGDGOLD, 10}));
}

TEST_F(AlertTest, TheCountDownPausesWhileTheBoxIsCovered) {
  auto timed = question();
  timed.timeoutSeconds = 2;
  Alert::ask(*this, timed);
  auto cover = make<Layer>();  // such as a tutorial step or an announcement
  cover->touchable(true);
  layers().tipContainer->add(*cover, 1);
  // Longer than the timeout of two seconds, so an answer here would mean that the countdown went
  // on under the cover.
  runSeconds(3);
  EXPECT_EQ(answers, "");
  cover->dispose();
  EXPECT_TRUE(app().runUntil([&] { return answers == "ok "; }));
}

TEST_F(AlertTest, NoCallbackRunsAfterTheSceneOrTheOwnerIsGone) {
  Alert::ask(*this, question());
  bus().dispatch(GlobalEventType::scene_closeOtherPanel);
  EXPECT_FALSE(isQuestionOpen());
  {
    // The owner is destroyed at the end of this block while its question is still open. The tap
    // afterwards must close the box without calling into the dead panel.
    struct Panel : Owner {
    } panel;
    Alert::ask(panel, question());
  }
  tap("nomalBtn1");
  EXPECT_FALSE(isQuestionOpen());
  EXPECT_EQ(answers, "");
}

TEST(AlertPicture, Kinds) {
  // Static, so that the owner outlives the lambda that opens the box.
  static Owner nobody;
  checkScreenPicture("alert", {},
                     [] { Alert::ask(nobody, {.text = "确定要花费 200 钻石扩充背包吗？", .noAlertKey = NoAlertUtils::EXPAND_BAG}); });
  checkScreenPicture("alert_long", {}, [] {
    Alert::tell(texts("AccountLostConnectMessageHandler.text7") + "\n" + texts("AccountLostConnectMessageHandler.text1"));
  });
  checkScreenPicture("alert_single", {}, [] { Alert::tell(texts("ContainerManager.text1"), 5); });
}
