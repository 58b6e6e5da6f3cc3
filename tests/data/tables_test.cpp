/*
 * Checks how tables travel from text to bytes and from bytes into the lists that the game asks.
 * TableText turns text into rows, block and file pack rows into the binary format, and load runs a
 * TableLoader over the bytes and returns what it logs. The loader fills the lists of allTemplates,
 * which all tests of this program share, so a test loads its own rows before it looks at them.
 * Tests about lookups alone fill a local list instead. Reading bytes is lenient and keeps what it
 * can, while reading text reports mistakes with their place.
 */
#include <gtest/gtest.h>

#include <set>

#include "core/global_data.h"
#include "data/static/companions/xiaofei_template.h"
#include "data/static/goods/gem_template.h"
#include "data/static/hero/fight_up_template.h"
#include "data/static/hero/skill_template.h"
#include "data/static/table/pack_tables.h"
#include "data/static/table/table_loader.h"
#include "data/static/table/table_text.h"
#include "data/static/tasks/task_ring_template.h"
#include "data/static/tasks/task_template.h"
#include "data/static/welfare/pay_template.h"
#include "data/static/welfare/welfare_template.h"
#include "data/static/world/gate_template.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "tests/support/game_data.h"

namespace {

// Packs the rows as one table: a 32-bit count followed by the rows. A gate takes 11 bytes, so a
// table with one gate has 15.
template <class Row>
std::string block(const std::vector<Row>& rows) {
  return ByteWriter().list<int32_t>(rows).take();
}

// Joins tables into a file: one byte for their number, then for each table its own number in one
// byte, a 32-bit length and the bytes. The length allows a reader to step over a table it doesn't
// know.
std::string file(const std::vector<std::pair<int, std::string>>& tables) {
  ByteWriter out;
  out.ubyte(tables.size());
  for (auto& [id, bytes] : tables) out.ubyte(id).uint32(bytes.size()).raw(bytes);
  return out.take();
}

// Reads the whole file and returns the lines that this writes to the log.
std::vector<std::string> load(const std::string& bytes) {
  std::vector<std::string> lines;
  setLogSink([&](std::string_view line) { lines.emplace_back(line); });
  TableLoader loader(bytes);
  while (loader.readFor()) {}
  // The sink refers to the local vector, so it must be gone before the function returns.
  setLogSink({});
  return lines;
}

const GateTemplateList& gates() { return *allTemplates::gateTemplateList; }

}  // namespace

TEST(Tables, AreReadByteForByte) {
  using namespace std::string_literals;
  // Numbers have their lowest byte first: e9 03 is 0x03e9, which is 1001, and 90 01 is 400. The
  // suffix s is needed because without it the string would end at the first zero byte.
  std::string bytes =
      "\x01\x02\x0f\0\0\0"  // one table: number 2, 15 bytes
      "\x01\0\0\0"          // one row
      "\x07\0\xe9\x03\xea\x03\x90\x01\x2c\x01\x01"s;
  EXPECT_EQ(file({{2, block(std::vector<GateTemplateInfo>{{7, 1001, 1002, 400, 300, true}})}}), bytes);
  EXPECT_TRUE(load(bytes).empty());
  const GateTemplateInfo* gate = gates().getTemplate(7);
  ASSERT_TRUE(gate);
  EXPECT_EQ(gate->nextMapId, 1002);
  EXPECT_EQ(gate->pos(), (Point{400, 300}));
  EXPECT_TRUE(gate->isHide);
  EXPECT_EQ(gates().getGateByScene(1001).size(), 1u);
  EXPECT_FALSE(gates().getTemplate(8));
}

TEST(Tables, HaveAReaderForEveryNumberInUse) {
  // The comparison below works both ways: it fails if a number in use has no reader and also if a
  // number listed here has got one. A new table therefore has to be removed from this set. Number
  // 1 is not in the range, since its bytes go to a block reader instead of a list of rows.
  const std::set<int> unused{13, 16, 17, 18, 21, 22, 29, 30, 31, 32, 33, 34, 35, 42, 43, 44, 57, 62, 65, 66, 126};
  for (int number = 2; number <= 143; ++number) EXPECT_EQ(BaseTable::find(number) == nullptr, unused.contains(number)) << number;
}

