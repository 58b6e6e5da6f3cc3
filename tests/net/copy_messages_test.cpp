/*
 * Sends dungeon messages through a fake server to the installed handlers and checks the models
 * they fill. Entering makes a dungeon current, later messages about monsters, waves, drops and
 * time update that dungeon, and quitting ends it, so most tests call enter() first. The handlers
 * share the CopyInfo model, the ids in globalData and the template tables filled by the fixture.
 * Notices and events go into one recorded text, which takeRecorded() hands out and empties. The
 * last tests call the day, chest and mission lookups directly.
 */
#include "core/events/copies.h"
#include "core/server_time.h"
#include "data/model/copies/copy_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_template.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/welfare/vip_template.h"
#include "net/install.h"
#include "tests/support/fake_server.h"
#include "tests/support/models.h"

using namespace GlobalEventType;

// Fixture with the handlers installed and three dungeon templates: one with a daily limit and
// three missions, and two demon cards, deliberately listed with the higher id first.
class CopyTest : public ModelTest {
 protected:
  FakeServer server;
  CopyInfo& copies = *models::copyInfo;

  // The texts must be read before a test sends anything, because refusals are checked by their
  // wording. Only mission 12 gets a mission template, so a value such as 70 experience can have
  // come from nowhere else.
  CopyTest() {
    installNet(game);
    readTexts("EnterCopyMessageHandler.text1=done today\nEnterCopyMessageHandler.text4=refused %s\n");
    std::vector<CopyTemplateInfo> rows(3);
    rows[0] = {.copyId = CopyId::MATERIAL, .dayTimes = 2, .missions = {11, 12, 13}};
    rows[1] = {.copyId = 20007, .cardType = CopyTemplateInfo::demonCard};
    rows[2] = {.copyId = 20003, .cardType = CopyTemplateInfo::demonCard};
    fill(*allTemplates::copyTemplateList, rows);
    fill(*allTemplates::copyMissionTemplateList,
         {{.copyId = CopyId::MATERIAL, .missionId = 12, .awardExp = 70, .copper = 7, .rewardItems = "1,1#2,2"}});
    recordEvent(bus(), copy_result, "result");
    recordEvent(bus(), copy_left, "left");
  }
  // The trailing 5 is what the refusal text prints in place of its %s, which gives "refused 5".
  void enter(int copyId, int count, int missionId) { server.send(MessageType::ENTER_COPY, {{copyId, count, missionId}, 5}); }
};

// Three messages that open no dungeon come first: they yield two notices, and the current id stays
// -1.
TEST_F(CopyTest, IsEnteredAndLeft) {
  enter(0, 0, 0);
  enter(EnterCopy::REFUSED, 0, 0);
  enter(CopyId::DATI, 1, 0);
  EXPECT_EQ(takeRecorded(), "refused 5, done today");
  EXPECT_EQ(globalData.currentCopyId, -1);

  // These dungeons have no data class of their own.
  for (int copyId : {CopyId::DUJIE + 0, CopyId::MOBANG + 0, 777}) {
    // Adding 0 to the enumerators in the list above turns them into plain ints, so that they can
    // share a braced list with 777, an id without a template.
    enter(copyId, 1, 4);
    EXPECT_EQ(globalData.currentCopyId, copyId);
    EXPECT_EQ(copies.currentCopyInfo->mission, 4);
    server.send(MessageType::COPY_TIME_INFO, {30, 60});
    EXPECT_EQ(copies.currentCopyInfo->leftTime, 30);
    server.send(MessageType::QUIT_COPY, {copyId});
    EXPECT_EQ(takeRecorded(), "left");
    EXPECT_EQ(globalData.lastCopyId, copyId);
    // currentCopyInfo can still be read after the hero has left, and the 30 seconds stored above
    // are back to 0.
    EXPECT_EQ(copies.currentCopyInfo->leftTime, 0);
  }
}

