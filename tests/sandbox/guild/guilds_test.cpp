/*
 * Lets heroes and bots found, join, lead and leave guilds, and checks who may decide, who succeeds
 * whom and what members who are offline learn later. Requests go through messages where the
 * server's rules matter, and directly through Guilds where a test only needs the membership.
 * Handling a message takes time on the test's clock, so each test advances it before it looks at
 * the result. Succession and upkeep depend on days, which skipDays() lets pass.
 */
#include "sandbox/guild/guilds.h"

#include <ranges>

#include "data/static/people/league_template.h"
#include "data/static/table/table_loader.h"
#include "engine/base/find.h"
#include "protocol/guild.h"
#include "protocol/hero.h"
#include "protocol/mail.h"
#include "sandbox/guild/warehouses.h"
#include "tests/sandbox/fake_player.h"
#include "tests/support/folder.h"
#include "tests/support/items.h"

TEST(Guilds, OnlyOfficersDecideAndTheGuildOutlastsARestart) {
  ASSERT_TRUE(loadTables());
  // The folder and the ids below are declared outside the inner block, because they have to
  // outlive the first sandbox. The second one reads the same database and has to find the guild
  // there.
  TestFolder folder;
  int64_t guildId = 0, heir = 0, bot = 0;
  size_t guildCount = 0;
  {
    sandbox::Sandbox game(folder / "sandbox.db");
    Clock clock{game};
    auto& guilds = game.world.feature<sandbox::Guilds>();
    FakePlayer anna(clock, "anna", "安娜", 1, sandbox::TRIAL_SERVER), bo(clock, "bo", "阿波", 1, sandbox::TRIAL_SERVER);
    // Chosen while the bot is in no guild, so that it can join this one as vice leader.
    bot = std::ranges::find_if(game.world.bots.roster(), [&](auto& one) { return !guilds.findByMember(one.id); })->id;
    anna.send(MessageType::LEAGUE_CREATE, {GuildPay::gold, "快意堂"});
    guildId = anna.expect(MessageType::LEAGUE_INFO).id;
    anna.send(MessageType::LEAGUE_REQUEST_DEAL, {true, bo.id});  // bo has not applied
    clock.advance(100);
    EXPECT_FALSE(guilds.findByMember(bo.id));

    heir = bo.id;
    guilds.join(*guilds.find(guildId), heir);
    guilds.join(*guilds.find(guildId), bot, GuildJob::viceLeader);
    // Bo, a plain member, tries to remove the leader, to promote himself, to take over the guild
    // and to upgrade it. Leader, job and level must all stay as they were.
    bo.send(MessageType::LEAGUE_KICK, {anna.id});
    bo.send(MessageType::LEAGUE_JOB_UPDATE, {bo.id, GuildJob::viceLeader});
    bo.send(MessageType::LEAGUE_MATER_UPDATE, {bo.id});
    bo.send(MessageType::LEAGUE_UPGRADE);
    clock.advance(100);
    EXPECT_EQ(guilds.find(guildId)->leaderId(), anna.id);
    EXPECT_EQ(guilds.jobOf(bo.id), GuildJob::member);
    EXPECT_EQ(guilds.find(guildId)->level, 1);

    // The leader's place goes to bo, a human member, although the bot ranks higher as vice leader.
    // This is checked after the restart, to show that the change was saved.
    anna.send(MessageType::LEAGUE_QUIT);
    clock.advance(100);
    guildCount = guilds.byStrength().size();
  }
  sandbox::Sandbox game(folder / "sandbox.db");
  Clock clock{game};
  FakePlayer newcomer(clock, "cai", "小蔡");
  auto& guilds = game.world.feature<sandbox::Guilds>();
  ASSERT_EQ(guilds.byStrength().size(), guildCount);
  EXPECT_EQ(guilds.find(guildId)->leaderId(), heir);
  // The guild exists as long as it has a member; when the last one leaves, it is gone.
  for (int64_t last : {heir, bot}) guilds.leave(last);
  EXPECT_FALSE(guilds.find(guildId));
}

