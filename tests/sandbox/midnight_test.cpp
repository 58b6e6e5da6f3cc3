// What happens at midnight to players who are online.
#include "data/model/copies/find_treasure_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/table/table_loader.h"
#include "data/static/welfare/welfare_template.h"
#include "protocol/copies.h"
#include "protocol/cross_rank.h"
#include "protocol/daily.h"
#include "protocol/letters.h"
#include "protocol/realms.h"
#include "protocol/shop.h"
#include "protocol/system.h"
#include "protocol/welfare.h"
#include "protocol/wheels.h"
#include "sandbox/arena/match.h"
#include "sandbox/bag/purse.h"
#include "sandbox/copies/copies.h"
#include "sandbox/guild/guilds.h"
#include "tests/sandbox/walker.h"

namespace {

struct Midnight : testing::Test {
  bool loaded = loadTables();
  sandbox::Sandbox game;
  Clock clock{game};
  sandbox::World& world = game.world;
  Walker anna{clock, "anna", "安娜", 1, sandbox::TRIAL_SERVER};

  void passUntil(int64_t seconds) {
    clock.ms = seconds * 1000 - 2000;  // as if the machine had been suspended, because that logs nobody out
    clock.pass(100);
    anna.forget();
    clock.pass(3000);
  }
  int64_t midnight() { return int64_t{world.midnight()} + sandbox::World::DAY; }
};

TEST_F(Midnight, SendsAllDailyCountersAnew) {
  auto& guilds = world.topic<sandbox::Guilds>();
  guilds.join(*guilds.ranked().front(), anna.id);
  anna.send(MessageType::LEAGUE_GONGXIAN, LeagueDonation{LeaguePay::copper});
  anna.send(MessageType::SKYDREAMLAND_ENTER, SkydreamlandEnterRequest{1});
  anna.look();
  int64_t end = midnight();
  passUntil(end);
  EXPECT_EQ(anna.expect<SysDate>(MessageType::SYS_DATE).seconds, end);
  EXPECT_EQ(anna.expect<SkydreamlandCopyinfo>(MessageType::SKYDREAMLAND_COPYINFO).endTime, midnight() - sandbox::World::DAY + 1800);
  EXPECT_EQ(anna.expect<ZhuanpanPick>(MessageType::ZHUANPAN_PICK).count, 0);
  EXPECT_FALSE(anna.expect<ShopDiscount>(MessageType::SHOP_DISCOUNT).offers.empty());
  EXPECT_EQ(anna.expect<LeagueRecord>(MessageType::LEAGUE_INFO).giveCount, 0);
  std::set<int> restarts;
  while (auto copy = anna.hear<CopyMissionAwardList>(MessageType::COPY_MISSION_AWARD_LIST, 100)) restarts.insert(copy->copyId);
  EXPECT_EQ(restarts, (std::set<int>{CopyId::EXPEDITION, CopyId::LIANYU, CopyId::DEMON}));
}

TEST_F(Midnight, DailyRankingsShowTheirFinalStandingsUntilThen) {
  auto ranking = [this](int type, int64_t when) {
    passUntil(when);
    anna.send(MessageType::CROSS_RECHARGE_RANK_INFO, CrossRankRequest{type, 1, 10});
    return anna.expect<CrossRank>(MessageType::CROSS_RECHARGE_RANK_INFO);
  };
  int64_t end = midnight(), closing = end - sandbox::World::DAY + CrossRank::CLOSES_AT;
  int64_t charmed = ranking(CrossRank::flowers, closing - 60).places.at(0).userId;
  world.purse.recharge(*world.player(anna.id), 60);
  EXPECT_EQ(ranking(CrossRank::recharge, closing + 60).selfValue, 60);
  EXPECT_EQ(ranking(CrossRank::flowers, closing + 70).places.at(0).userId, charmed);
  world.purse.recharge(*world.player(anna.id), 300);
  EXPECT_EQ(ranking(CrossRank::recharge, end - 5).selfValue, 60);
  EXPECT_EQ(ranking(CrossRank::recharge, end).selfValue, 300);
}

TEST_F(Midnight, TakesNoTreasureFromAPlayerWhoIsFightingForIt) {
  passUntil(midnight() - 60);
  anna.send(MessageType::COPY_FINDTREASURE_OPENCARD, CopyChoiceRequest{1});
  anna.send(MessageType::ENTER_COPY, EnterCopyRequest{CopyId::TREASURE, 1});
  anna.look();
  passUntil(midnight());
  auto& player = *world.player(anna.id);
  int64_t exp = player.hero.exp;
  auto& copies = world.topic<sandbox::Copies>();
  ASSERT_TRUE(copies.runOf(player));
  copies.end(*copies.runOf(player), sandbox::Run::won);
  EXPECT_GT(player.hero.exp, exp);
}

TEST_F(Midnight, PaysBackTreasureCardsThatWereNotExplored) {
  for (int card = 1; card <= 5; ++card) anna.send(MessageType::COPY_FINDTREASURE_OPENCARD, CopyChoiceRequest{card});  // three are free
  passUntil(midnight());
  int paidBack = 0;
  while (auto update = anna.hear<LetterUpdate>(MessageType::LETTER_UPDATE, 100))
    for (auto& letter : update->letters) paidBack += letter.gold;
  EXPECT_EQ(paidBack, 2 * FindTreasureInfo::OPENING_PRICE);
}

TEST_F(Midnight, AVictoryCountsForTheDayOnWhichItsRunBegan) {
  passUntil(midnight() - 60);
  anna.send(MessageType::ENTER_COPY, EnterCopyRequest{CopyId::MIJING, 1});
  anna.look();
  passUntil(midnight());
  auto& player = *world.player(anna.id);
  auto& copies = world.topic<sandbox::Copies>();
  ASSERT_TRUE(copies.runOf(player));
  copies.end(*copies.runOf(player), sandbox::Run::won);
  EXPECT_GT(copies.progress(player).best[CopyId::MIJING], 0);
  EXPECT_EQ(copies.progress(player).today[CopyId::MIJING], 0) << "the new day begins at its first floor";
}

TEST_F(Midnight, BoughtTimeInTheRealmsIsKept) {
  constexpr int STAY = 1800;
  passUntil(midnight() - STAY - 600);
  anna.send(MessageType::SKYDREAMLAND_ENTER, SkydreamlandEnterRequest{1});
  anna.look();
  passUntil(midnight() - 595);
  anna.send(MessageType::SKYDREAMLAND_BUY);
  clock.pass(100);
  passUntil(midnight());
  int64_t today = midnight() - sandbox::World::DAY;
  EXPECT_NEAR(anna.expect<SkydreamlandCopyinfo>(MessageType::SKYDREAMLAND_COPYINFO).endTime, today + 2 * STAY - 595, 10);
}

TEST_F(Midnight, AfterTheMachineWasSuspendedForADayThePlayerIsCalledToTheSameEventsAgain) {
  constexpr int BUTTERFLIES = 19;
  auto calls = [&] {
    std::set<int> icons;
    clock.pass(1000);
    while (auto event = anna.hear<WarTime>(MessageType::WAR_TIME, 100)) icons.insert(event->iconId);
    return icons;
  };
  clock.ms = (midnight() + 17 * sandbox::World::HOUR + 300) * 1000;
  auto first = calls();
  EXPECT_TRUE(first.contains(BUTTERFLIES) && first.contains(sandbox::CHAOS_HOURS.icon));
  clock.ms += int64_t{sandbox::World::DAY} * 1000;
  EXPECT_EQ(calls(), first);
}

TEST_F(Midnight, TheNewServersPacksEndOnTime) {
  passUntil(int64_t{world.player(anna.id)->hero.created} + NewServerGiftTemplateList::DAYS * sandbox::World::DAY);
  EXPECT_FALSE(anna.expect<NewServerGiftRecord>(MessageType::CONSUMENEWSERVERGIFT).offered);
}

}  // namespace
