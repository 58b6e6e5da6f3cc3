/*
 * Plays the guild war through a sandbox server in the same process, with a clock the tests move by
 * hand. The usual path is to apply in the morning, jump to 20 o'clock, and then look at the icons
 * sent to the client or try to enter the war's copy. The order of these steps decides the outcome,
 * since an application counts for its own day and must come before the start. The last two tests
 * do without the fixture: one starts a second sandbox on the same database, the other counts bots
 * on a trial server.
 */
#include "data/static/activities/matter_template.h"
#include "data/static/copies/copy_template.h"
#include "data/static/table/table_loader.h"
#include "protocol/copies.h"
#include "protocol/daily.h"
#include "protocol/notices.h"
#include "protocol/system.h"
#include "protocol/world.h"
#include "sandbox/bots/bots.h"
#include "sandbox/character/growth.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/dungeon_bots.h"
#include "sandbox/guild/guilds.h"
#include "sandbox/guild_war/war_season.h"
#include "tests/sandbox/fake_player.h"
#include "tests/sandbox/small_world.h"
#include "tests/sandbox/trial_server_test.h"
#include "tests/support/folder.h"

namespace {

struct SandboxGuildWar : testing::Test {
  static constexpr int FREE_DUELS = 18, WAR = 20, APPLICATIONS = 23, BATTLE_OF_THREE = 25;  // ids of the events' icons
  // The order of these members matters: the clock is built from the sandbox, the client from the
  // clock, and the references below are bound to a world that must already exist.
  SmallWorld tables;
  sandbox::Sandbox game;
  Clock clock{game};
  FakeClient anna{clock};
  sandbox::World& world = game.world;
  sandbox::Guilds& guilds = world.feature<sandbox::Guilds>();
  sandbox::Player* hero = nullptr;
  const sandbox::Guild* guild = nullptr;