TEST(Guilds, TellOfflineApplicantsTheDecisionByLetter) {
  ASSERT_TRUE(loadTables());
  sandbox::Sandbox game;
  Clock clock{game};
  FakePlayer anna(clock, "anna", "安娜", 1, sandbox::TRIAL_SERVER);
  anna.send(MessageType::LEAGUE_CREATE, {GuildPay::gold, "快意堂"});
  int64_t guildId = anna.expect(MessageType::LEAGUE_INFO).id;
  // Cai is refused first, then bo is accepted. Each has an account of his own, so neither can find
  // the other's letter.
  for (auto [isAccepted, words] : {std::pair{false, "快意堂婉拒了你的加入申请"}, {true, "欢迎加入快意堂"}}) {
    std::string account = isAccepted ? "bo" : "cai";
    int64_t id = 0;
    {
      // The block logs the applicant out at its end, so the decision falls while he is offline and
      // can reach him only by letter.
      FakePlayer applicant(clock, account, isAccepted ? "阿波" : "小蔡", 1, sandbox::TRIAL_SERVER);
      applicant.send(MessageType::LEAGUE_REQUEST, {guildId});
      clock.advance(100);
      id = applicant.id;
    }
    clock.advance(100);
    anna.send(MessageType::LEAGUE_REQUEST_DEAL, {isAccepted, id});
    clock.advance(100);
    FakeClient back(clock, sandbox::TRIAL_SERVER);
    back.login(account);
    back.send(MessageType::ACCOUNT_SELECT, {id});
    auto letters = back.expect(MessageType::LETTER_UPDATE).letters;
    EXPECT_TRUE(contains(letters, words, &LetterRecord::content)) << words;
    // Only a member can ask for goods from the warehouse, so the second half is for bo alone: his
    // request is refused while he is offline, too.
    if (!isAccepted) continue;

    back.send(MessageType::LEAGUE_ITEM_REQUEST, {WING_FEATHER});
    clock.advance(100);
    game.world.removePlayer(*game.world.player(id));
    anna.send(MessageType::LEAGUE_ITEM_REQUEST_DEAL, {GuildItemRequestDeal::refuse, id, WING_FEATHER});
    clock.advance(100);
    FakeClient again(clock, sandbox::TRIAL_SERVER);
    again.login(account);
    again.send(MessageType::ACCOUNT_SELECT, {id});
    letters = again.expect(MessageType::LETTER_UPDATE).letters;
    EXPECT_TRUE(contains(letters, "你申请的仓库物品未获批准", &LetterRecord::content));
  }
}

// New stock goes to the member who has waited longest, and an open page shows the new list.
TEST(Guilds, HandOutNewStockInTheOrderOfTheRequests) {
  ASSERT_TRUE(loadTables());
  sandbox::Sandbox game;
  Clock clock{game};
  auto& guilds = game.world.feature<sandbox::Guilds>();
  FakePlayer anna(clock, "anna", "安娜", 1, sandbox::TRIAL_SERVER), bo(clock, "bo", "阿波", 1, sandbox::TRIAL_SERVER);
  auto& guild = guilds.create("快意堂", *game.world.hero(anna.id));
  guilds.join(guild, bo.id);
  anna.send(MessageType::LEAGUE_ITEM_REQUEST_SET, {{{WING_FEATHER, 1, 0}}});
  auto ask = [&](FakePlayer& member) {
    member.send(MessageType::LEAGUE_ITEM_REQUEST, {WING_FEATHER});
    clock.advance(4000);  // until the leader or a bot has approved the request
  };
  // Anna asks twice first, so that no feather is left and the requests below have to wait.
  for (int stock = 2; stock > 0; --stock) ask(anna);
  // In the first round bo asks before anna, gets the new feather, and anna stays on the list. In
  // the second she asks again, which must not add a second row or cost her the place ahead of bo,
  // so she is served and bo remains. The third round is the first one again.
  for (auto* next : {&bo, &anna, &bo}) {
    ask(*next);
    ask(next == &bo ? anna : bo);
    anna.dropMessages();
    game.world.feature<sandbox::Warehouses>().store(guild, {{WING_FEATHER, 1}});
    clock.advance(100);
    auto waiting = anna.expect(MessageType::LEAGUE_ITEM_REQUEST_LIST).users;
    ASSERT_EQ(waiting.size(), 1u);
    EXPECT_NE(waiting[0].userId, next->id);
  }
}

TEST(Guilds, ShowTheNewNameOfAMember) {
  ASSERT_TRUE(loadTables());
  sandbox::Sandbox game;
  Clock clock{game};
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波");
  auto& guilds = game.world.feature<sandbox::Guilds>();
  guilds.join(guilds.create("快意堂", *game.world.hero(anna.id)), bo.id);
  game.world.hero(anna.id)->name = "安妮";
  // The name is changed on the hero directly, so the guild learns of it only through this report.
  // Bo must get the new list without asking for it.
  game.world.reportDeed(*game.world.player(anna.id), {MessageType::CHANGE_NAME});
  EXPECT_EQ(bo.expect(MessageType::LEAGUE_MEMBER_LIST).members.at(0).name, "安妮");
}

