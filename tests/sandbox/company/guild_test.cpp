// What the members of a guild do together.
#include "protocol/copies.h"
#include "sandbox/bots/bots.h"
#include "sandbox/copies/fighters.h"
#include "sandbox/guild/guilds.h"
#include "tests/sandbox/company/company.h"

namespace {

struct GuildMembers : Company {
  void faceGuildBosses(Walker& one) {
    one.forget();
    one.send(MessageType::ENTER_COPY, EnterCopyRequest{CopyId::LEAGUEBOSS1});
    one.look();
  }
  // Takes the first foe of the run, so the run must exist and still have a foe.
  sandbox::Monster& bossOf(const Walker& one) { return runOf(one)->field.monsters.at(static_cast<int>(*runOf(one)->foes.begin())); }
  // Sets the health directly and then raises the events that a real blow would cause. With 40 left
  // of a maximum of 1000, the boss has 400 and struck is raised; with 0 it is dead and killed
  // follows, which moves the run on.
  void strikeBoss(const Walker& one, int percentLeft) {
    auto& boss = bossOf(one);
    boss.hp = boss.powers.maxHP * percentLeft / 100;
    world.raise(&sandbox::Topic::struck, boss, *world.player(one.id), 1);
    if (!boss.alive()) world.raise(&sandbox::Topic::killed, boss, *world.player(one.id));
  }
};

TEST_F(GuildMembers, MembersWhoFightTheGuildsBossesAtTheSameTimeFightThemTogether) {
  constexpr int GUILD_PILL = 717001;
  auto& guilds = world.topic<sandbox::Guilds>();
  guilds.join(guilds.found("快意堂", *world.hero(anna.id)), bo.id);
  auto pills = [&] { return world.owns(*world.hero(anna.id), GUILD_PILL) + world.owns(*world.hero(bo.id), GUILD_PILL); };
  int64_t before = pills();
  for (auto* one : {&anna, &bo}) faceGuildBosses(*one);
  strikeBoss(anna, 40);
  // Two runs show one and the same fight: anna's blow is read from bo's boss. The margin of 1
  // allows for the integer division.
  EXPECT_NEAR(bossOf(bo).hp * 100 / bossOf(bo).powers.maxHP, 40, 1);
  strikeBoss(bo, 0);
  EXPECT_EQ(runOf(anna)->wave, 2);
  guilds.leave(bo.id);  // bo leaves the guild, but bo's dungeon still ends as won after the ninth boss
  while (runOf(anna)->state == sandbox::Run::running) strikeBoss(anna, 0);
  EXPECT_EQ(runOf(bo)->state, sandbox::Run::won);
  EXPECT_EQ(pills(), before + 1) << "only the member who kills the last boss gets a pill";
  bo.send(MessageType::QUIT_COPY);
  // bo's award still has a contribution in it, although he is no longer in the guild when he
  // quits.
  EXPECT_GT(bo.expect<ClubcopyAward>(MessageType::CLUBCOPY_AWARD).contribution, 0);
}

TEST_F(GuildMembers, AMemberWhoWasCutOffFightsOnBesideTheOthersAndIsPaidOnce) {
  auto& guilds = world.topic<sandbox::Guilds>();
  guilds.join(guilds.found("快意堂", *world.hero(anna.id)), bo.id);
  for (auto* one : {&anna, &bo}) faceGuildBosses(*one);
  auto contribution = [&] { return world.owns(*world.hero(anna.id), CategoryType::leagueDevote); };
  int64_t before = contribution();
  strikeBoss(anna, 40);
  world.leave(*world.player(anna.id));
  // The contribution for the first blow is paid at the moment the connection is lost, not when the
  // fight ends.
  int64_t paid = contribution();
  EXPECT_GT(paid, before);
  // While anna is away bo fells the first boss and brings the second to 70 percent. She has to
  // come back to that one.
  strikeBoss(bo, 0);
  strikeBoss(bo, 70);
  anna.login("anna", anna.id);
  anna.arrive(-1);
  anna.look();
  EXPECT_NEAR(bossOf(anna).hp * 100 / bossOf(anna).powers.maxHP, 70, 1);
  EXPECT_EQ(runOf(anna)->mission, runOf(bo)->mission);
  anna.send(MessageType::QUIT_COPY);
  clock.pass(100);
  // Quitting pays nothing more, since the blow was paid for when she was cut off.
  EXPECT_EQ(contribution(), paid);
}

TEST_F(GuildMembers, AGuildOfBotsFightsItsBossesOnceADayNotOncePerMember) {
  auto& guilds = world.topic<sandbox::Guilds>();
  auto* guild = guilds.ranked().front();
  ASSERT_GE(guild->leader(), sandbox::FIRST_BOT);
  for (auto* one : {&anna, &bo}) guilds.join(*guild, one->id);
  // Reads the mission that the guild faces next; the forget makes sure it is the answer to this
  // request.
  auto nextBoss = [&] {
    anna.forget();
    anna.send(MessageType::CLUBCOPY_BOSS_HP);
    return anna.expect<ClubcopyBossHp>(MessageType::CLUBCOPY_BOSS_HP).copies.at(0).missionId;
  };
  auto sleep = [&] {
    clock.ms = (int64_t{world.midnight()} + sandbox::World::DAY) * 1000;
    clock.pass(2000);
  };
  int first = nextBoss();
  // bo misses the night and the fight, so his own change of day happens later than that of the
  // others, after the bosses are beaten.
  world.leave(*world.player(bo.id));
  sleep();
  faceGuildBosses(anna);
  while (runOf(anna)->state == sandbox::Run::running) strikeBoss(anna, 0);
  int cleared = nextBoss();
  EXPECT_GT(cleared, first);
  Visitor again{clock, SERVER};
  again.login("bo", bo.id);
  clock.pass(2000);
  // Makes sure that bo's new day has really begun; otherwise the next line would prove nothing.
  EXPECT_EQ(world.hero(bo.id)->day, world.today());
  EXPECT_EQ(nextBoss(), cleared);
  sleep();
  EXPECT_EQ(nextBoss(), first);
}

TEST_F(GuildMembers, EachGuildOfHumansHasOneOfItsBotsInTheGuildWar) {
  auto& guilds = world.topic<sandbox::Guilds>();
  for (auto* one : {&anna, &bo}) {
    // edit gives a guild that can be changed, and both guilds are raised to level 2 before the
    // war.
    auto& guild = guilds.edit(guilds.found(one == &anna ? "甲帮" : "乙帮", *world.hero(one->id)));
    guild.level = 2;
    // The bot found for the first guild has joined it when the second looks, so the second gets
    // another one. The result is used unchecked, so the roster must hold two such bots.
    auto free = std::ranges::find_if(world.bots.roster(), [&](auto& each) { return each.level < 60 && !guilds.of(each.id); });
    guilds.join(guild, free->id);
  }
  for (auto* one : {&anna, &bo}) {
    one->send(MessageType::ENTER_COPY, EnterCopyRequest{CopyId::BANGZHAN});
    one->look();
    clock.pass(100);
  }
  auto bots = world.topic<sandbox::Fighters>().standingOn(runOf(anna)->field);
  for (auto* one : {&anna, &bo}) EXPECT_EQ(std::ranges::count(bots, world.player(one->id)->side, &sandbox::Player::side), 1);
}

}  // namespace
