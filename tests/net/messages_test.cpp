// The server's messages are delivered as bytes and end up in the models.
#include "core/events/chat.h"
#include "core/events/global.h"
#include "core/events/goods.h"
#include "core/events/player.h"
#include "data/model/game_setting.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/hero/skill_item_list.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/server_clock.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/title_template.h"
#include "net/install.h"
#include "protocol/bonds.h"
#include "protocol/fight.h"
#include "protocol/hero.h"
#include "protocol/items.h"
#include "protocol/outfits.h"
#include "protocol/paid_request.h"
#include "protocol/player.h"
#include "protocol/system.h"
#include "protocol/tasks.h"
#include "tests/support/fake_server.h"
#include "tests/support/log_capture.h"
#include "tests/support/models.h"

using namespace GlobalEventType;

// Fixture for messages that go through the socket's deliver(), either as raw bytes or as records
// written by ByteWriter.
class MessagesTest : public ModelTest {
 protected:
  SelfPlayerInfo& self = selfInfo();
  MessagesTest() { installNet(game); }

  // Takes the body byte by byte, so a test fixes the exact layout. Writing it with the same record
  // description that reads it would hide a mistake in the order or width of a field.
  static void deliverBytes(int type, std::initializer_list<int> bytes) {
    std::string body;
    for (int byte : bytes) body += static_cast<char>(byte);
    serverSocket().deliver(type, body);
  }
  // The record type is deduced from the message type alone, because std::type_identity_t keeps the
  // second parameter out of deduction. That is what lets callers pass a plain braced list.
  template <class Record>
  static void deliver(ServerMessage<Record> type, const std::type_identity_t<Record>& record) {
    serverSocket().deliver(type, ByteWriter().record(record).take());
  }
};

TEST_F(MessagesTest, FillTheModelsByteForByte) {
  recordEvent(*models::goodsInfoList, playerInfo_goodsGain, "gain", &GoodsInfo::getTemplateId);
  recordEvent(self, playerInfo_property, "values");
  // Numbers are sent with the low byte first: these four bytes are 0x6553f100, or 1'700'000'000
  // seconds, and the clock returns milliseconds.
  deliverBytes(MessageType::SYS_DATE, {0x00, 0xf1, 0x53, 0x65});
  EXPECT_EQ(serverMs(), 1'700'000'000'000);
  // The pair 0xd1, 7 is 0x07d1, goods 2001, and the 3 further on is their count.
  deliverBytes(MessageType::ITEM_PLACE_UPDATE,
               {1, 0, 0, 0, 36, 0, 0, 0, 1, 1, 9, 0, 0, 0, 0, 0, 0, 0, 0xd1, 7, 0, 0, 1, 0, 3, 0, 36, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0});
  EXPECT_EQ(models::goodsInfoList->getGoodsCount(2001), 3);
  deliverBytes(MessageType::SKILL_INIT, {1, 0, 0, 0, 101, 0, 0, 0, 1, 5, 0, 0, 0, 0, 0, 0, 0, 2, 0});
  EXPECT_EQ(models::skillList->getSkillByGroupId(101)->level, 2);
  // The last three bytes are a text: its length 1 in two bytes, then the character. The needed
  // count is thus sent as text and read as the number 3.
  deliverBytes(MessageType::TASK_UPDATE, {1, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, '3'});
  EXPECT_EQ(models::taskItemList->getTask(1)->getNeedCounts(), std::vector<int64_t>{3});
  // Two 32-bit halves of 1 each make one 64-bit number, 2^32 + 1, so experience beyond the range
  // of an int survives.
  deliverBytes(MessageType::UPDATE_SELF_EXP, {1, 0, 0, 0, 1, 0, 0, 0});
  EXPECT_EQ(self.exp, 0x1'0000'0001);
  // These fields are 16 bits wide, which makes the third one 3.
  deliverBytes(MessageType::VIP_INFO, {1, 0, 2, 0, 3, 0, 4, 0, 0, 0});
  EXPECT_EQ(self.vipInfo.reliveCount, 3);
  std::vector<int> values;
  // Sixteen 32-bit numbers, each holding its own position, so a field that is skipped or swapped
  // shows up as a wrong value below: the abilities are numbers 7 to 10, and combat is the last.
  for (int i = 1; i <= 16; ++i) values.insert(values.end(), {i, 0, 0, 0});
  serverSocket().deliver(MessageType::UPDATE_USER_INFO, std::string(values.begin(), values.end()));
  EXPECT_EQ(self.abilitys, (std::array{7, 8, 9, 10}));
  EXPECT_EQ(self.hurt, 11);
  EXPECT_EQ(self.killValue, 15);
  EXPECT_EQ(self.combat, 16);
  EXPECT_EQ(takeRecorded(), "gain 2001, values");
}