TEST(Tables, AreAlsoReadIfNoScreenShowsThem) {
  // int32 returns a reference to the temporary writer. The move takes its contents into the
  // returned value before the temporary is destroyed.
  auto rows = [](int count) { return std::move(ByteWriter().int32(count)); };
  std::string beads = rows(1).int32(30001).byte(2).take();
  std::string ways = rows(1).byte(4).text("1,2,3,4,5,6,7").text("500,900").int32(0).take();
  // Both rows have the key 3, 1. The check for two properties below shows that the later row wins
  // in this list.
  std::string states = rows(2).byte(3).byte(1).text("1,50").byte(3).byte(1).text("1,60|8,300").take();
  EXPECT_TRUE(load(file({{46, beads}, {75, ways}, {91, states}})).empty());
  EXPECT_EQ(allTemplates::taskLingZhuTemplateList->getTemplate(30001)->type, 2);
  EXPECT_EQ(allTemplates::fightUpTemplateList->getInfos(1)->player_level, (std::vector<int64_t>{500, 900}));
  EXPECT_FALSE(allTemplates::fightUpTemplateList->getInfos(2));
  EXPECT_EQ(allTemplates::xiaofeiTemplateList->getTemplate(3, 1)->propertys.size(), 2u);
  EXPECT_FALSE(allTemplates::xiaofeiTemplateList->getTemplate(9, 1));
}

// The number of a gate names both its ends, so 13 leads from map 1 (A) to map 3 (C). The result
// lists the gates in the order in which the player takes them.
TEST(Tables, FindTheShortestWayBetweenTwoMaps) {
  enum { A = 1, B, C, D, DEAD_END, ISLAND };
  GateTemplateList list;
  fill(list, {{12, A, B}, {13, A, C}, {14, A, C}, {23, B, C}, {34, C, D}, {35, C, DEAD_END}, {41, D, A}, {61, ISLAND, A}});
  // The way through B would need the three gates 12, 23 and 34. Gates 13 and 14 connect the same
  // maps, and the one listed first is taken.
  EXPECT_EQ(list.find(A, D), (std::vector{13, 34}));
  EXPECT_EQ(list.find(D, C), (std::vector{41, 13}));
  EXPECT_TRUE(list.find(A, DEAD_END).empty()) << "no gate leads out of the dead end";
  // Here the reason differs from the dead end: the island has a gate that leads out but none that
  // leads in.
  EXPECT_TRUE(list.find(A, ISLAND).empty());
}

// Players can still log in with a broken file, which leaves one line in the log.
TEST(Tables, KeepTheWholeRowsOfABrokenFile) {
  std::string two = block(std::vector<GateTemplateInfo>{{1, 1001, 1002}, {2, 1002, 1001}});
  // Replaces the four bytes of the count and keeps the 22 bytes of the two gates.
  auto counted = [&](int32_t count) { return ByteWriter().int32(count).raw(two.substr(4)).take(); };
  struct Case {
    const char* what;
    std::string bytes;
    size_t rows, lines;
  };
  // A broken table keeps the rows that were read whole. In the case with 40 bytes, table 2 ends
  // after 1 + 5 + 26 = 32 bytes, and table 3 has its header but only 3 of its 26 bytes, so the
  // gates survive and one line is logged. A table without even a count is simply empty and logs
  // nothing.
  for (const Case& c : std::initializer_list<Case>{{"whole", file({{2, two}}), 2, 0},
                                                   {"a row cut off", file({{2, two.substr(0, two.size() - 1)}}), 1, 1},
                                                   {"more rows than bytes", file({{2, counted(INT32_MAX)}}), 2, 1},
                                                   {"a negative count", file({{2, counted(-1)}}), 0, 1},
                                                   {"bytes after the last row", file({{2, two + "more"}}), 2, 1},
                                                   {"no count", file({{2, ""}}), 0, 0},
                                                   {"an unknown table", file({{200, "abc"}, {2, two}}), 2, 1},
                                                   {"a table longer than the file", file({{2, two}, {3, two}}).substr(0, 40), 2, 1},
                                                   {"an empty file", "", 0, 0}}) {
    // Empties the list first. The empty file has no table 2 at all, so without this it would still
    // show the rows of the case before.
    load(file({{2, ""}}));
    EXPECT_EQ(load(c.bytes).size(), c.lines) << c.what;
    EXPECT_EQ(gates().getTemplates().size(), c.rows) << c.what;
  }
}

