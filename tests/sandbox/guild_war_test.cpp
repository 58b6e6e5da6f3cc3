#include "data/static/copies/copy_template.h"
#include "protocol/world.h"
#include "sandbox/copies/copies.h"
#include "sandbox/folk/folk.h"
#include "sandbox/guild_war/war_season.h"
#include "tests/sandbox/small_world.h"
#include "tests/sandbox/visitor.h"

namespace {

struct SandboxGuildWar : testing::Test {
  SmallWorld tables;
  sandbox::Sandbox game;
  Clock clock{game};
  Visitor anna{clock};
  sandbox::World& world = game.world;
  sandbox::Guilds& guilds = world.topic<sandbox::Guilds>();
  sandbox::Player* hero = nullptr;
  const sandbox::Guild* guild = nullptr;

  SandboxGuildWar() {
    constexpr int WAR = CopyId::BANGZHAN;
    fill(*allTemplates::copyTemplateList, {{.copyId = WAR, .dayTimes = 3, .maxLevel = 99, .maxPlayer = 999, .missions = {WAR}}});
    fill(*allTemplates::copyMissionTemplateList, {{.copyId = WAR, .missionId = WAR, .mapId = SmallWorld::MEADOW}});
    world.folk.perMap = 0;
    anna.enter("anna", "anna");
    anna.send(MessageType::MAP_ENTER, MapEnterRequest{});
    clock.pass(100);
    hero = world.people().at(0);
    guild = &guilds.found("ours", hero->hero);
    guilds.edit(*guild).level = 2;
  }
  void at(int hour) {  // the next time that it is so late
    int64_t time = world.midnight() + hour * sandbox::World::HOUR;
    anna.send(MessageType::ACCOUNT_HEARTBEAT);  // or she would be taken for gone
    game.step(clock.ms = 1000 * (time > world.seconds() ? time : time + sandbox::World::DAY));
  }
  void apply() {
    anna.send(MessageType::CLUB_WAR_APPLICANT);
    clock.pass(100);
  }
  bool enters() { return world.topic<sandbox::Copies>().enter(*hero, CopyId::BANGZHAN) != nullptr; }
  ClubWarPersonRank ranking() {
    anna.send(MessageType::CLUB_WAR_PERSON_RANK, ClubWarPersonRankRequest{1, 9});
    return anna.expect<ClubWarPersonRank>(MessageType::CLUB_WAR_PERSON_RANK);
  }
};

TEST_F(SandboxGuildWar, AdmitsInItsHourThoseWhoAppliedThatDay) {
  at(9), apply();
  EXPECT_FALSE(enters()) << "too early";
  at(9), at(20), apply();
  EXPECT_FALSE(enters()) << "yesterday's application, and today's is too late";
  at(9), apply(), at(20);
  EXPECT_TRUE(enters());
}

TEST_F(SandboxGuildWar, CountsVictoriesAndScoresForAWeek) {
  for (int score : {30, 40}) world.topic<sandbox::WarSeason>().record(*guild, {{hero->id, score}});
  auto page = ranking();
  EXPECT_EQ(page.clubs.at(0).clubName, "ours");
  EXPECT_EQ(std::pair(page.victoryNum, page.personScore), std::pair(2, 70));
  do at(9);
  while (world.weekday() != 1);
  page = ranking();
  EXPECT_EQ(std::pair(page.victoryNum, page.personScore), std::pair(0, 0));
}

}  // namespace