// A body that ends too early must be dropped as a whole, without storing the fields that were
// still complete.
TEST_F(MessagesTest, ATruncatedMessageChangesNothing) {
  // Needs a name to live until the end of the test, since the complaints are logged while the
  // messages below are delivered.
  const LogCapture expectedComplaints;
  // Seven bytes of eight: gold is complete and would be 1, but it keeps its initial -1 because
  // copper lacks a byte.
  deliverBytes(MessageType::UPDATE_SELF_MONEY, {1, 0, 0, 0, 2, 0, 0});
  // Announces two items and ends within the first.
  deliverBytes(MessageType::ITEM_PLACE_UPDATE, {2, 0, 0, 0, 36, 0, 0, 0, 0});
  EXPECT_EQ(self.moneyInfo.gold, -1);
  EXPECT_TRUE(models::goodsInfoList->getGoodsList().empty());
}

TEST_F(MessagesTest, SystemMessagesAreShown) {
  recordEvent(*models::chatItemList, chat_appendItem, "line", &ChatItemInfo::message);
  recordEvent(bus(), global_systemHour, "day");
  // The type decides where the words go: 1 and 5 become chat lines, 3 and 10 are shown as notices,
  // and 6 shows nothing.
  for (int type : {1, 5, 3, 10, 6}) deliver(MessageType::SYS_MESS, {SysMess::Type{type}, 0, 0, "word" + std::to_string(type)});
  // This message has no body at all, and its arrival alone raises the event.
  deliverBytes(MessageType::SYS_DAY_REFRESH, {});
  EXPECT_EQ(takeRecorded(), "line word1, line word5, word3, word10, day");
  deliver(MessageType::TEAM_CHANGE_SETTING, {false});
  EXPECT_FALSE(models::gameSetting->tempRequest);
}

// While a paid request waits for its answer, sendPaid() returns false for another one. The test
// checks which messages count as the answer.
TEST_F(MessagesTest, LootIsNoAnswerToAPurchase) {
  FakeServer server;
  // Sets the starting balance, against which the later amounts are compared.
  deliver(MessageType::UPDATE_SELF_MONEY, {.gold = 500, .copper = 100});
  auto buys = [] { return sendPaid(MessageType::SEND_FLOWER, PresentRequest{7, 5}); };
  EXPECT_TRUE(buys());
  // Gold is unchanged and copper has grown by 60, as it does with loot, so the purchase is still
  // open. The item update and the event message below don't close it either.
  deliver(MessageType::UPDATE_SELF_MONEY, {.gold = 500, .copper = 160});
  deliver(MessageType::ITEM_PLACE_UPDATE, {});
  deliver(MessageType::SYS_MESS, {SysMess::event, 0, 0, "a wolf is slain"});
  EXPECT_FALSE(buys());
  // Gold falls from 500 to 400, which closes the first purchase. The next call sends the second.
  deliver(MessageType::UPDATE_SELF_MONEY, {.gold = 400, .copper = 160});
  EXPECT_TRUE(buys()) << "the first purchase has been paid";
  // A tip counts as a refusal, whereas the event message above did not, so a third purchase may go
  // out.
  deliver(MessageType::SYS_MESS, {SysMess::tip, 0, 0, "he has left"});
  EXPECT_TRUE(buys()) << "the second purchase was refused";
}