// A result is the event with the dungeon's id, and it comes before "left". The material dungeon
// shows one even with 3 monsters remaining, the expedition needs the count to be 0, the treasure
// dungeon shows none at 0, and SKYDREAMLAND raises neither event.
TEST_F(CopyTest, ShowsItsResultOnlyIfItWasWon) {
  struct Case {
    int copyId, monsters;
    const char* events;
  };
  // The list type is spelled out because the compiler can't deduce it from nested braces.
  for (auto& [copyId, monsters, events] : std::initializer_list<Case>{{CopyId::MATERIAL, 3, "result 50101, left"},
                                                                      {CopyId::EXPEDITION, 3, "left"},
                                                                      {CopyId::EXPEDITION, 0, "result 50201, left"},
                                                                      {20007, 0, "result 20007, left"},
                                                                      {CopyId::TREASURE, 0, "left"},
                                                                      {CopyId::SKYDREAMLAND, 0, ""}}) {
    enter(copyId, 1, 1);
    // The count has to arrive between entering and quitting, since the decision about the result
    // is made from it when the hero leaves.
    server.send(MessageType::COPY_MONSTER_COUNT, {monsters, 9});
    server.send(MessageType::QUIT_COPY, {copyId});
    EXPECT_EQ(takeRecorded(), events) << copyId;
    EXPECT_EQ(globalData.currentCopyId, -1);
  }
  enter(CopyId::EXPEDITION, 1, 1);  // the hero leaves before the server has told the number of monsters
  // The expedition was won with a count of 0 earlier in this test. That old zero must not make
  // this visit a victory, and neither must the award message.
  server.send(MessageType::COPY_DEFENCEDAWARD, {CopyId::EXPEDITION});
  server.send(MessageType::QUIT_COPY, {CopyId::EXPEDITION});
  EXPECT_EQ(takeRecorded(), "left");
  server.send(MessageType::COPY_DEFENCEDAWARD, {CopyId::MINESWEEPER});
  EXPECT_EQ(takeRecorded(), "") << "the mine sweeper has its own message for that";
  // This award shows its result at once, without the dungeon being entered or left. The 7 becomes
  // the award wave, and the pair 5, 2 is the goods with its count.
  server.send(MessageType::COPY_DEFENCEDAWARD, {CopyId::DEFENED, 7, 20, 30, {{5, 2}}});
  EXPECT_EQ(takeRecorded(), "result 51101");
  EXPECT_EQ(copies.defenesCopyInfo.awardWave, 7);
  EXPECT_EQ(copies.defenesCopyInfo.goodsList[0].count, 2);
}

// Follows one daily limit through entries, a VIP bonus and the server's own counts. What is left
// is the template's dayTimes plus the bonus, less the entries made.
TEST_F(CopyTest, CountsEntries) {
  fill(*allTemplates::vipTemplateList, {{.level = 3, .materialCount = 1}});
  enter(CopyId::MATERIAL, 1, 11);
  // Right after an entry, -1 gives the count of the dungeon just entered: 2 a day less 1 entry
  // leaves 1.
  EXPECT_EQ(copies.getCopyLeftCount(-1), 1);
  // VIP level 3 adds one material entry, so 2 + 1 - 1 = 2.
  selfInfo().vipLevel = 3;
  EXPECT_EQ(copies.getCopyLeftCount(CopyId::MATERIAL), 2);
  // DUJIE has no row in the template table either, yet it gets one entry, while the unknown 777
  // gets none.
  EXPECT_EQ(copies.getCopyLeftCount(CopyId::DUJIE), 1);
  EXPECT_EQ(copies.getCopyLeftCount(777), 0);

  CopyEnterCount counts;
  // The server's number replaces the local one: 3 entries out of 2 + 1 leave 0.
  counts.counts = {{CopyId::MATERIAL, 3}};
  // A chapter listed under the expedition is not taken for the demon chapter, so ChapterLianyao
  // stays 0.
  counts.demonChapters = {{CopyId::EXPEDITION, 4}};
  counts.tries = {{CopyId::QIN_QI_LINGJING, 7}};
  server.send(MessageType::COPY_ENTER_COUNT, counts);
  EXPECT_EQ(copies.getCopyLeftCount(CopyId::MATERIAL), 0);
  EXPECT_EQ(copies.ChapterLianyao, 0);
  EXPECT_EQ(copies.lingjingInfo.count, 7);
  server.send(MessageType::COPY_ENTER_COUNT, {.tries = {{CopyId::QIN_QI_LINGJING, 17}}});
  EXPECT_EQ(copies.getCopyLeftCount(CopyId::MATERIAL), 0) << "the message changes only the dungeons that it names";
  recordEvent(copies, playerInfo_copyTodayMax, "max");
  // The two resets differ only in the dungeon they name, and together they raise a single "max".
  // The demon dungeon ends up with mission 9 and the chapters 2 and 5.
  server.send(MessageType::COPY_MISSION_RESET, {{CopyId::EXPEDITION, 9, 1}, 2, 5});
  server.send(MessageType::COPY_MISSION_RESET, {{CopyId::DEMON, 9, 1}, 2, 5});
  EXPECT_EQ(takeRecorded(), "max");
  EXPECT_EQ(copies.chapter, 2);
  EXPECT_EQ(copies.ChapterLianyao, 5);
  EXPECT_EQ(copies.getMaxMission(CopyId::DEMON), 9);
  // The material dungeon was entered but not left, so clearing must also reset the current id. The
  // tries go back to 20, not to 0.
  clearAllData();
  EXPECT_EQ(copies.getCopyCount(CopyId::MATERIAL), 0);
  EXPECT_EQ(globalData.currentCopyId, -1);
  EXPECT_EQ(copies.lingjingInfo.count, 20);
}

