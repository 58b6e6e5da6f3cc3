/*
 * Drives the mail window by taps and server messages, then checks the letter list behind it
 * without a screen. Window tests put letters straight into models::letterInfoList, and FakeServer
 * keeps the requests the client sends until a test takes them. Letter 1 is reused from case to
 * case, so its requests must be taken before the next case.
 */
#include "core/events/mail.h"

#include "core/events/modules.h"
#include "core/events/scene.h"
#include "core/modules.h"
#include "data/model/people/letter_info_list.h"
#include "data/model/system_date_info.h"
#include "data/static/goods/category_type.h"
#include "engine/scene/scroll.h"
#include "features/mail/install.h"
#include "tests/support/fake_server.h"
#include "tests/support/models.h"
#include "tests/support/screen_test.h"

namespace {

struct MailTest : ScreenTest {
  FakeServer server;
  MailTest() : ScreenTest({installMail}) { loadTables(); }

  // The title is the id, which lets titles() return the order of the rows as digits. An id that is
  // already listed replaces that letter's data.
  void addLetter(int64_t id, int copper = 0, int fetchState = 0) {
    models::letterInfoList->updates({{{.letterId = id, .title = std::to_string(id), .copper = copper, .fetchState = fetchState}}});
  }
  // The rows are built over several frames, so the list is read after five of them.
  std::string titles() {
    app().runFrames(5);
    auto& list = scene().at<ListView>("list_panel_Copy0");
    std::string all;
    for (int i = 0; i < list.count(); ++i) all += list.item(i)->at<Widget>("letterTitle").text();
    return all;
  }
};

TEST_F(MailTest, TheButtonMarksALetterAsReadOrCollectsItsAttachmentsAndDeletesIt) {
  struct Case {
    int copper, fetchState, reads, collects;
  };
  // 1025 is 1024 + 1. With one bit set the copper still waits; with both there is nothing to
  // collect and the letter is just deleted.
  for (auto [copper, fetchState, reads, collects] : {Case{0, 0, 1, 0}, Case{5, 1, 0, 1}, Case{5, 1025, 0, 0}}) {
    addLetter(1, copper, fetchState);
    modules().open(ModuleType::letter);
    tap("letterBoard");
    tap("backBtn_Copy0");
    EXPECT_EQ(server.takeRequestCount(MessageType::LETTER_READ), reads);
    EXPECT_EQ(server.takeRequestCount(MessageType::LETTER_ATTACH_RECEIVE), collects);
    EXPECT_EQ(server.takeRequestCount(MessageType::LETTER_DELETE_ONE), 1);
    // The server refuses the deletion, so the row stays.
    server.send(MessageType::LETTER_DELETE_ONE, {1, false});
    EXPECT_EQ(titles(), "1");
    tap("closeBtn_Copy0");
  }
}

TEST_F(MailTest, AnOpenMailboxShowsNewChangedAndDeletedLettersAtOnce) {
  for (int id : {1, 2, 3, 4}) addLetter(id);
  modules().open(ModuleType::letter);
  addLetter(5);  // while the rows are being built
  server.send(MessageType::LETTER_DELETE_ONE, {2, true});
  EXPECT_EQ(titles(), "431");

  tap("letterBoard");
  addLetter(4, 100);  // the same letter again, now with money
  tap("backBtn_Copy0");
  EXPECT_EQ(server.takeRequest(MessageType::LETTER_ATTACH_RECEIVE).value().letterId, 4);

  tap("letterBoard");
  // Letter 3 is refused and 99 is unknown; neither may disturb the removal of 4, whose open window
  // closes.
  server.send(MessageType::LETTER_DELETE, {{{4, true}, {3, false}, {99, true}}});
  EXPECT_FALSE(has("letterTittle"));
  EXPECT_EQ(titles(), "31");

  tap("letterBoard");
  bus().dispatch(GlobalEventType::scene_reConnect);
  EXPECT_FALSE(globalManager.uiClickContainer->top());
}

struct LettersTest : ModelTest {
  FakeServer server;
  LettersTest() { installMail(game); }
};

TEST_F(LettersTest, LettersAreSortedAndKeepTheirAttachments) {
  auto& letters = *models::letterInfoList;
  constexpr int now = 1'700'000'000;
  models::systemDateInfo->syncSystemDate(now);
  recordEvent(letters, GlobalEventType::playerInfo_letterAdd, "new");
  recordEvent(letters, GlobalEventType::playerInfo_letterDelete, "gone");
  auto letter = [](int64_t id, int date, bool read) {
    // 168 hours are 7 days. The gift was sent 2 days ago, which leaves the 5 days expected of
    // leftDay().
    return LetterRecord{.letterId = id, .sendDate = ServerTime{date}, .read = read, .validDate = 168};
  };
  server.send(MessageType::LETTER_UPDATE, {});
  auto gift = letter(4, now - 2 * 86400, false);
  gift.gold = 50;
  gift.goods = {{.templateId = 5, .count = 2}};
  // The gift comes twice in one message but is listed once, and the whole message raises one
  // event. Unread letters go first, then the newer, then the higher id: 3 and 2 share a date, 4 is
  // older, and 1 is last because it has been read.
  server.send(MessageType::LETTER_UPDATE, {{letter(1, now, true), letter(2, now - 5, false), letter(3, now - 5, false), gift, gift}});
  EXPECT_EQ(takeRecorded(), "new");
  std::string order;
  for (auto& each : letters.getLetterList()) order += std::to_string(each->letterId);
  EXPECT_EQ(order, "3241");
  auto giftLetter = letters.getLetter(4);
  EXPECT_EQ(giftLetter->leftDay(), 5);
  ASSERT_EQ(giftLetter->goodsList.size(), 2u);
  // Gold becomes one more item behind the ordinary goods.
  EXPECT_EQ(giftLetter->goodsList[1]->getTemplateId(), CategoryType::goldItem);
  letters.changeReadState(4, true);
  for (auto [taken, waits] : {std::pair{0, true}, {1, true}, {1024, true}, {1025, false}}) {
    letters.changeAttachState(4, taken);
    EXPECT_EQ(giftLetter->canReceiveGoods(), waits) << taken;
  }
  // Letters 2 and 3 are unread; 4 is read and fully collected by now.
  EXPECT_EQ(letters.getUnReadOrAttachCount(), 2);
  letters.removeLetters(4);
  // The second removal finds no letter and raises no event.
  letters.removeLetters(4);
  EXPECT_EQ(takeRecorded(), "gone 4");
  EXPECT_EQ(giftLetter->validDate, 168);  // a window may still show this letter
}

}  // namespace