TEST_F(MessagesTest, GainedAndSoldItemsAreAnnounced) {
  readTexts(
      "PlayerNoticeUtils.text95=got %s\nGoodsMessageHandler.text7=you \nGoodsInfoTester.text3=threw away \ncommon.btnlabel49=sold \n");
  GoodsTemplateInfo potion;
  potion.templateId = 5;
  potion.name = "potion";
  GoodsTemplateInfo copper;
  copper.templateId = CategoryType::copperItem;
  fill(*allTemplates::goodsTemplateList, {potion, copper});
  // One notice comes from three gains: copper is not announced here, and goods 99 have no template
  // to take a name from.
  for (int id : {5, CategoryType::copperItem + 0, 99}) deliver(MessageType::GOODS_GAIN_MSG, {id, 3});
  EXPECT_EQ(takeRecorded(), "got 3x" + allTemplates::goodsTemplateList->getTemplate(5)->getColorName());
  // The second number chooses the wording: with 5 the sword was sold, with 0 the stone was thrown
  // away.
  deliver(MessageType::GOODS_SELL, {0, 5, "sword"});
  deliver(MessageType::GOODS_SELL, {0, 0, "stone"});
  recordEvent(bus(), playerInfo_goodsQuery, "item", &GoodsInfo::getTemplateId);
  deliver(MessageType::GOODS_QUERY, {{.templateId = 5}, 4});
  EXPECT_EQ(takeRecorded(), "you sold sword, you threw away stone, item 5");
}

TEST_F(MessagesTest, TitlesAreWonWornAndLost) {
  // Titles 5 and 400 have a picture and 6 has none, which decides whether the panel for a won
  // title opens.
  fill(*allTemplates::titleTemplateList,
       {{.id = 5, .resouceType = TitleTemplateInfo::picture}, {.id = 6}, {.id = 400, .resouceType = TitleTemplateInfo::picture}});
  recordEvent(bus(), scene_showTitleItemPanel, "won");
  recordEvent(self.titleInfo, playerInfo_addTitle, "new", &TitleInfo::templateId);
  recordEvent(self.titleInfo, playerInfo_changeTitle, "worn");
  deliver(MessageType::PLAYER_TITLE_INFO, {{{5, true, ServerTime{9}}}});  // the first list after the login announces nothing
  EXPECT_EQ(takeRecorded(), "new 5, worn 5");
  // Title 5 is already known, so just its time changes. Title 6 is new without a panel, and 400 is
  // new, won and worn.
  deliver(MessageType::PLAYER_TITLE_INFO, {{{5, false, ServerTime{10}}, {6, false}, {400, true}}});
  EXPECT_EQ(takeRecorded(), "new 6, new 400, won 400, worn 400");
  EXPECT_EQ(self.titleInfo.getTitle(5)->time, ServerTime{10});
  EXPECT_TRUE(self.gm);
  // Wearing 5 instead of 400 leaves gm set, so it doesn't depend on the title that is worn.
  deliver(MessageType::PLAYER_CHOOSE_TITLE, {5});
  // Title 77 is not owned and is passed over. Title 5 leaves the list, but its id is still
  // returned as the current one.
  deliver(MessageType::PLAYER_TITLE_DELETE, {{5, 77}});
  EXPECT_TRUE(self.gm);
  EXPECT_EQ(self.titleInfo.getCurrentTitleId(), 5);
  EXPECT_FALSE(self.titleInfo.getTitle(5));
}

// The first time received has nothing to be compared with, a step of 5 seconds is tolerated, and
// the next one of 55 seconds is reported.
TEST_F(MessagesTest, AClockThatWasFarOffIsReported) {
  FakeServer server;
  for (auto [seconds, reports] : {std::pair{1'700'000'000, 0}, {1'700'000'005, 0}, {1'700'000'060, 1}}) {
    server.send(MessageType::SYS_DATE, {seconds});
    EXPECT_EQ(server.takeRequestCount(MessageType::SYS_TIMEERROR), reports) << seconds;
  }
}
