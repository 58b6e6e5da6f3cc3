/*
 * Checks the guild war from the application to the weekly ranking, with a sandbox server, one
 * visiting client and a clock that leaps from hour to hour. The fixture founds a guild of level 2
 * for anna's hero, and its small helpers send a request or collect answers, so that a test reads
 * as a timetable such as at(9), apply(), at(20). What a helper reads is gone afterwards, which
 * lets a test ask again for what is new. The restart test stands apart and runs two sandboxes in
 * turn on one file.
 */
#include "data/static/activities/matter_template.h"
#include "data/static/copies/copy_template.h"
#include "data/static/table/table_loader.h"
#include "protocol/daily.h"
#include "protocol/notices.h"
#include "protocol/system.h"
#include "protocol/world.h"
#include "sandbox/bots/bots.h"
#include "sandbox/copies/copies.h"
#include "sandbox/guild_war/war_season.h"
#include "sandbox/hero/growth.h"
#include "tests/sandbox/small_world.h"
#include "tests/sandbox/walker.h"
#include "tests/support/folder.h"

namespace {

struct SandboxGuildWar : testing::Test {
  static constexpr int WAR = 20;  // id of the event's icon
  // Declared before the sandbox, so the tables are there when it is built and still there when it
  // is destroyed.
  SmallWorld tables;
  sandbox::Sandbox game;
  Clock clock{game};
  Visitor anna{clock};
  sandbox::World& world = game.world;
  sandbox::Guilds& guilds = world.topic<sandbox::Guilds>();
  sandbox::Player* hero = nullptr;
  const sandbox::Guild* guild = nullptr;