  SandboxGuildWar() {
    constexpr int COPY = CopyId::BANGZHAN;
    // The tables are filled before anna enters, so that her hero meets the copy and the calendar
    // from the first step on.
    fill(*allTemplates::copyTemplateList, {{.copyId = COPY, .dayTimes = 3, .maxLevel = 99, .maxPlayer = 999, .missions = {COPY}}});
    fill(*allTemplates::copyMissionTemplateList, {{.copyId = COPY, .missionId = COPY, .mapId = SmallWorld::MEADOW}});
    fillCalendar(1);
    world.bots.botsPerMap = 0;
    anna.enter("anna", "anna");
    anna.send(MessageType::MAP_ENTER, {});
    clock.advance(100);
    hero = world.onlinePlayers().at(0);
    guild = &guilds.create("ours", hero->hero);
    // Guilds are held as const and changed through edit(). Level 2 is enough for the war, while
    // NeedsFiveGuildsAndOtherwiseCallsNobody uses level 1 to take rivals out of it.
    guilds.edit(*guild).level = 2;
  }
  // Times are seconds since midnight. Applications end in the very second in which the war begins,
  // so applying at 20:00 is too late. The level applies to the war and the battle of three; the
  // other two rows set none.
  static void fillCalendar(int minLevel) {
    constexpr int HOUR = sandbox::World::SECONDS_PER_HOUR;
    fill(*allTemplates::matterTemplateList, {{.type = APPLICATIONS, .startTime = 8 * HOUR, .endTime = 20 * HOUR},
                                             {.type = FREE_DUELS, .startTime = 20 * HOUR, .endTime = 21 * HOUR},
                                             {.type = BATTLE_OF_THREE, .level = minLevel, .startTime = 14 * HOUR, .endTime = 22 * HOUR},
                                             {.type = WAR, .level = minLevel, .startTime = 20 * HOUR, .endTime = 21 * HOUR}});
  }
  // Goes to the next time the clock shows this hour, and never stays where it is. At 9:00,
  // advanceToHour(20) moves on 11 hours, but advanceToHour(9) moves on a whole day.
  void advanceToHour(int hour) {
    ServerTime time = world.startOfToday() + hour * sandbox::World::SECONDS_PER_HOUR;
    if (time <= world.now()) time = time + sandbox::World::SECONDS_PER_DAY;
    anna.send(MessageType::ACCOUNT_HEARTBEAT);  // otherwise anna would count as disconnected
    // The clock is set in one leap and the server takes a single step, so nothing happens at the
    // hours between. ServerTime counts seconds, the clock milliseconds.
    clock.ms = 1000 * secondsSince1970(time);
    game.step(clock.ms);
  }
  // Leaves the server's answer unread; a test that looks for a later message of the same type has
  // to drop it first.
  void apply() {
    anna.send(MessageType::CLUB_WAR_APPLICANT);
    clock.advance(100);
  }
  // Reads until a wait of 1500 brings no further event. The events are used up, so a second call
  // returns just what was sent since the first; order and repetitions are lost in the set.
  std::set<int> receiveIcons() {
    std::set<int> icons;
    while (auto event = anna.receive(MessageType::WAR_TIME, 1500)) icons.insert(event->iconId);
    return icons;
  }
  // Asks the server's feature directly instead of sending a message. A null run means refusal, and
  // the reason still reaches the client as SYS_MESS.
  bool enterWar() { return world.feature<sandbox::Copies>().enter(*hero, CopyId::BANGZHAN) != nullptr; }
  GuildWarPersonRank requestRanking() {
    anna.send(MessageType::CLUB_WAR_PERSON_RANK, {1, 9});
    return anna.expect(MessageType::CLUB_WAR_PERSON_RANK);
  }
};

TEST_F(SandboxGuildWar, CallsAHeroAsSoonAsTheLevelIsReached) {
  fillCalendar(2);
  advanceToHour(9);
  apply();
  anna.send(MessageType::MAP_ROUND_INFO);
  advanceToHour(20);
  EXPECT_EQ(receiveIcons(), std::set{FREE_DUELS});
  // The hour stays the same here, so the new icons can come only from the level gained. The battle
  // of three has been open since 14:00 but was held back until now.
  world.growth.addExperience(*hero, 60);
  EXPECT_EQ(receiveIcons(), std::set({WAR, BATTLE_OF_THREE}));
}

TEST_F(SandboxGuildWar, AdmitsOnlyGuildsThatHaveAppliedOnTheSameDay) {
  advanceToHour(9);
  apply();
  anna.dropMessages();
  EXPECT_FALSE(enterWar()) << "the war has not begun yet";
  EXPECT_EQ(anna.expect(MessageType::SYS_MESS).text, "下一场今天20点开始");
  // It is 9:00 already, so this leads to the second day, on which the first application has
  // expired.
  advanceToHour(9);
  advanceToHour(20);
  apply();
  EXPECT_FALSE(enterWar()) << "yesterday's application no longer counts, and today's came after the beginning";
  advanceToHour(9);
  apply();
  advanceToHour(20);
  EXPECT_TRUE(enterWar());
}

TEST_F(SandboxGuildWar, NeedsFiveGuildsAndOtherwiseCallsNobody) {
  anna.send(MessageType::MAP_ROUND_INFO);
  advanceToHour(9);
  apply();
  auto rivals = world.feature<sandbox::WarSeason>().applicants();
  std::erase(rivals, guild);
  // Three rivals keep their level, which makes four guilds with anna's own, one too few. Raising
  // rivals.at(3) later makes five, and the war is called although its hour has already struck.
  for (size_t i = 3; i < rivals.size(); ++i) guilds.edit(*rivals[i]).level = 1;
  advanceToHour(20);
  EXPECT_FALSE(receiveIcons().contains(WAR));
  EXPECT_FALSE(enterWar());
  guilds.edit(*rivals.at(3)).level = 2;
  EXPECT_TRUE(receiveIcons().contains(WAR));
  EXPECT_TRUE(enterWar());
}

TEST_F(SandboxGuildWar, EndsAlsoIfAReturningFighterHasLostTheGuild) {
  advanceToHour(9);
  apply();
  advanceToHour(20);
  ASSERT_TRUE(enterWar());
  anna.send(MessageType::MAP_ROUND_INFO);
  clock.advance(100);
  // Fetched before the logout, because the run is still needed after the hero has come back
  // without a guild.
  auto& run = *world.feature<sandbox::Copies>().runOf(*hero);
  // The hooks are called by hand to get the exact order: logged out, guild lost, back on the map.
  // The connection itself stays open.
  world.callHook(&sandbox::Feature::onLogout, *hero);
  guilds.leave(hero->id);
  world.callHook(&sandbox::Feature::onMapEntered, *hero);
  run.kind.onTimeUp(run);
  EXPECT_EQ(run.state, sandbox::Run::won);
}

TEST_F(SandboxGuildWar, TellsAtItsEndWhenAllFightersAreSentOut) {
  advanceToHour(9);
  apply();
  advanceToHour(20);
  ASSERT_TRUE(enterWar());
  anna.send(MessageType::MAP_ROUND_INFO);
  clock.advance(100);
  auto& run = *world.feature<sandbox::Copies>().runOf(*hero);
  run.kind.onTimeUp(run);
  int end = 0;
  while (auto event = anna.receive(MessageType::WAR_TIME, 1500)) end = event->end;
  EXPECT_EQ(world.startOfToday() + end, run.endsAt);
}

TEST_F(SandboxGuildWar, CountsVictoriesAndScoresForAWeek) {
  for (int score : {30, 40}) world.feature<sandbox::WarSeason>().recordResult(*guild, {{hero->id, score}});
  auto page = requestRanking();
  EXPECT_EQ(page.clubs.at(0).clubName, "ours");
  EXPECT_EQ(std::pair(page.victoryNum, page.personScore), std::pair(2, 70));
  constexpr int MONDAY = 1;
  advanceToHour(9);
  // From a Monday after 9:00, the step above leads to Tuesday and six more reach the next Monday.
  // The limit of 7 lets a wrong weekday fail at the assertion instead of looping forever.
  for (int day = 0; day < 7 && world.weekday() != MONDAY; ++day) advanceToHour(9);
  ASSERT_EQ(world.weekday(), MONDAY);
  page = requestRanking();
  EXPECT_EQ(std::pair(page.victoryNum, page.personScore), std::pair(0, 0));
}

TEST(SandboxWarSeason, TheApplicationAndTheStreakOutlastARestart) {
  ASSERT_TRUE(loadTables());
  TestFolder folder;
  // In milliseconds: 04:00 UTC, which is noon at UTC+8. The second sandbox starts 60 seconds
  // later, on the same day, so the application must still count.
  constexpr int64_t NOON = 1'700'020'800'000;
  int64_t guildId = 0;
  {
    // Ends with this block, before the second sandbox opens the same file.
    sandbox::Sandbox game(folder / "sandbox.db");
    Clock clock{game, NOON};
    FakePlayer anna(clock, "anna", "安娜");
    auto& guilds = game.world.feature<sandbox::Guilds>();
    auto& guild = guilds.edit(guilds.create("快意堂", *game.world.hero(anna.id)));
    guild.level = 2;
    guildId = guild.id;
    for (int battle = 0; battle < 2; ++battle) game.world.feature<sandbox::WarSeason>().recordResult(guild, {});
    for (int member = 0; member < 2; ++member) {  // a second application of the same guild is not refused
      anna.send(MessageType::CLUB_WAR_APPLICANT);
      anna.expect(MessageType::CLUB_WAR_APPLICANT_NUM);
    }
  }
  sandbox::Sandbox game(folder / "sandbox.db");
  Clock clock{game, NOON + 60'000};
  FakePlayer bo(clock, "bo", "阿波");
  auto& season = game.world.feature<sandbox::WarSeason>();
  auto& guild = *game.world.feature<sandbox::Guilds>().find(guildId);
  EXPECT_TRUE(season.hasApplied(guild));
  // The third victory. A streak of 3 is reached only if the two recorded before the restart were
  // read back; an empty list of scores still counts as a victory.
  season.recordResult(guild, {});
  EXPECT_EQ(bo.expect(MessageType::PLAYER_NOTICE).value, 3);
  EXPECT_EQ(bo.expect(MessageType::PLAYER_NOTICE).code, NoticeCode::leagueWarStreak);
  bo.send(MessageType::CLUB_WAR_PERSON_RANK, {1, 9});
  EXPECT_EQ(bo.expect(MessageType::CLUB_WAR_PERSON_RANK).clubs.at(0).victory, 3);
}

TEST_F(TrialServerTest, EachGuildOfHumansHasOneOfItsBotsInTheGuildWar) {
  auto& guilds = world.feature<sandbox::Guilds>();
  for (auto* player : {&anna, &bo}) {
    auto& guild = guilds.edit(guilds.create(player == &anna ? "甲帮" : "乙帮", *world.hero(player->id)));
    guild.level = 2;
    // Once the first bot has joined, findByMember finds it, so the second guild gets another one.
    // The roster must hold two such bots, as the result is not compared with end().
    auto free = std::ranges::find_if(world.bots.roster(), [&](auto& each) { return each.level < 60 && !guilds.findByMember(each.id); });
    guilds.join(guild, free->id);
  }
  for (auto* player : {&anna, &bo}) {
    player->send(MessageType::ENTER_COPY, {CopyId::BANGZHAN});
    player->receiveMap();
    clock.advance(100);
  }
  auto bots = world.feature<sandbox::DungeonBots>().botsOn(runOf(anna)->zone);
  // Both counts are taken in the zone of anna's run, so bo must have been led into the same
  // battle.
  for (auto* player : {&anna, &bo}) EXPECT_EQ(std::ranges::count(bots, world.player(player->id)->side, &sandbox::Player::side), 1);
}

}  // namespace