// The rule differs between lists: the first row counts for both gem lists, the last one for tasks.
// Code that relies on overriding a row has to know which list it uses.
TEST(Tables, DecideWhichOfTwoRowsWithTheSameKeyCounts) {
  BaoshiExpTemplateList levels;
  fill(levels, {{.level = 1, .exp = 10}, {.level = 1, .exp = 20}});
  EXPECT_EQ(levels.getTemplate(1)->exp, 10);
  BaoshiTemplateList gems;
  fill(gems, {{.baoshiId = 1, .level = 1, .needGoodsId = 10}, {.baoshiId = 1, .level = 1, .needGoodsId = 20}});
  EXPECT_EQ(gems.getTemplate(1, 1)->needGoodsId, 10);
  TaskTemplateList tasks;
  fill(tasks, {{.taskId = 1, .title = "old"}, {.taskId = 2}, {.taskId = 1, .title = "new"}});
  EXPECT_EQ(tasks.getTemplate(1)->title, "new");
  // The replaced row is gone altogether, so loops over the tasks don't meet number 1 twice.
  EXPECT_EQ(tasks.getTemplates().size(), 2u);
}

TEST(NewServerGiftTable, MayNameOnlyOneCoordinateOfAFigure) {
  // These values must follow the order and widths of the fields in NewServerGiftTemplateInfo. A
  // new field there needs a value here, or the text "40" is no longer read as the point.
  std::string row = ByteWriter().int32(1).int32(0).text("").byte(0).byte(0).int32(0).text("40").int32(0).int16(0).take();
  NewServerGiftTemplateInfo gift;
  ByteReader(row).record(gift);
  EXPECT_EQ(gift.point, (Point{40, 0}));
}

TEST(PayTable, OffersOnlyThePurchasesOfTheBuildsChannel) {
  PayTemplateList tiers;
  fill(tiers, {{.id = 1, .money = 6, .sdkId = 0}, {.id = 1, .money = 8, .sdkId = 21}, {.id = 2, .sort = 1, .sdkId = 21}});
  // The list is not filled again when the channel changes, so getTemplate has to choose by agentId
  // at the time of the call. Row 1 exists for both channels and row 2 only for channel 21.
  globalData.agentId = 21;
  EXPECT_EQ(tiers.getTemplate(1)->money, 8);
  globalData.agentId = 0;
  EXPECT_EQ(tiers.getTemplate(1)->money, 6);
  EXPECT_FALSE(tiers.getTemplate(2));
}

TEST(Tables, PassOnOnlyTheFirstWordFilter) {
  TableLoader loader(file({{1, "words"}, {1, "other words"}}));
  size_t length = 0;
  // The reader must be set before the loop, which hands out the blocks. The second block has 11
  // bytes, so a length of 5 proves that it was not passed on.
  loader.setBlockReader(1, [&](ByteReader words) { length = words.bytesLeft(); });
  while (loader.readFor()) {}
  EXPECT_EQ(length, 5u);
}

TEST(TableText, FillsTheFieldsOfEachRow) {
  // Lines with one colon name all columns in the order of the table, with usual values after "=".
  // The line with two colons names the cells that the rows below really have, here with the name
  // before the path. Quotation marks and brackets keep blanks inside one cell, an indented line
  // continues the row, and "-" is an empty list.
  TableText text("map.txt", R"(
# A comment.
:mapId path name music=0 minLevel=1
:maxLevel open=1 afk triggers safe
::mapId name path maxLevel afk triggers safe
1001 "青 石镇" 11 150 10,20|30,40 [3 103 0 - 100101][3 104]
  1,5,6,70,80
1002 林 12 20 - - -
)");
  auto maps = text.records<MapTemplateInfo>();
  EXPECT_EQ(text.errors(), std::vector<std::string>());
  ASSERT_EQ(maps.size(), 2u);
  EXPECT_EQ(maps[0].name, "青 石镇");
  EXPECT_EQ(maps[0].maxLevel, 150);
  EXPECT_EQ(maps[0].afkPath.back(), (Point{30, 40}));
  ASSERT_EQ(maps[0].triggerInfos.size(), 2u);
  // Parameters are counted from 1 and begin after the description, which is "-" here.
  EXPECT_EQ(maps[0].triggerInfos[0].param(1), 100101);
  EXPECT_TRUE(maps[0].isInSafeArea({6, 7}));
  // Both points have y = 7, so only x decides: 6 is inside the area, while 5, its left edge, is
  // outside.
  EXPECT_FALSE(maps[0].isInSafeArea({5, 7}));
  EXPECT_TRUE(maps[1].triggerInfos.empty());
}