// Covers what the server reports during a run, then the sweeps, which belong to a dungeon id and
// not to the current run.
TEST_F(CopyTest, StoresWavesDropsAndSweeps) {
  GoodsTemplateInfo purse;
  purse.templateId = 8;
  // The category marks these goods as money, so their amount must not be counted as a number of
  // items.
  purse.categoryId = CategoryType::copperType;
  fill(*allTemplates::goodsTemplateList, {purse});
  enter(CopyId::MATERIAL, 1, 11);
  auto& copy = *copies.currentCopyInfo;
  // Wave 2 of the missions 11, 12, 13 is mission 12, and its template supplies the 70 for
  // currentExp. The 100 in the message is the total so far.
  server.send(MessageType::COPY_MJ_INFO, {.wave = 2, .waveCount = 3, .exp = 100, .copper = 10});
  EXPECT_EQ(copy.currentExp, 70);
  EXPECT_EQ(copy.totalExp, 100);
  // Goods 9 come in two rows, and the purse's 500 is not added to itemCount, which is 3.
  server.send(MessageType::COPY_DROP_INFO, {{{8, 500}, {9, 2}, {9, 1}}, 55});
  EXPECT_EQ(copy.itemCount, 3);
  EXPECT_EQ(copy.itemList.size(), 3u);
  server.send(MessageType::COPY_TIMEUPDATE, {.leftMonster = 4, .totalMonster = 5, .leftTime = 60});
  EXPECT_EQ(copy.leftMonster, 4);
  EXPECT_EQ(copy.leftTime, 60);
  EXPECT_EQ(copy.totalTime, 0);

  // Both sweeps are stored, but just the first leads to a request for its award. Taking that
  // request leaves none for 20003.
  server.send(MessageType::COPY_SD_INFO,
              {{{20007, 1, 2, ServerTime{99}, 0, 0, 500, "5,1|6,2"}, {20003, 1, 1, ServerTime{99}, 1, 0, 0, ""}}});
  EXPECT_EQ(server.takeRequest(MessageType::COPY_SD_AWARD)->copyId, 20007);
  EXPECT_EQ(server.takeRequestCount(MessageType::COPY_SD_AWARD), 0);
  // The text "5,1|6,2" gives two goods, and a copper entry follows them as the third. The size is
  // asserted because the next line would otherwise read past the end.
  ASSERT_EQ(copies.getSweepInfo(20007)->award.size(), 3u);
  EXPECT_EQ(copies.getSweepInfo(20007)->award[2].templateId, CategoryType::copperItem);
}

TEST_F(CopyTest, StoresTheFastestPlayers) {
  // The fastest times and the hero's own times are separate lists, joined by mission: 3 gets 50
  // from the first and 61 from the second. Mission 4 has just an own time.
  CopyKingRecord demons{20007, {{3, 50, {}, {{.userId = 7, .nick = "Ann"}}}}, {{3, 61}, {4, 70}}, 0};
  server.send(MessageType::COPY_KING_INFO, demons);
  auto& mission = copies.getCopyInfo(20007).copyKings[3];
  EXPECT_EQ(mission.kingPassTime, 50);
  EXPECT_EQ(mission.selfPassTime, 61);
  EXPECT_EQ(mission.players[0].userId, 7);
  // For the tower the players are sent as bare nicknames, and the last number is the hero's rank.
  // The ranking is read by position, so mission 1 is found at index 0.
  CopyKingRecord tower{CopyId::LIANYU, {{1, 9, CopyKingRecord::Mission::nicksOnly, {{.nick = "Ben"}}}}, {}, 12};
  server.send(MessageType::COPY_KING_INFO, tower);
  EXPECT_EQ(copies.copyLYInfo.myRank, 12);
  EXPECT_EQ(copies.copyLYInfo.ranking.at(0).players[0].nick, "Ben");
}