// The bots donate daily. After a week without the leader, the only active player becomes vice leader in place of a bot.
TEST(Guilds, OfHumanPlayersGoOnWithoutTheirLeader) {
  ASSERT_TRUE(loadTables());
  sandbox::Sandbox game;
  Clock clock{game};
  auto& guilds = game.world.feature<sandbox::Guilds>();
  FakePlayer bo(clock, "bo", "阿波", 1, sandbox::TRIAL_SERVER);
  // Held by a pointer, so that anna can log out in the middle of the test while bo stays
  // connected.
  auto anna = std::make_unique<FakePlayer>(clock, "anna", "安娜", 1, sandbox::TRIAL_SERVER);
  auto& guild = guilds.create("快意堂", *game.world.hero(anna->id));
  guilds.join(guild, bo.id);
  // Ten bots join the two players, up to 12 members. The first of them finds two members and
  // becomes vice leader, the others are plain members.
  for (auto& one : game.world.bots.roster())
    if (guild.members.size() < 12 && !guilds.findByMember(one.id))
      guilds.join(guild, one.id, guild.members.size() == 2 ? GuildJob::viceLeader : GuildJob::member);
  anna.reset();
  clock.advance(100);
  for (int day = 1; day <= 9; ++day) {
    clock.skipDays(1);
    clock.advance(2000);
    EXPECT_EQ(guilds.jobOf(bo.id), day < 8 ? GuildJob::member : GuildJob::viceLeader) << day;
    // The count stays at one through all nine days, so on day 8 bo replaces the bot instead of
    // becoming a second vice leader.
    EXPECT_EQ(std::ranges::count(guild.members | std::views::values, GuildJob::viceLeader), 1);
  }
  // Nine days, each with the donations of ten bots less the upkeep for one level. Neither player
  // has donated.
  EXPECT_EQ(guild.wealth, 9 * (10 * GuildDonation::CONTRIBUTION_PER_COPPER_DONATION - LeagueTemplateInfo::DAILY_UPKEEP_PER_LEVEL));
  EXPECT_FALSE(guild.applicants.empty()) << "bots apply again, because there is an officer to decide";
}

TEST(Guilds, KeepTheirOfficersWhenNobodyHasPlayedForAMonth) {
  ASSERT_TRUE(loadTables());
  sandbox::Sandbox game;
  Clock clock{game};
  auto& guilds = game.world.feature<sandbox::Guilds>();
  int64_t heroId = 0;
  {
    FakePlayer anna(clock, "anna", "安娜", 1, sandbox::TRIAL_SERVER), bo(clock, "bo", "阿波", 1, sandbox::TRIAL_SERVER);
    heroId = bo.id;
    guilds.join(guilds.create("快意堂", *game.world.hero(anna.id)), heroId);
  }
  clock.advance(100);
  // After 30 days without anybody, bo logs in. If those days counted against the leader, he would
  // be promoted at once; he must still be a plain member then, and a day later as well.
  for (int days : {30, 1}) {  // days on which no member plays are not counted as days without the leader
    clock.skipDays(days);
    // The client is a temporary object, so its connection ends with this statement and each round
    // is a short visit.
    FakeClient(clock, sandbox::TRIAL_SERVER).login("bo", heroId);
    EXPECT_EQ(guilds.jobOf(heroId), GuildJob::member) << days;
    clock.advance(100);
  }
}

TEST(Guilds, WithoutActivePlayersAcceptEveryApplicant) {
  ASSERT_TRUE(loadTables());
  sandbox::Sandbox game;
  Clock clock{game};
  auto& guilds = game.world.feature<sandbox::Guilds>();
  FakePlayer anna(clock, "anna", "安娜", 1, sandbox::TRIAL_SERVER), bo(clock, "bo", "阿波", 1, sandbox::TRIAL_SERVER);
  int64_t guildId = guilds.create("快意堂", *game.world.hero(anna.id)).id;
  game.world.removePlayer(*game.world.player(anna.id));
  // The skips add up: one day after anna has left, the application stays open, and after eight
  // days the guild lets bo in without an officer's decision.
  for (int days : {1, 7}) {
    clock.skipDays(days);
    clock.advance(1000);
    bo.send(MessageType::LEAGUE_REQUEST, {guildId});
    clock.advance(5000);  // until the application is approved, if it is
    EXPECT_EQ(guilds.findByMember(bo.id) != nullptr, days == 7);
  }
}