TEST(TableText, MakesARowForEachNumberOfARange) {
  // The range becomes the rows 7, 8 and 9 with the same other cells, so the row at index 2 has the
  // number 9.
  TableText text("gate.txt", ":id map nextMap x y hidden=0\n7..9 1001 1002 4 5\n10 1001 1002 4 5\n");
  auto gates = text.records<GateTemplateInfo>();
  ASSERT_EQ(gates.size(), 4u);
  EXPECT_EQ(gates[2].templateId, 9);
  EXPECT_EQ(gates[2].y, 5);
}

TEST(TableText, RepeatsEachPictureOfAnAnimation) {
  // A*B means A pictures, each shown B times. Without a line with two colons, rows have no cell
  // for columns with a usual value, so 2*3 belongs to text, and frames falls back to 3*2.
  TableText text("effect.txt", ":id frames=3*2 text\n1 2*3\n");
  EXPECT_EQ(text.cellText(text.rows()[0], "frames"), "1,1,2,2,3,3");
  EXPECT_EQ(text.cellText(text.rows()[0], "text"), "1,1,1,2,2,2");
}

TEST(TableText, ReportsErrorsWithFileLineColumnAndValue) {
  struct Case {
    const char* row;
    const char* error;
  };
  for (const Case& c : std::initializer_list<Case>{{"1 1001 far 4 5", "gate.txt:2: nextMap: \"far\" is no whole number"},
                                                   {"1 1001 70000 4 5", "gate.txt:2: nextMap: 70000 is not between -32768 and 32767"},
                                                   {"1 1001 1002 4", "gate.txt:2: y: the cell is missing"},
                                                   {"1 1001 1002 4 5 6", "gate.txt:2: \"6\" is a cell too many"},
                                                   {"1 1001 1002 4 \"5", "gate.txt:2: a bracket or a quotation mark has no partner"}}) {
    TableText text("gate.txt", std::string(":id map nextMap x y hidden=0\n") + c.row);
    // The rows themselves are not needed. The call makes the text check its cells against the
    // fields of a gate.
    text.records<GateTemplateInfo>();
    // One mistake must give one message, without others that merely follow from it.
    ASSERT_EQ(text.errors().size(), 1u) << c.row;
    EXPECT_EQ(text.errors()[0], c.error);
  }
}

TEST(TableText, TakesTheUsualValuesFromTheFileInBase) {
  const TableText base("base/gate.txt", ":id map=1001 nextMap x y=300 hidden=0\n::id nextMap x y hidden=1\n");
  struct Case {
    const char* text;
    std::vector<std::string> errors;
  };
  // The first two texts describe the same gate. The first takes map 1001 and y 300 from base but
  // replaces the usual value of hidden. The second has a full list of columns, so its own values
  // count.
  for (const Case& c : std::initializer_list<Case>{
           {"::x id nextMap hidden=1\n400 7 1002\n", {}},
           {":id map=1 nextMap x y hidden=1\n::map id nextMap x y\n1001 7 1002 400 300\n", {}},  // names all columns itself
           {"::id x\n7 400\n", {"caves/gate.txt:1: nextMap: has no usual value, so the rows need a cell for it"}},
           {"::id nextMap x height\n7 1002 400 5\n", {"caves/gate.txt:1: height: the table has no such column"}}}) {
    TableText text("caves/gate.txt", c.text, &base);
    std::string rows = block(text.records<GateTemplateInfo>());
    EXPECT_EQ(text.errors(), c.errors);
    // Comparing the packed bytes covers all stored fields at once.
    if (c.errors.empty()) EXPECT_EQ(rows, block(std::vector<GateTemplateInfo>{{7, 1001, 1002, 400, 300, true}})) << c.text;
  }
  TableText withoutBase("caves/gate.txt", "::id map\n7 1001\n");
  withoutBase.records<GateTemplateInfo>();
  EXPECT_EQ(withoutBase.errors(),
            std::vector<std::string>{"caves/gate.txt:1: the table has more columns than this file and that in base/ name"});
}

