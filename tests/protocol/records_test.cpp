// Pins the bytes of messages. Client and sandbox share the code for them, so a wrong format would work between the two, but not with other
// servers.
#include <gtest/gtest.h>

#include "protocol/account.h"
#include "protocol/bosses.h"
#include "protocol/boxes.h"
#include "protocol/event_copies.h"
#include "protocol/fight.h"
#include "protocol/forge.h"
#include "protocol/guard.h"
#include "protocol/guild.h"
#include "protocol/items.h"
#include "protocol/system.h"
#include "protocol/tasks.h"
#include "protocol/treasures.h"
#include "protocol/world.h"

namespace {

// Spaces may stand between pairs of digits in any number, so the tests can group bytes by field:
// "01 00  2d" gives three bytes.
std::string bytes(std::string_view hex) {
  std::string result;
  for (size_t i = 0; i + 1 < hex.size();) {
    // A space moves on by one character and a pair by two, so a space inside a pair would shift
    // what follows.
    if (hex[i] == ' ') {
      ++i;
      continue;
    }
    // The value is at most 255. The cast keeps its bits even where char is signed, so "e8" becomes
    // the byte 0xe8.
    result += static_cast<char>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    i += 2;
  }
  return result;
}

// Serves for the given record and for the one read back, so both go through the same writer.
template <class Record>
std::string written(const Record& record) {
  ByteWriter out;
  out.record(record);
  return out.take();
}

// Expects that the record is written as these bytes and can be read back from them, and that reading fails when bytes are missing. A few
// records also have a short form, which is complete after `shortForm` bytes.
template <class Record>
void expectForm(const Record& record, std::string_view hex, size_t shortForm = 0) {
  // A failure is reported at a line of this helper, so the trace names the record by its bytes.
  SCOPED_TRACE(hex);
  const std::string body = bytes(hex);
  EXPECT_EQ(written(record), body);
  Record read{};
  ByteReader in(body);
  in.record(read);
  EXPECT_FALSE(in.hasFailed());
  // Fails if the reader takes fewer fields than the writer wrote, which by itself is no reading
  // error.
  EXPECT_EQ(in.bytesLeft(), 0u);
  // Comparing the bytes again checks the fields that were read, without needing an equality
  // operator for each record type.
  EXPECT_EQ(written(read), body);
  // Tries each shorter beginning of the body, from no bytes at all up to one byte less than the
  // whole.
  for (size_t length = 0; length < body.size(); ++length) {
    Record cut{};
    ByteReader part(std::string_view(body).substr(0, length));
    part.record(cut);
    // A `shortForm` of 0 means that there is none. Without the test for length 0, the default
    // would then demand that an empty body is read successfully. With 4, only the cut after four
    // bytes may succeed.
    EXPECT_EQ(part.hasFailed(), length == 0 || length != shortForm) << "with " << length << " bytes";
  }
}

// Part of the expected bytes of Login and of both forms of MapUserAdd, so a change here changes
// all three. The two characters of the name take six bytes in UTF-8, hence its length 06 00.
FigureRecord newcomer() {
  FigureRecord figure;
  figure.nick = "安娜";
  figure.sex = true;
  figure.career = CareerType::career1;
  figure.level = figure.combinedServerId = figure.serverId = 1;
  figure.combat = 100;
  figure.vipLevel = 3;
  return figure;
}

TEST(Records, Guilds) {
  // Numbers are written with the low byte first. The 200 members take a single byte, c8, which is
  // more than a signed byte can hold.
  expectForm(GuildList{{{.id = 1, .level = 2, .rank = 3, .serverId = 4, .autoLevel = 45, .totalFight = 6, .member = 200, .masterId = 8}}},
             "01 00  01 00 00 00 00 00 00 00  00 00  02 00 00 00  03 00 00 00  04 00  2d  06 00 00 00  c8  08 00 00 00 00 00 00 00  00 00");
  expectForm(
      GuildRecord{1, "", 2, 3, "", 4, 5, ServerTime{6}, 7, 8, 9, 10, ""},
      "01 00 00 00 00 00 00 00  00 00  02  03 00 00 00  00 00  04 00 00 00  05 00  06 00 00 00  07 00  08 00 00 00  09  0a 00  00 00");
  // The 500 takes two bytes here but four in the set below, although the values look alike. The
  // final 00 00 is the count of the empty second list.
  expectForm(GuildItemRequestList{{{1, 2, 1, 500}}, {}}, "01 00  01 00 00 00  02 00  01  f4 01  00 00");
  expectForm(GuildItemRequestSet{{{1, 1, 500}}}, "01 00  01 00 00 00  01  f4 01 00 00");
}

TEST(Records, ForgeBoxesAndTreasures) {
  // 1000 is 0x3e8 and takes eight bytes, whereas the 5 before it takes four.
  expectForm(GoodsStrengthRequest{5, 1000}, "05 00 00 00  e8 03 00 00  00 00 00 00");
  expectForm(BaoshiUpgradeRequest{3, 5, 2}, "03  05  02  00");
  expectForm(BoxAward{{1, 2}, {3, 4}, {{5, 6, 7, 8}}}, "01 00 00 00 02 00  03 00 00 00 04 00 00 00  01 00  05 00 00 00 06 00 07 08");
  expectForm(FabaoList{{{1, 2, 3}}}, "01 00  01  02 00 00 00  03 00 00 00");
}

TEST(Records, Login) {
  // A text is its length in two bytes and then its characters, with no zero at the end: "a" is 01
  // 00 61.
  expectForm(TestRequest{2, "a"}, "02  01 00 61");
  AccountLoginRequest login;
  login.serverId = 1;
  login.account = "anna";
  expectForm(login, "01 00  00 00 00 00  00  00 00 00 00 00 00 00 00  00  04 00 61 6e 6e 61  00 00  00 00");
  // Even the default record is not all zeros: it starts with 32 00, which is 50, as a Login does.
  expectForm(AccountUsreReturn{}, "32 00  00 00");
  expectForm(AccountCreate{false, "no", 0}, "00  02 00 6e 6f  00 00 00 00 00 00 00 00");

  Login entered;
  // 1700000000 is 0x6553f100, so 00 f1 53 65 appears twice below: after the version for openTime,
  // and near the end for heroCreatedAt.
  entered.openTime = entered.heroCreatedAt = ServerTime{1700000000};
  entered.timeZone = 8;
  entered.serverIds = {1};
  entered.userId = 7;
  entered.mapId = 1001;
  entered.self.account = "anna";
  entered.self.money.gold = 10;
  entered.self.money.copper = 1000;
  entered.self.bagSize = 60;
  auto& detail = entered.self.detail;
  detail.figure = newcomer();
  detail.maxHP = detail.currentHP = 500;
  detail.attack = 20;
  detail.defense = 10;
  expectForm(entered,
             "32 00 00 f1 53 65 08 01 00 01 00 07 00 00 00 00 00 00 00 06 00 e5 ae 89 e5 a8 9c 01 01 00 01 00 00 00"
             "00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 01 00 01 00 64 00 00 00 00 00 00 00 03"
             "f4 01 00 00 f4 01 00 00 14 00 00 00 0a 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00"
             "00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00"
             "04 00 61 6e 6e 61 00 00 00 00 00 00 00 00"
             "0a 00 00 00 00 00 00 00 e8 03 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 3c 00 00 00 00 00"
             "e9 03 00 00 00 f1 53 65 00 00 00 00");
}

TEST(Records, OfAnotherProtocolVersionOnlyTheVersionIsRead) {
  Login login;
  // The length is given because the text contains a zero byte, at which a plain C string would
  // end: two bytes of version and eight letters make 10.
  ByteReader in(std::string_view("\x33\x00whatever", 10));
  in.record(login);
  // The eight letters are far too few for the rest of a Login, so reading on would have failed.
  EXPECT_FALSE(in.hasFailed());
  EXPECT_EQ(login.version, 51);
}

TEST(Records, MapsAndFigures) {
  // The default is -1, which is ff in each of its four bytes.
  expectForm(MapEnterRequest{}, "ff ff ff ff");
  expectForm(MapEnter{1001, 400, 300}, "e9 03 00 00  90 01 00 00  2c 01 00 00");
  // A point of the path has two bytes for each coordinate, while MapEnter above has four: 400 is
  // 90 01 here and 90 01 00 00 there.
  expectForm(PlayerMoveRequest{7, {{400, 300}, {480, 300}}}, "07 00 00 00 00 00 00 00  02 00  90 01 2c 01  e0 01 2c 01");

  MapUserAdd::Player player;
  player.userId = 7;
  player.maxHP = player.currentHP = 500;
  player.figure = newcomer();
  player.speed = 80;
  player.place = {400, 300};
  player.state = RoleState::common;
  expectForm(MapUserAdd{{player}},
             "01 00 07 00 00 00 00 00 00 00 00 00 00 00 f4 01 00 00 f4 01 00 00"
             "06 00 e5 ae 89 e5 a8 9c 01 01 00 01 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 01"
             "00 01 00 64 00 00 00 00 00 00 00 03 50 90 01 2c 01 00 00 00 00 00 01 00 00 00 00 00 00 00 00 00 00 00");
  // These two flags decide whether a partner and an oath are written at all. Above, each was a
  // lone 00. Below, each is 01 with an id and a name after it: 9 in eight bytes with "b", then 2
  // in one byte with "c". The child's data lengthens the end.
  player.married = player.sworn = true;
  player.partner = {9, "b"};
  player.oath = {2, "c"};
  player.child.sex = 1;
  player.child.name = "d";
  expectForm(MapUserAdd{{player}},
             "01 00 07 00 00 00 00 00 00 00 00 00 00 00 f4 01 00 00 f4 01 00 00"
             "06 00 e5 ae 89 e5 a8 9c 01 01 00 01 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 01"
             "00 01 00 64 00 00 00 00 00 00 00 03 50 90 01 2c 01 00"
             "01 09 00 00 00 00 00 00 00 01 00 62  01 02 01 00 63  00 00 01 00 00 00 00 00 00 00 00 00 00"
             "01 00 00 00 00 00 00 00 00 00 01 00 64");
  // The first four bytes, the 5 alone, are also a complete message, so only that cut may be read
  // without failure.
  expectForm(MapMonsterMove{5, {40, 80}, 60, {{}, true}}, "05 00 00 00  28 00 50 00  3c  ff ff", 4);
}

TEST(Records, FightsItemsTasks) {
  // The two states are combined as bits into 03 00 00 00. The place of the attack takes four bytes
  // for each coordinate, the target's place only two.
  TargetAttack attack{SceneObjType::monster, 5, 11, 1, 40, 80, RoleState::common | RoleState::fighting, {}};
  // The target's two hits follow their count, 02 00: 450 as c2 01 00 00 and 350 as 5e 01 00 00,
  // each with its behaviour in two more bytes.
  attack.targets.push_back(
      {7, SceneObjType::player, {{450, BehaviorType::hit}, {350, BehaviorType::powerHit}}, JumpType::arc, {60, 80}, 1});
  expectForm(attack,
             "03 05 00 00 00 00 00 00 00  0b 00 00 00 01  28 00 00 00 50 00 00 00  03 00 00 00  01 00 00 00"
             "07 00 00 00 00 00 00 00 01  02 00  c2 01 00 00 01 00  5e 01 00 00 04 00  01 3c 00 50 00  01 00 00 00");

  ItemPlaceUpdate bag;
  // An empty slot ends after its flag, so the item is left out: 35 gives only 23 00 00 00 00.
  bag.slots.push_back({35, false, 0, {}});
  bag.slots.push_back({36, true, 1, {9, 2001, true, 0, 3, 36}});
  expectForm(bag,
             "02 00 00 00  23 00 00 00 00  24 00 00 00 01 01"
             "09 00 00 00 00 00 00 00  d1 07 00 00  01 00  03 00 24 00  00 00 00 00 00 00 00 00 00 00 00");

  TaskUpdate tasks;
  tasks.tasks.resize(2);
  // What follows a task's flags depends on its state. This one ends with its counts, "3" as 01 00
  // 33, while the next, just handed in, has a date and no counts.
  tasks.tasks[0] = {.taskId = 1, .justAccepted = 1, .needCounts = "3"};
  tasks.tasks[1] = {.taskId = 2, .submitted = true, .kind = TaskUpdate::Task::justHandedIn, .finishDate = ServerTime{1700000000}};
  expectForm(tasks, "02 00 00 00  01 00 00 00 00 01 00 00 00 00 01 00 33  02 00 00 00 01 02 00 00 f1 53 65");
}

TEST(Records, BossesGuardRoomAndEventDungeons) {
  // An eight-byte 7 and an empty name recur in these records. The spaces around them keep the
  // joined text readable and are skipped by bytes().
  const std::string seven = " 07 00 00 00 00 00 00 00 ", noName = " 00 00 ";
  expectForm(BossUpdate{{{1, 2, 7, ""}}}, "01  01 00 00 00  02 00 00 00" + seven + noName);
  expectForm(BossHartInfo{7, "", 3, {{7, 7, "", 4}}}, seven + noName + "03 00  01" + seven + seven + noName + "04 00");
  expectForm(AllcrossbossHurtInfo{{{5, 1, 7}}}, "01  05 00 00 00 01" + seven);
  expectForm(CrossbossHurtInfo{CrossbossHurtInfo::replaces, 5, {}}, "02  05 00 00 00  00");
  expectForm(GuardRoomInfo{{{7, 2, Career{3}, 4, "", {}}}}, "01" + seven + "02 03 04 00 00 00" + noName + "00 00 00");
  expectForm(SeatAnswer{7, SeatAnswer::refuse, 3}, seven + "02 03");
  expectForm(TbRank{{{200, "", 2, 3}}}, "01  c8" + noName + "02 00 03 00 00 00");
  // The rows are counted in two bytes here, unlike the lists above in this test, which use one.
  expectForm(CampwarRank{{{1, 2, 7, "", 3, 4, 5}}}, "01 00  01 02 00" + seven + noName + "03 00 04 00 00 00 05 00");
  expectForm(CampwarAward{true, 2, 3, 4, {{5, 6}}}, "01 02 00 00 00 03 00 00 00 04 00  01 00  05 00 00 00 06 00");
  expectForm(YcdyInfo{1, {{2, 3}}, {4}}, "01 00  01 02 00 00 00 03 00  01 04 00");
}

}  // namespace
