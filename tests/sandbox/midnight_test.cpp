// What happens at midnight to players who are online.
#include "data/model/copies/find_treasure_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/table/table_loader.h"
#include "data/static/welfare/welfare_template.h"
#include "protocol/copies.h"
#include "protocol/cross_rank.h"
#include "protocol/daily.h"
#include "protocol/mail.h"
#include "protocol/realms.h"
#include "protocol/shop.h"
#include "protocol/system.h"
#include "protocol/welfare.h"
#include "protocol/wheels.h"
#include "sandbox/arena/match.h"
#include "sandbox/bag/purse.h"
#include "sandbox/copies/copies.h"
#include "sandbox/guild/guilds.h"
#include "tests/sandbox/fake_player.h"

namespace {

// Keeps one player online while the clock is moved to chosen moments. The members are initialised
// in the order in which they are declared: the tables must be loaded before the game is built, and
// the clock and the player need the game.
struct Midnight : testing::Test {
  bool loaded = loadTables();
  sandbox::Sandbox game;
  Clock clock{game};
  sandbox::World& world = game.world;
  FakePlayer anna{clock, "anna", "安娜", 1, sandbox::TRIAL_SERVER};

  // Jumps to two seconds before the given moment, lets the game notice the jump during 100 ms, and
  // throws away the messages that this caused. The last 3000 ms then cross the moment and end
  // about 1.1 seconds after it, so a test reads only what was sent around the moment itself.
  void advanceTo(int64_t seconds) {
    clock.ms = seconds * 1000 - 2000;  // as if the machine had been suspended, because that logs nobody out
    clock.advance(100);
    anna.dropMessages();
    clock.advance(3000);
  }
  // Worked out anew at each call: once midnight has passed, this is the end of the next day.
  int64_t midnight() { return secondsSince1970(world.endOfToday()); }
};

TEST_F(Midnight, SendsAllDailyCountersAnew) {
  auto& guilds = world.feature<sandbox::Guilds>();
  guilds.join(*guilds.byStrength().front(), anna.id);
  anna.send(MessageType::LEAGUE_GONGXIAN, {GuildPay::copper});
  anna.send(MessageType::SKYDREAMLAND_ENTER, {1});
  anna.receiveMap();
  // Stored because midnight() means the following midnight after the jump.
  int64_t end = midnight();
  advanceTo(end);
  EXPECT_EQ(anna.expect(MessageType::SYS_DATE).seconds, end);
  // One day before the coming midnight is the midnight that has just passed. The stay of 1800
  // seconds is counted from there, although the player had already entered the day before.
  EXPECT_EQ(anna.expect(MessageType::SKYDREAMLAND_COPYINFO).endTime, ServerTime{midnight() - sandbox::World::SECONDS_PER_DAY + 1800});
  EXPECT_EQ(anna.expect(MessageType::ZHUANPAN_PICK).count, 0);
  EXPECT_FALSE(anna.expect(MessageType::SHOP_DISCOUNT).offers.empty());
  EXPECT_EQ(anna.expect(MessageType::LEAGUE_INFO).giveCount, 0);
  // One message comes for each copy, in an order that does not matter here, so the ids are
  // gathered in a set until no more arrive.
  std::set<int> restarts;
  while (auto copy = anna.receive(MessageType::COPY_MISSION_AWARD_LIST, 100)) restarts.insert(copy->copyId);
  EXPECT_EQ(restarts, (std::set<int>{CopyId::EXPEDITION, CopyId::LIANYU, CopyId::DEMON}));
}

TEST_F(Midnight, DailyRankingsShowTheirFinalStandingsUntilThen) {
  // Moves the clock first and then asks, so successive calls must name later and later moments.
  auto ranking = [this](CrossRank::Type type, int64_t when) {
    advanceTo(when);
    anna.send(MessageType::CROSS_RECHARGE_RANK_INFO, {type, 1, 10});
    return anna.expect(MessageType::CROSS_RECHARGE_RANK_INFO);
  };
  // The closing time is counted from the start of the current day, which is one day before its
  // end.
  int64_t end = midnight(), closing = end - sandbox::World::SECONDS_PER_DAY + CrossRank::CLOSING_TIME_SECONDS;
  int64_t charmed = ranking(CrossRank::flowers, closing - 60).entries.at(0).userId;
  world.purse.recharge(*world.player(anna.id), 60);
  EXPECT_EQ(ranking(CrossRank::recharge, closing + 60).selfValue, 60);
  EXPECT_EQ(ranking(CrossRank::flowers, closing + 70).entries.at(0).userId, charmed);
  // These 300 come after closing. The old ranking keeps showing 60 until midnight, and the new one
  // then begins with 300 and not with 360.
  world.purse.recharge(*world.player(anna.id), 300);
  EXPECT_EQ(ranking(CrossRank::recharge, end - 5).selfValue, 60);
  EXPECT_EQ(ranking(CrossRank::recharge, end).selfValue, 300);
}

TEST_F(Midnight, TakesNoTreasureFromAPlayerWhoIsFightingForIt) {
  // Leaves just enough of the day to open the card and enter, so that the run lasts beyond
  // midnight.
  advanceTo(midnight() - 60);
  anna.send(MessageType::COPY_FINDTREASURE_OPENCARD, CopyChoiceRequest{1});
  anna.send(MessageType::ENTER_COPY, {CopyId::TREASURE, 1});
  anna.receiveMap();
  advanceTo(midnight());
  auto& player = *world.player(anna.id);
  int64_t exp = player.hero.exp;
  auto& copies = world.feature<sandbox::Copies>();
  ASSERT_TRUE(copies.runOf(player));
  copies.endRun(*copies.runOf(player), sandbox::Run::won);
  // The win must still pay after the change of day, which shows that the opened card was not
  // cleared under a running fight.
  EXPECT_GT(player.hero.exp, exp);
}

TEST_F(Midnight, PaysBackTreasureCardsThatWereNotExplored) {
  for (int card = 1; card <= 5; ++card) anna.send(MessageType::COPY_FINDTREASURE_OPENCARD, {card});  // three are free
  advanceTo(midnight());
  int paidBack = 0;
  // Adds up the gold of all letters, so it does not matter whether the cards are paid back
  // together or one by one.
  while (auto update = anna.receive(MessageType::LETTER_UPDATE, 100))
    for (auto& letter : update->letters) paidBack += letter.gold;
  // Five cards less the three free ones leave two that were paid for; free cards give nothing
  // back.
  EXPECT_EQ(paidBack, 2 * FindTreasureInfo::OPENING_PRICE);
}

TEST_F(Midnight, AVictoryCountsForTheDayOnWhichItsRunBegan) {
  advanceTo(midnight() - 60);
  anna.send(MessageType::ENTER_COPY, {CopyId::MIJING, 1});
  anna.receiveMap();
  advanceTo(midnight());
  auto& player = *world.player(anna.id);
  auto& copies = world.feature<sandbox::Copies>();
  ASSERT_TRUE(copies.runOf(player));
  copies.endRun(*copies.runOf(player), sandbox::Run::won);
  // Lasting progress and today's progress are kept apart. The win must move the first one on and
  // leave the second untouched.
  EXPECT_GT(copies.progress(player).nextMissionId[CopyId::MIJING], 0);
  EXPECT_EQ(copies.progress(player).nextMissionIdToday[CopyId::MIJING], 0) << "the new day begins at its first floor";
}

TEST_F(Midnight, BoughtTimeInTheRealmsIsKept) {
  constexpr int STAY = 1800;
  // Entering 2400 seconds before midnight makes the first stay of 1800 end 600 seconds before it.
  advanceTo(midnight() - STAY - 600);
  anna.send(MessageType::SKYDREAMLAND_ENTER, {1});
  anna.receiveMap();
  advanceTo(midnight() - 595);
  anna.send(MessageType::SKYDREAMLAND_BUY);
  clock.advance(100);
  advanceTo(midnight());
  ServerTime today{midnight() - sandbox::World::SECONDS_PER_DAY};
  // The time bought 595 seconds before midnight reaches 1800 - 595 = 1205 seconds into the new
  // day. The new day's own 1800 are added, which gives 3005. The tolerance covers the seconds that
  // advanceTo and the requests take.
  EXPECT_NEAR(anna.expect(MessageType::SKYDREAMLAND_COPYINFO).endTime - today, 2 * STAY - 595, 10);
}

TEST_F(Midnight, AfterTheMachineWasSuspendedForADayThePlayerIsCalledToTheSameEventsAgain) {
  auto calls = [&] {
    std::set<int> icons;
    clock.advance(1000);
    while (auto event = anna.receive(MessageType::WAR_TIME, 100)) icons.insert(event->iconId);
    return icons;
  };
  // Five minutes past 17:00 on the next day, set directly so that the player stays logged in.
  clock.ms = (midnight() + 17 * sandbox::World::SECONDS_PER_HOUR + 300) * 1000;
  auto first = calls();
  // Without these two checks, the comparison below would also hold for two empty sets.
  EXPECT_TRUE(first.contains(ActivityIconList::HUDIE));
  EXPECT_TRUE(first.contains(ActivityIconList::PVP33));
  clock.skipDays(1);
  EXPECT_EQ(calls(), first);
}

TEST_F(Midnight, TheNewServersPacksEndOnTime) {
  // The offer is counted from the creation of the hero, so the clock goes to the very moment at
  // which its last day is over.
  advanceTo(secondsSince1970(world.player(anna.id)->hero.createdAt) + NewServerGiftTemplateList::DAYS * sandbox::World::SECONDS_PER_DAY);
  EXPECT_FALSE(anna.expect(MessageType::CONSUMENEWSERVERGIFT).offered);
}

}  // namespace