TEST(TableText, ReportsTwoRowsWithTheSameNumber) {
  const std::string columns = ":id map nextMap x y hidden=0\n";
  std::vector<std::string> errors;
  // Both files belong to the same table, so numbers must be unique across them. As 1 and 2 are
  // taken, the message proposes 3.
  packTables({{"gate", {{"a.txt", columns + "1 2 3 4 5\n"}, {"b.txt", columns + "2 2 3 4 5\n1 6 7 8 9\n"}}}}, errors);
  EXPECT_EQ(errors, std::vector<std::string>{"b.txt:3: there is already a row with this number in a.txt:2; 3 is free"});
}

// A row made only of list columns. The calls in fields pass no column names, so their order must
// match the header used in the test below.
struct ListRow {
  std::vector<Reward> awards;
  std::vector<GoodsEntry> goods;
  std::vector<PropertyInfo> properties;
  std::string rewards;
  void fields(auto& io) {
    column::rewards(io, awards);
    column::goods(io, goods);
    column::properties(io, properties);
    column::numberText(io, rewards, "#|,");
  }
};

TEST(TableText, ReportsTypingMistakesInLists) {
  auto errors = [](const std::string& row) {
    TableText text("a.txt", ":awards goods properties rewards\n" + row);
    text.records<ListRow>();
    return text.errors();
  };
  EXPECT_EQ(errors("1,2|3,4 5,1,1|6,2,0,1 1,50|2,0.5,3 1,2#3,4\n- - - -"), std::vector<std::string>());
  // An entry without a count means one piece. The message shows that reading, so that a "|" typed
  // in place of a comma gets noticed.
  EXPECT_EQ(errors("101001|100015,5000 - - -"),
            std::vector<std::string>{"a.txt:2: awards: \"101001|100015,5000\" would be read as \"101001,1|100015,5000\""});
  // The third cell ends with the letter O instead of a zero, and the last one has a ";", which is
  // not among the separators given to numberText.
  EXPECT_EQ(errors("1,,2 6 1,5O 1,2|3;4").size(), 4u);
  EXPECT_EQ(errors("1,2,3 - - -").size(), 1u) << "a reward has two numbers";
}

TEST(TableText, ReportsRewardsThatGiveNothing) {
  // Only these two items exist, and references are checked against them although this table comes
  // last in the call below.
  TableText goods("goods.txt", ":id\n100009\n158001\n");
  std::vector<std::string> errors;
  // Row 2 of the box has item and count the wrong way round, so 5 is looked up as an item. The
  // goods of the boss are a plain list of items, so 7 is no count there either.
  packTables({{"box", {{"box.txt", ":id seconds rewards\n1 60 100009,5|158001,1\n2 60 5,100009\n3 60 158001,0\n"}}},
              {"worldBoss", {{"boss.txt", ":monster elite berserk text goods map places\n1 0 0 - 100009,7 1 -\n"}}},
              {"goods", {goods}}},
             errors);
  for (auto* error : {"box.txt:3: rewards: there is no item 5", "box.txt:4: rewards: the count of item 158001 is 0",
                      "boss.txt:2: goods: there is no item 7"})
    EXPECT_TRUE(contains(errors, error)) << error;
}