  SandboxGuildWar() {
    constexpr int COPY = CopyId::BANGZHAN;
    fill(*allTemplates::copyTemplateList, {{.copyId = COPY, .dayTimes = 3, .maxLevel = 99, .maxPlayer = 999, .missions = {COPY}}});
    fill(*allTemplates::copyMissionTemplateList, {{.copyId = COPY, .missionId = COPY, .mapId = SmallWorld::MEADOW}});
    world.bots.perMap = 0;
    anna.enter("anna", "anna");
    anna.send(MessageType::MAP_ENTER, MapEnterRequest{});
    clock.pass(100);
    hero = world.people().at(0);
    // found() creates the guild with the hero as its founder. The pointer is const, so the level
    // is changed through edit().
    guild = &guilds.found("ours", hero->hero);
    guilds.edit(*guild).level = 2;
  }
  void at(int hour) {  // lets time pass until it is `hour` o'clock
    int64_t time = world.midnight() + hour * sandbox::World::HOUR;
    anna.send(MessageType::ACCOUNT_HEARTBEAT);  // otherwise anna would count as disconnected
    // An hour that is already reached means tomorrow's: at(9) at 9:00 passes a full day. The
    // assignment sets the clock and hands the same value to a single step of the game.
    game.step(clock.ms = 1000 * (time > world.seconds() ? time : time + sandbox::World::DAY));
  }
  // The 100 ms give the server time to handle the request before a test moves the clock on.
  void apply() {
    anna.send(MessageType::CLUB_WAR_APPLICANT);
    clock.pass(100);
  }
  // Collects the icons of the events that are waiting and stops when a wait of 1500 stays silent.
  // An empty set means that nobody was called.
  std::set<int> calls() {
    std::set<int> icons;
    while (auto event = anna.hear<WarTime>(MessageType::WAR_TIME, 1500)) icons.insert(event->iconId);
    return icons;
  }
  // Goes past the network to the copies themselves; a null result is a refusal.
  bool enters() { return world.topic<sandbox::Copies>().enter(*hero, CopyId::BANGZHAN) != nullptr; }
  ClubWarPersonRank ranking() {
    anna.send(MessageType::CLUB_WAR_PERSON_RANK, ClubWarPersonRankRequest{1, 9});
    return anna.expect<ClubWarPersonRank>(MessageType::CLUB_WAR_PERSON_RANK);
  }
};

TEST_F(SandboxGuildWar, CallsAHeroAsSoonAsTheLevelIsReached) {
  constexpr int FOR_EVERYBODY = 18, BATTLE_OF_THREE = 25;
  // The rows carry a level and no times. Icon 18 has no row here and is still expected at 20
  // o'clock.
  fill(*allTemplates::matterTemplateList, {{.type = WAR, .level = 2}, {.type = BATTLE_OF_THREE, .level = 2}});
  at(9), apply();
  anna.send(MessageType::MAP_ROUND_INFO);
  at(20);
  EXPECT_EQ(calls(), std::set{FOR_EVERYBODY});
  // 60 points lift the hero to the level the two rows ask for. No hour passes in between, so
  // gaining the level must itself trigger the call.
  world.growth.gain(*hero, 60);
  EXPECT_EQ(calls(), std::set({WAR, BATTLE_OF_THREE}));
}

TEST_F(SandboxGuildWar, AdmitsOnlyGuildsThatHaveAppliedOnTheSameDay) {
  at(9), apply();
  // Clears earlier messages, so that the SYS_MESS read below is the refusal's own.
  anna.forget();
  EXPECT_FALSE(enters()) << "the war has not begun yet";
  EXPECT_EQ(anna.expect<SysMess>(MessageType::SYS_MESS).text, "下一场今天20点开始");
  // The commas run from left to right: the next morning, then the evening, and only then an
  // application, which is too late for that day.
  at(9), at(20), apply();
  EXPECT_FALSE(enters()) << "yesterday's application no longer counts, and today's came after the beginning";
  at(9), apply(), at(20);
  EXPECT_TRUE(enters());
}

TEST_F(SandboxGuildWar, NeedsFiveGuildsAndOtherwiseCallsNobody) {
  anna.send(MessageType::MAP_ROUND_INFO);
  at(9), apply();
  auto rivals = world.topic<sandbox::WarSeason>().applicants();
  // applicants() was copied by auto, so this removes anna's guild from the local list and leaves
  // the season untouched.
  std::erase(rivals, guild);
  // With the first three rivals and anna's guild, four remain. The fourth rival, rivals[3], is
  // raised again below and completes the five.
  for (size_t i = 3; i < rivals.size(); ++i) guilds.edit(*rivals[i]).level = 1;
  at(20);
  EXPECT_FALSE(calls().contains(WAR));
  EXPECT_FALSE(enters());
  guilds.edit(*rivals.at(3)).level = 2;
  EXPECT_TRUE(calls().contains(WAR));
  EXPECT_TRUE(enters());
}

TEST_F(SandboxGuildWar, EndsAlsoIfAReturningFighterHasLostTheGuild) {
  at(9), apply(), at(20);
  ASSERT_TRUE(enters());
  anna.send(MessageType::MAP_ROUND_INFO);
  clock.pass(100);
  auto& run = *world.topic<sandbox::Copies>().runOf(*hero);
  // Raised by hand, so that the guild can be lost exactly between logout and return. The time's
  // end must then cope with a fighter who has no guild.
  world.raise(&sandbox::Topic::loggedOut, *hero);
  guilds.leave(hero->id);
  world.raise(&sandbox::Topic::enteredMap, *hero);
  run.kind.timeUp(run);
  EXPECT_EQ(run.state, sandbox::Run::won);
}

TEST_F(SandboxGuildWar, TellsAtItsEndWhenAllFightersAreSentOut) {
  at(9), apply(), at(20);
  ASSERT_TRUE(enters());
  anna.send(MessageType::MAP_ROUND_INFO);
  clock.pass(100);
  auto& run = *world.topic<sandbox::Copies>().runOf(*hero);
  // Ends the battle at once instead of waiting for its hour to pass.
  run.kind.timeUp(run);
  int end = 0;
  while (auto event = anna.hear<WarTime>(MessageType::WAR_TIME, 1500)) end = event->end;
  // The event counts from midnight, the run in absolute seconds. An end of 72,120, for example,
  // would mean 20:02 today.
  EXPECT_EQ(end + world.midnight(), run.endsAt);
}

TEST_F(SandboxGuildWar, CountsVictoriesAndScoresForAWeek) {
  for (int score : {30, 40}) world.topic<sandbox::WarSeason>().record(*guild, {{hero->id, score}});
  auto page = ranking();
  EXPECT_EQ(page.clubs.at(0).clubName, "ours");
  EXPECT_EQ(std::pair(page.victoryNum, page.personScore), std::pair(2, 70));
  // Moves at least once, so a test that starts on weekday 1 after 9 o'clock goes on a whole week
  // instead of stopping in the week of the scores.
  do at(9);
  while (world.weekday() != 1);
  page = ranking();
  EXPECT_EQ(std::pair(page.victoryNum, page.personScore), std::pair(0, 0));
}

TEST(SandboxWarSeason, TheApplicationAndTheStreakOutlastARestart) {
  ASSERT_TRUE(loadTables());
  TestFolder folder;
  constexpr int64_t NOON = 1'700'020'800'000;
  int64_t guildId = 0;
  {
    sandbox::Sandbox game(folder / "sandbox.db");
    Clock clock{game, NOON};
    Walker anna(clock, "anna", "安娜");
    auto& guilds = game.world.topic<sandbox::Guilds>();
    auto& guild = guilds.edit(guilds.found("快意堂", *game.world.hero(anna.id)));
    guild.level = 2;
    guildId = guild.id;
    // The scores are empty, yet each call adds a victory. These two and the one after the restart
    // make the 3 expected at the end.
    for (int battle = 0; battle < 2; ++battle) game.world.topic<sandbox::WarSeason>().record(guild, {});
    for (int member = 0; member < 2; ++member) {  // a second application of the same guild is not refused
      anna.send(MessageType::CLUB_WAR_APPLICANT);
      anna.expect<ApplicantNum>(MessageType::CLUB_WAR_APPLICANT_NUM);
    }
  }
  sandbox::Sandbox game(folder / "sandbox.db");
  // One minute later on the same day, since an application would not outlast midnight.
  Clock clock{game, NOON + 60'000};
  Walker bo(clock, "bo", "阿波");
  auto& season = game.world.topic<sandbox::WarSeason>();
  auto& guild = *game.world.topic<sandbox::Guilds>().find(guildId);
  EXPECT_TRUE(season.hasApplied(guild));
  season.record(guild, {});
  EXPECT_EQ(bo.expect<PlayerNotice>(MessageType::PLAYER_NOTICE).value, 3);
  EXPECT_EQ(bo.expect<PlayerNotice>(MessageType::PLAYER_NOTICE).code, NoticeCode::leagueWarStreak);
  bo.send(MessageType::CLUB_WAR_PERSON_RANK, ClubWarPersonRankRequest{1, 9});
  EXPECT_EQ(bo.expect<ClubWarPersonRank>(MessageType::CLUB_WAR_PERSON_RANK).clubs.at(0).victory, 3);
}

}  // namespace
