#include "core/events/modules.h"
#include "core/events/scene.h"
#include "core/modules.h"
#include "data/model/people/letter_info_list.h"
#include "engine/scene/scroll.h"
#include "features/mail/install.h"
#include "tests/support/fake_server.h"
#include "tests/support/screen_test.h"

namespace {

struct MailTest : ScreenTest {
  FakeServer server;
  MailTest() : ScreenTest({installMail}) { loadTables(); }

  void addLetter(int64_t id, int copper = 0, int fetchState = 0) {
    models::letterInfoList->updates({{{.letterId = id, .title = std::to_string(id), .copper = copper, .fetchState = fetchState}}});
  }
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
  for (auto [copper, fetchState, reads, collects] : {Case{0, 0, 1, 0}, Case{5, 1, 0, 1}, Case{5, 1025, 0, 0}}) {
    addLetter(1, copper, fetchState);
    modules().open(ModuleType::letter);
    tap("letterBoard");
    tap("backBtn_Copy0");
    EXPECT_EQ(server.takeRequestCount(MessageType::LETTER_READ), reads);
    EXPECT_EQ(server.takeRequestCount(MessageType::LETTER_ATTACH_RECEIVE), collects);
    EXPECT_EQ(server.takeRequestCount(MessageType::LETTER_DELETE_ONE), 1);
    server.send(MessageType::LETTER_DELETE_ONE, LetterDeleteOne{1, 0});
    EXPECT_EQ(titles(), "1");
    tap("closeBtn_Copy0");
  }
}

TEST_F(MailTest, AnOpenMailboxShowsNewChangedAndDeletedLettersAtOnce) {
  for (int id : {1, 2, 3, 4}) addLetter(id);
  modules().open(ModuleType::letter);
  addLetter(5);  // while the rows are being built
  server.send(MessageType::LETTER_DELETE_ONE, LetterDeleteOne{2, 1});
  EXPECT_EQ(titles(), "431");

  tap("letterBoard");
  addLetter(4, 100);  // the same letter again, now with money
  tap("backBtn_Copy0");
  EXPECT_EQ(server.takeRequest<LetterAttachReceive>(MessageType::LETTER_ATTACH_RECEIVE).value().letterId, 4);

  tap("letterBoard");
  server.send(MessageType::LETTER_DELETE, LetterDelete{{{4, true}, {3, false}, {99, true}}});
  EXPECT_FALSE(scene().find("letterTittle"));
  EXPECT_EQ(titles(), "31");

  tap("letterBoard");
  bus().dispatch(GlobalEventType::scene_reConnect);
  EXPECT_FALSE(globalManager.uiClickContainer->top());
}

}  // namespace