TEST(TableLists, ReadEntriesWithOtherNumbersThanExpected) {
  struct Case {
    const char* text;
    std::vector<std::tuple<int, int64_t, int, int>> rewards;  // template id, count, career, stage
  };
  // Empty entries are skipped, a missing count becomes 1, and text that is no number becomes 0. In
  // "8,2,4,5,6,9" the career is 4 and the stage 6, while 5 and 9 are ignored. The count 5000000000
  // needs more than 32 bits.
  for (const Case& c : std::initializer_list<Case>{{"", {}},
                                                   {"7||x", {{7, 1, 0, 0}, {0, 1, 0, 0}}},
                                                   {"7,3|8,2,4,5,6,9", {{7, 3, 0, 0}, {8, 2, 4, 6}}},
                                                   {"7,5000000000,1", {{7, 5'000'000'000, 1, 0}}}}) {
    std::vector<CareerReward> list;
    std::string bytes = ByteWriter().text(c.text).take();
    ByteReader in(bytes);
    column::rewards(in, list);
    std::vector<std::tuple<int, int64_t, int, int>> rewards;
    for (auto& entry : list) rewards.emplace_back(entry.templateId, entry.count, entry.career, entry.stage);
    EXPECT_EQ(rewards, c.rewards) << c.text;
  }
}

TEST(Tables, WriteListsAsTheyWereRead) {
  TableText text("skill.txt", R"(
:id anger=- name icon target active cool effect=0 weapon=0 hit=0 kind range place career copper wakeUp condition books levels count text
:sound=0 shake=0 needs attributes=- auto=0 afk fight=- d1=0 d2=3 d3=0 d4=9 d5=0 d6=0 action=1 frame=0
101 烈焰斩 12 0 0 3000|2000|1000 0 300 2 1 100|200 160001,1|5 1 100116,1#100116,2 1|10|20 1|2|3 一|二|三 102,1|103,2#104,3 1
)");
  std::string bytes = block(text.records<SkillTemplateInfo>());
  ASSERT_EQ(text.errors(), std::vector<std::string>());
  load(file({{36, bytes}}));
  const SkillTemplateInfo* skill = allTemplates::skillTemplateList->getTemplate(101);
  ASSERT_TRUE(skill);
  // Packing the loaded row again must give the same bytes, so no separator or empty list may be
  // lost on the way.
  EXPECT_EQ(block(std::vector{*skill}), bytes);
  EXPECT_EQ(skill->getCoolDownTime(2), 2000);
  // The skill has times for three levels only, and a level beyond them gets the first time.
  EXPECT_EQ(skill->getCoolDownTime(4), 3000);
  EXPECT_EQ(skill->needBooks[1].count, 2);
  // "#" separates the levels and "|" the skills within one level, so this is the second skill of
  // the first level.
  EXPECT_EQ(skill->needSkill[0][1].skillId, 103);
  EXPECT_EQ(skill->getMaxBehitDelay(), 9);
  // The new text is as long as the old one, so the lengths stored in the bytes stay right.
  bytes.replace(bytes.find("160001,1|5"), 10, "160001,1#5");
  load(file({{36, bytes}}));
  // The row is looked up again, because the second load has refilled the list. Of the text with
  // the wrong separator, only the first entry remains.
  EXPECT_EQ(allTemplates::skillTemplateList->getTemplate(101)->wakeUpItem, (std::vector<GoodsEntry>{{160001, 1}}));
}

TEST(MonsterTable, ReadsTheDigitsOfTheOperateType) {
  MonsterTemplateInfo monster;
  // Each digit answers a question of its own. This monster can be selected and shows its name, but
  // it can be neither attacked nor chosen by automatic fighting.
  monster.operateType = 1010;
  EXPECT_FALSE(monster.canBeAttack());
  EXPECT_TRUE(monster.canBeSelect());
  EXPECT_FALSE(monster.canBeAFKSelect());
  EXPECT_TRUE(monster.showName());
  // The missing leading digits count as 0, which permits attacks, and the last digit is the
  // character type.
  monster.operateType = 2;
  EXPECT_EQ(monster.characterType(), 2);
  EXPECT_TRUE(monster.canBeAttack());
  // derive computes values that depend on others. For a monster with nothing else set, the width
  // becomes 80.
  monster.derive();
  EXPECT_EQ(monster.monsterWidth, 80);
}

// These functions decide by the number of the map alone, so no table has to be loaded.
TEST(MapTable, KnowsWherePlayersCanAttackEachOther) {
  EXPECT_TRUE(MapTemplateList::canPK(2214));
  EXPECT_FALSE(MapTemplateList::canPK(2215));
  EXPECT_TRUE(MapTemplateList::isJingyinBossMap(2215));
  EXPECT_FALSE(MapTemplateList::canAttack(MapTemplateList::CITY_MAPID));
}