TEST_F(CopyTest, TheTowerKeepsItsRankingInOrderAndIgnoresDrops) {
  enter(CopyId::LIANYU, 1, 1);
  server.send(MessageType::COPY_KING_INFO, {CopyId::LIANYU, {{7}}});
  // Four entries have arrived by now, with 9 sent twice. Three are kept, and mission 3 comes last.
  server.send(MessageType::COPY_KING_INFO, {CopyId::LIANYU, {{9}, {9}, {3}}});
  auto& tower = copies.copyLYInfo;
  ASSERT_EQ(tower.ranking.size(), 3u);
  EXPECT_EQ(tower.ranking.back().missionId, 3);
  // The tower is the current dungeon here, so this drop message would reach it; its total
  // experience must remain 0 despite the 55.
  server.send(MessageType::COPY_DROP_INFO, {{{9, 2}}, 55});
  EXPECT_EQ(tower.totalExp, 0);
}

TEST_F(CopyTest, TheHelpersOfThePreviousDungeonAreGone) {
  // Puts a helper into the list before entering, because an empty list at the end would prove
  // nothing otherwise.
  copies.defenesCopyInfo.updateCalledList({{GuardKind::defender}});
  enter(CopyId::DEFENED, 1, 1);
  EXPECT_TRUE(copies.defenesCopyInfo.calledList.empty());
}

// Days are rounded up and then wrapped to 1 to 7. One second counts as day 1 and so does a full
// day, one second more is day 2, and seven days and a second are 8 begun days, which is day 1
// again. Zero gives 7 and a time before the opening still lands in the range: -1 becomes 6.
TEST(MaterialCopy, HasADifferentAwardOnEachOfSevenDays) {
  for (auto [seconds, day] :
       {std::pair{0, 7}, {1, 1}, {SECONDS_PER_DAY, 1}, {SECONDS_PER_DAY + 1, 2}, {7 * SECONDS_PER_DAY + 1, 1}, {-SECONDS_PER_DAY, 6}})
    EXPECT_EQ(materialDay(daysBegunSinceOpening(ServerTime{seconds}, {})), day) << seconds;
}

TEST_F(CopyTest, TheTowerShowsTheNextChests) {
  auto& tower = copies.copyLYInfo;
  EXPECT_EQ(tower.getAwardLevel(), 1);
  // Each bit stands for one chest, the lowest for chest 1. The level follows the number of bits
  // set but stays within 1 and 12: none gives 1, three give 3, fifteen give 12.
  for (auto [bits, level] : {std::pair{0, 1}, {1, 1}, {7, 3}, {0x7fff, 12}}) {
    server.send(MessageType::COPY_MISSION_AWARD_LIST, {CopyId::LIANYU, bits, 1});
    EXPECT_EQ(tower.getAwardLevel(), level) << bits;
  }
  // The bits of the last round, 0x7fff, are still stored: chest 15 is the highest one set, and
  // there is no chest 0.
  EXPECT_TRUE(tower.getState(15));
  EXPECT_FALSE(tower.getState(16));
  EXPECT_FALSE(tower.getState(0));
}

TEST_F(CopyTest, MissionsAreFoundByIdAndNumber) {
  auto& table = *allTemplates::copyTemplateList;
  auto* copy = table.getTemplate(CopyId::MATERIAL);
  // Numbers start at 1, so 12 in the list 11, 12, 13 is number 2. An id past the end counts on
  // from the first, 14 - 11 + 1 = 4, while one before it gives -1.
  for (auto [id, number] : {std::pair{12, 2}, {14, 4}, {10, -1}}) EXPECT_EQ(copy->missionIdToIndex(id), number);
  // INT_MIN is here because subtracting 1 from it overflows; the range has to be checked before a
  // number is turned into an index.
  for (int number : {4, 0, INT_MIN}) EXPECT_EQ(copy->missionIndexToId(number), 0);
  EXPECT_EQ(CopyTemplateInfo{}.missionIdToIndex(1), -1);
  // The demon cards come out with the lowest id first, although 20007 was filled in before 20003.
  EXPECT_EQ(table.getXMCopy().front()->copyId, 20003);
  EXPECT_FALSE(table.isXMCopy(20001));
  // The argument counts from 1 and picks a part between the # signs: part 2 of "1,1#2,2" is goods
  // 2.
  EXPECT_EQ(allTemplates::copyMissionTemplateList->getTemplate(12)->getRewardItems(2)[0].templateId, 2);
}
