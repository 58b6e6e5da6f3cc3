// What the members of a guild do together.
#include "data/static/copies/copy_template.h"
#include "protocol/copies.h"
#include "protocol/fight.h"
#include "protocol/notices.h"
#include "protocol/world.h"
#include "sandbox/bots/bots.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/dungeon_bots.h"
#include "sandbox/fight/monsters.h"
#include "sandbox/guild/guilds.h"
#include "tests/sandbox/copies/small_dungeons_test.h"
#include "tests/sandbox/trial_server_test.h"
#include "tests/support/items.h"

namespace {

// Fixture for members of a guild in its boss dungeon. Blows are not fought out: the boss's health
// is set and the hooks are called that a real hit would call, so a test decides exactly how far
// each fight has gone.
struct GuildMembers : TrialServerTest {
  void faceGuildBosses(FakePlayer& player) {
    player.dropMessages();
    player.send(MessageType::ENTER_COPY, {CopyId::LEAGUEBOSS1});
    player.receiveMap();
  }
  // Looked up anew for each blow, because the next boss takes the place of a killed one. The
  // player must be in a run whose wave still has a monster.
  sandbox::Monster& bossOf(const FakePlayer& player) {
    return runOf(player)->zone.monsters.at(static_cast<int>(*runOf(player)->waveMonsters.begin()));
  }
  // Sets the health to a share of the maximum: with 500 and percentLeft 40, 200 are left. The hit
  // is reported before the kill, so that the striker is known as a fighter when the boss falls. At
  // 0 percent both hooks are called.
  void strikeBoss(const FakePlayer& player, int percentLeft) {
    auto& boss = bossOf(player);
    boss.hp = boss.powers.maxHP * percentLeft / 100;
    world.callHook(&sandbox::Feature::onMonsterHit, boss, *world.player(player.id), 1);
    if (!boss.isAlive()) world.callHook(&sandbox::Feature::onMonsterKilled, boss, *world.player(player.id));
  }
  void killAllBosses(const FakePlayer& player) {
    // The limit of 100 blows makes a run that does not end fail at the check below instead of
    // looping forever.
    for (int blow = 0; blow < 100 && runOf(player)->state == sandbox::Run::running; ++blow) strikeBoss(player, 0);
    ASSERT_NE(runOf(player)->state, sandbox::Run::running);
  }
};

TEST_F(GuildMembers, MembersWhoEnterAtTheSameTimeFightTheGuildsBossesSideBySide) {
  auto& guilds = world.feature<sandbox::Guilds>();
  guilds.join(guilds.create("快意堂", *world.hero(anna.id)), bo.id);
  guilds.create("同心会", *world.hero(cai.id));
  faceGuildBosses(anna);
  // Bo comes 150 seconds after anna. Another 100 seconds later the run is still open, because it
  // got the full time again when he entered.
  clock.advance(150'000);
  for (auto* player : {&bo, &cai}) faceGuildBosses(*player);
  EXPECT_EQ(runOf(anna), runOf(bo));
  EXPECT_NE(runOf(anna), runOf(cai)) << "cai is in another guild";
  clock.advance(100'000);
  EXPECT_EQ(runOf(anna)->state, sandbox::Run::running) << "bo has brought the full time";

  auto pills = [&](FakePlayer& player) { return world.countOwned(*world.hero(player.id), GUILD_PILL); };
  // Only anna's pills are counted beforehand. Bo's are compared with the same number, so both have
  // to start with equally many.
  int64_t before = pills(anna);
  strikeBoss(anna, 40);
  // Bo leaves the guild in the middle of the fight. He stays in the run, and his share must be
  // paid all the same.
  guilds.leave(bo.id);
  killAllBosses(bo);
  for (auto* player : {&anna, &bo}) {
    EXPECT_EQ(pills(*player), before + 1);
    player->send(MessageType::QUIT_COPY);
    EXPECT_GT(player->expect(MessageType::CLUBCOPY_AWARD).contribution, 0);
  }
}

TEST_F(GuildMembers, AMemberWhoWasCutOffFightsOnBesideTheOthersAndIsPaidOnce) {
  auto& guilds = world.feature<sandbox::Guilds>();
  guilds.join(guilds.create("快意堂", *world.hero(anna.id)), bo.id);
  for (auto* player : {&anna, &bo}) faceGuildBosses(*player);
  auto contribution = [&] { return world.countOwned(*world.hero(anna.id), CategoryType::leagueDevote); };
  int64_t before = contribution();
  strikeBoss(anna, 40);
  // Losing the connection pays anna at once for the blow she struck. The amount is kept, to show
  // later that quitting pays nothing more.
  world.removePlayer(*world.player(anna.id));
  int64_t paid = contribution();
  EXPECT_GT(paid, before);
  // While anna is away, bo kills the first boss and wounds the second, so she has to find the
  // state of the others and not the one she left.
  strikeBoss(bo, 0);
  strikeBoss(bo, 70);
  anna.login("anna", anna.id);
  anna.enterMap(-1);
  anna.receiveMap();
  // Integer division rounds down twice. With a maximum of 333, 70 percent are 233, and 233 are
  // read back as 69 percent, hence the tolerance of 1.
  EXPECT_NEAR(bossOf(anna).hp * 100 / bossOf(anna).powers.maxHP, 70, 1);
  EXPECT_EQ(runOf(anna)->mission, runOf(bo)->mission);
  anna.send(MessageType::QUIT_COPY);
  clock.advance(100);
  EXPECT_EQ(contribution(), paid);
}

TEST_F(GuildMembers, WhoComesTooLateToStrikeAGuildBossLosesNoEntry) {
  auto& guilds = world.feature<sandbox::Guilds>();
  guilds.join(guilds.create("快意堂", *world.hero(anna.id)), bo.id);
  for (auto* player : {&anna, &bo}) faceGuildBosses(*player);
  killAllBosses(anna);
  auto entries = [&](FakePlayer& player) {
    return world.feature<sandbox::Copies>().progress(*world.player(player.id)).entriesToday[CopyId::LEAGUEBOSS1];
  };
  // Both were inside, but only anna struck a boss, so only she has used up an entry.
  EXPECT_EQ(std::pair(entries(anna), entries(bo)), std::pair(1, 0));
}

TEST_F(GuildMembers, TheGuildsBossesDoNotRecoverFromTheirWounds) {
  world.feature<sandbox::Guilds>().create("快意堂", *world.hero(anna.id));
  faceGuildBosses(anna);
  clock.advance(100);
  strikeBoss(anna, 40);
  // With the hero dead, two minutes pass without a blow. A boss that healed meanwhile would rise
  // from 40 percent above half.
  world.player(anna.id)->hp = 0;
  clock.advance(120'000);
  EXPECT_LT(bossOf(anna).hp, bossOf(anna).powers.maxHP / 2);
}

TEST_F(GuildMembers, AWoundedGuildBossDoesNotWindUpWhileAMemberArrives) {
  world.feature<sandbox::Guilds>().create("快意堂", *world.hero(anna.id));
  faceGuildBosses(anna);
  strikeBoss(anna, 40);
  anna.send(MessageType::QUIT_COPY);
  anna.receiveMap();
  faceGuildBosses(anna);
  // The boss is already wounded when anna comes back, yet she gets two seconds before it winds up.
  // The second check shows that it does attack afterwards, so the silence is not simply a boss
  // that stands idle.
  EXPECT_FALSE(anna.receive(MessageType::TARGET_ATTACKED_WAITING, 2000));
  EXPECT_TRUE(anna.receive(MessageType::TARGET_ATTACKED_WAITING, 2000));
}

TEST_F(GuildMembers, ABotWhoLeadsAGuildOpensItsClearedDungeonsAgain) {
  auto& guilds = world.feature<sandbox::Guilds>();
  // The test needs a guild led by a bot, and takes the strongest one. Bots have ids from
  // FIRST_BOT_ID on, which the check below makes sure of.
  auto* guild = guilds.byStrength().front();
  ASSERT_GE(guild->leaderId(), sandbox::FIRST_BOT_ID);
  guilds.join(*guild, anna.id);
  auto nextBoss = [&] {
    anna.dropMessages();
    anna.send(MessageType::CLUBCOPY_BOSS_HP);
    return anna.expect(MessageType::CLUBCOPY_BOSS_HP).copies.at(0).missionId;
  };
  int first = nextBoss();
  faceGuildBosses(anna);
  killAllBosses(anna);
  EXPECT_GT(nextBoss(), first);
  // Anna has no right to open the dungeons again, so only the leading bot can have brought back
  // the first boss within these 30 seconds.
  clock.advance(30'000);
  EXPECT_EQ(nextBoss(), first);
}

TEST_F(SandboxCopies, AGuildFightsItsBossesUpToTheFirstThatIsMissing) {
  // No monster has the id 404. The guild can therefore fight missions 1 and 2, and the run has to
  // end as won after the second instead of waiting for a third boss.
  constexpr int ID = CopyId::LEAGUEBOSS1, MISSING_BOSS = 404;
  std::vector<CopyMissionTemplateInfo> missions;
  for (auto [id, bossId] : {std::pair{1, SmallWorld::HARE}, {2, SmallWorld::HARE}, {3, MISSING_BOSS}})
    missions.push_back({.copyId = ID, .missionId = id, .mapId = SmallWorld::MEADOW, .needLevel = 1, .bossId = bossId, .fight = id * 100});
  fill(*allTemplates::copyMissionTemplateList, missions);
  fill(*allTemplates::copyTemplateList, {{.copyId = ID, .dayTimes = 9, .maxLevel = 99, .copyTime = 600, .missions = {1, 2, 3}}});
  auto& player = hero("anna");
  world.feature<sandbox::Guilds>().create("兔帮", player.hero);
  auto* run = copies.enter(player, ID);
  ASSERT_TRUE(run);
  enterMap(anna);
  // Each pass kills the boss of the present wave. The loop relies on the run to leave the running
  // state when no further boss can come.
  while (run->state == sandbox::Run::running) {
    auto& boss = run->zone.monsters.at(static_cast<int>(*run->waveMonsters.begin()));
    boss.hp = 0;
    world.callHook(&sandbox::Feature::onMonsterHit, boss, player, 1);
    world.callHook(&sandbox::Feature::onMonsterKilled, boss, player);
  }
  copies.leave(player);
  EXPECT_EQ(anna.expect(MessageType::CLUBCOPY_AWARD).rate, 10'000);
  int bossNotices = 0;
  while (auto notice = anna.receive(MessageType::PLAYER_NOTICE)) bossNotices += notice->code == NoticeCode::leagueBossGoodsInfo;
  EXPECT_EQ(bossNotices, 1) << "only the last boss is announced";
}

}  // namespace
