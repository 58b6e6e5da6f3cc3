// How people come together, and part.
#include "data/static/copies/copy_id.h"
#include "data/static/copies/copy_template.h"
#include "data/static/goods/category_type.h"
#include "data/static/hero/skill_template.h"
#include "data/static/people/bond_templates.h"
#include "data/static/table/table_loader.h"
#include "data/static/tasks/task_ring_template.h"
#include "data/static/tasks/task_template.h"
#include "protocol/bonds.h"
#include "protocol/chaos.h"
#include "protocol/contest.h"
#include "protocol/copies.h"
#include "protocol/copy_vote.h"
#include "protocol/daily.h"
#include "protocol/duel.h"
#include "protocol/event_copies.h"
#include "protocol/friends.h"
#include "protocol/guard_team.h"
#include "protocol/hero.h"
#include "protocol/items.h"
#include "protocol/letters.h"
#include "protocol/posts.h"
#include "protocol/system.h"
#include "protocol/team.h"
#include "sandbox/arena/match.h"
#include "sandbox/bag/bag.h"
#include "sandbox/bonds/marriages.h"
#include "sandbox/bonds/oaths.h"
#include "sandbox/chat/talk.h"
#include "sandbox/child/children.h"
#include "sandbox/companions/companions.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/fighters.h"
#include "sandbox/folk/folk.h"
#include "sandbox/friends/friends.h"
#include "sandbox/guild/guilds.h"
#include "sandbox/map/travel.h"
#include "sandbox/tasks/quests.h"
#include "sandbox/team/teams.h"
#include "tests/sandbox/walker.h"

namespace {

// The order of the members counts: tables before the game, the clock before the players. The
// constructor makes all three pairs friends, so a test about strangers has to undo that or bring
// in somebody else.
struct Company : testing::Test {
  static constexpr int MAN = 1, WOMAN = 3, SERVER = sandbox::TRIAL_SERVER;
  bool loaded = loadTables();
  sandbox::Sandbox game;
  Clock clock{game};
  sandbox::World& world = game.world;
  Walker anna{clock, "anna", "安娜", WOMAN, SERVER}, bo{clock, "bo", "阿波", MAN, SERVER}, cai{clock, "cai", "小蔡", MAN, SERVER};

  Company() {
    for (auto [one, other] : {std::pair{anna.id, bo.id}, {anna.id, cai.id}, {bo.id, cai.id}})
      world.topic<sandbox::Friends>().befriend(one, other);
  }
  // The answers carry anna's id, because a reply names the proposer and not the one who replies.
  // Whether an oath came about is left to the caller to check.
  void swear() {
    anna.send(MessageType::OATH_REQUEST, OathRequest{bo.id, cai.id, 1, "三友"});
    clock.pass(100);
    for (auto* friendOfHers : {&bo, &cai}) friendOfHers->send(MessageType::OATH_REPLAY, OathAnswer{anna.id, true});
    clock.pass(100);
  }
  void ask(Walker& captain, Walker& mate, int seat) {  // for the battle of three
    captain.send(MessageType::INVITE_FRIEND_3V3, InviteFriend3V3Request{mate.id, seat});
    clock.pass(100);
  }
  // The one who answers stands first here, while ask has the captain first. The seat must be the
  // one that was offered.
  void sayYes(Walker& mate, Walker& captain, int seat) {
    mate.send(MessageType::INVITE_REQUEST_3V3, InviteAnswer3V3{captain.id, InviteAnswer3V3::accept, seat});
    clock.pass(100);
  }
  // The pause and the forget let late answers come in and be dropped, so the SelfInfo3V3 returned
  // is the one asked for here. Messages a test still wants to check must be read before this call.
  SelfInfo3V3 openLobbyOfThree(Walker& one) {
    one.send(MessageType::TAOYUAN_INFO);
    clock.pass(100);
    one.forget();
    one.send(MessageType::SELF_INFO_3V3);
    return one.expect<SelfInfo3V3>(MessageType::SELF_INFO_3V3);
  }
  // Nobody is back before all are gone, and the order of the list is the order of return. The
  // account is found by comparing pointers, so it works for these three players and no others.
  void breakLines(std::vector<Walker*> all) {
    for (auto* one : all) world.leave(*world.player(one->id));
    for (auto* one : all) {
      one->login(one == &anna ? "anna" : one == &bo ? "bo" : "cai", one->id);
      one->arrive(-1);
    }
  }

  // Reads one update after another until the title turns up or no more come. What it has read is
  // gone, so look for two titles in the order in which they arrive.
  static std::string awardOf(Visitor& one, const std::string& title) {
    while (auto letters = one.hear<LetterUpdate>(MessageType::LETTER_UPDATE))
      for (auto& letter : letters->letters)
        if (letter.title == title) return letter.content;
    return {};
  }

  // Sets a time of the current day. An hour that is already past would turn the clock back, so go
  // forward within a day.
  void sleepUntil(int secondOfDay) {
    clock.ms = (int64_t{world.midnight()} + secondOfDay) * 1000;
    clock.pass(100);
  }
  void faceGuildBosses(Walker& one) {
    one.forget();
    one.send(MessageType::ENTER_COPY, EnterCopyRequest{CopyId::LEAGUEBOSS1});
    one.look();
  }
  sandbox::Run* runOf(const Walker& one) { return world.topic<sandbox::Copies>().runOf(*world.player(one.id)); }
  sandbox::Monster& bossOf(const Walker& one) { return runOf(one)->field.monsters.at(static_cast<int>(*runOf(one)->foes.begin())); }
  // Returns as soon as the side is given, without reading the map. Tests rely on that to look at
  // players who are still loading.
  int sideInTheWar(Walker& one) {
    one.send(MessageType::ENTER_COPY, EnterCopyRequest{CopyId::YUANGU});
    clock.pass(100);
    return world.player(one.id)->side;
  }
  // Kills up to the given number of living butterflies. The health is set to 0 before the event,
  // so listeners see a dead one and a second call passes over it; when fewer are alive, fewer are
  // counted.
  void hunt(int butterflies) {
    auto& player = *world.player(anna.id);
    for (auto& [id, each] : runOf(anna)->field.monsters)
      if (butterflies > 0 && each.alive()) --butterflies, each.hp = 0, world.raise(&sandbox::Topic::killed, each, player);
  }
  // The health is written directly, so struck and killed have to be raised by hand for the run to
  // notice. A percentage of 0 raises both, in that order.
  void strikeBoss(const Walker& one, int percentLeft) {
    auto& boss = bossOf(one);
    boss.hp = boss.powers.maxHP * percentLeft / 100;
    world.raise(&sandbox::Topic::struck, boss, *world.player(one.id), 1);
    if (!boss.alive()) world.raise(&sandbox::Topic::killed, boss, *world.player(one.id));
  }
};

// bo asks twice, for grade 2 and then 1, and cai once for 3. The yes goes to the proposal that
// anna has seen, and neither bo's later one nor cai's may change the grade.
TEST_F(Company, OfTwoSuitorsBothAreAnsweredAndTheRingIsTheOneThatWasShown) {
  auto& child = world.topic<sandbox::Children>().of(*world.player(anna.id)).child;
  child.level = 1;
  bo.send(MessageType::MARRY_REQUEST, MarryRequest{anna.id, 2});
  bo.send(MessageType::MARRY_REQUEST, MarryRequest{anna.id, 1});
  cai.send(MessageType::MARRY_REQUEST, MarryRequest{anna.id, 3});
  EXPECT_EQ(cai.expect<MarryResult>(MessageType::MARRY_REQUEST).code, MarryResult::sent);
  EXPECT_EQ(anna.expect<MarryProposalRecord>(MessageType::MARRY_REPLEY).type, 2);
  EXPECT_FALSE(anna.hear<MarryProposalRecord>(MessageType::MARRY_REPLEY)) << "one after the other";
  anna.send(MessageType::MARRY_REPLEY, MarryAnswer{true, 2, bo.id});
  // A wedding closes the proposals of the others with an answer, so that cai is not left waiting.
  EXPECT_EQ(cai.expect<MarryResult>(MessageType::MARRY_REQUEST).code, MarryResult::taken);
  auto& marriages = world.topic<sandbox::Marriages>();
  EXPECT_EQ(std::pair(marriages.partnerOf(anna.id), marriages.gradeOf(anna.id)), std::pair(bo.id, 2));
  // The child was looked up before the wedding. Its stage is one above the grade, 3 for grade 2.
  EXPECT_EQ(child.stage, 3) << "it grows with the ring";
}

TEST_F(Company, TwoWhoProposeToEachOtherMarryOnceAndHearNoRefusal) {
  bo.send(MessageType::MARRY_REQUEST, MarryRequest{anna.id, 1});
  anna.send(MessageType::MARRY_REQUEST, MarryRequest{bo.id, 1});
  cai.send(MessageType::MARRY_REQUEST, MarryRequest{anna.id, 1});
  clock.pass(100);
  // Clears the results of the three requests, because the checks below must hear nothing but the
  // effect of the answers.
  for (auto* one : {&anna, &bo, &cai}) one->forget();
  // It does not matter who of the two pays: together they must lose one price, not two.
  int gold = world.hero(anna.id)->gold + world.hero(bo.id)->gold;
  anna.send(MessageType::MARRY_REPLEY, MarryAnswer{true, 1, bo.id});
  bo.send(MessageType::MARRY_REPLEY, MarryAnswer{true, 1, anna.id});
  EXPECT_EQ(cai.expect<MarryResult>(MessageType::MARRY_REQUEST).code, MarryResult::taken);
  EXPECT_EQ(gold - world.hero(anna.id)->gold - world.hero(bo.id)->gold, allTemplates::marryTemplateList->getTemplate(1)->cost(true));
  for (auto* one : {&anna, &bo}) {
    // A second yes to a finished marriage could show up as a notice or as a result, so both are
    // listened for.
    EXPECT_FALSE(one->hear<SysMess>(MessageType::SYS_MESS, 100));
    EXPECT_FALSE(one->hear<MarryResult>(MessageType::MARRY_REQUEST, 100));
  }
}

TEST_F(Company, AProposalWaitsAsLongAsSheIsThere) {
  bo.send(MessageType::MARRY_REQUEST, MarryRequest{anna.id, 1});
  EXPECT_EQ(bo.expect<MarryResult>(MessageType::MARRY_REQUEST).code, MarryResult::sent);
  // Nothing may come in 100 seconds of waiting, so the proposal has no short time limit. What ends
  // it is that anna leaves.
  EXPECT_FALSE(bo.hear<MarryResult>(MessageType::MARRY_REQUEST, 100'000));
  world.leave(*world.player(anna.id));
  EXPECT_EQ(bo.expect<MarryResult>(MessageType::MARRY_REQUEST).code, MarryResult::offline);
}

TEST_F(Company, AProposalOfSundayKeepsItsPriceOnMonday) {
  constexpr int GRADE = 3;
  // Both are moved together, since a couple on two different servers is a case of its own, tested
  // further below.
  for (auto* one : {&anna, &bo}) world.hero(one->id)->server = sandbox::FIRST_SERVER;
  // Aims at Sunday, 23:59. On a Friday, weekday 5, three days are added, which gives Monday 0:00,
  // less 60 seconds.
  clock.ms = (int64_t{world.midnight()} + (8 - world.weekday()) * sandbox::World::DAY - 60) * 1000;
  clock.pass(100);
  // His purse holds the price of Sunday and not a coin more, so any dearer charge on Monday would
  // leave him unmarried.
  world.hero(bo.id)->gold = allTemplates::marryTemplateList->getTemplate(GRADE)->cost(true);
  bo.send(MessageType::MARRY_REQUEST, MarryRequest{anna.id, GRADE});
  clock.pass(100);
  // Carries the open proposal over midnight, from 23:59 to 0:01.
  clock.ms += 120'000;
  clock.pass(100);
  anna.send(MessageType::MARRY_REPLEY, MarryAnswer{true, GRADE, bo.id});
  clock.pass(100);
  EXPECT_EQ(world.topic<sandbox::Marriages>().partnerOf(anna.id), bo.id);
  EXPECT_EQ(world.hero(bo.id)->gold, 0);
}

TEST_F(Company, OneOfTheFolkTakesAllWhoAsk) {
  auto& her = *std::ranges::find_if(world.folk.roster(), [](auto& one) { return !one.sex() && one.level >= 70; });
  // Neither suitor is a friend of hers yet; the constructor joins just the three players.
  for (auto* suitor : {&bo, &cai}) {
    world.topic<sandbox::Friends>().befriend(suitor->id, her.id);
    suitor->send(MessageType::MARRY_REQUEST, MarryRequest{her.id, 1});
  }
  // She has no client that could answer for her, so the game itself needs this time to say yes to
  // both.
  clock.pass(3000);
  for (auto* suitor : {&bo, &cai}) EXPECT_EQ(world.topic<sandbox::Marriages>().partnerOf(suitor->id), her.id);
}

TEST_F(Company, WhatIsFreeOnTheTrialServerHelpsNobodyOfAnotherOne) {
  world.hero(bo.id)->server = sandbox::FIRST_SERVER;
  int gold = world.hero(anna.id)->gold;
  anna.send(MessageType::MARRY_REQUEST, MarryRequest{bo.id, 1});
  // The flowers count as much as the proposal: neither may cross from the trial server to bo's,
  // and the gold is compared after all three attempts.
  anna.send(MessageType::SEND_FLOWER, PresentRequest{bo.id, PresentGoods::FLOWERS[0]});
  EXPECT_FALSE(bo.hear<MarryProposalRecord>(MessageType::MARRY_REPLEY));
  swear();
  EXPECT_TRUE(world.topic<sandbox::Oaths>().membersWith(bo.id).empty());
  EXPECT_EQ(world.hero(anna.id)->gold, gold);

  bo.send(MessageType::OATH_REQUEST, OathRequest{anna.id, cai.id, 1, "三友"});  // he pays himself
  clock.pass(100);
  for (auto* friendOfHis : {&anna, &cai}) friendOfHis->send(MessageType::OATH_REPLAY, OathAnswer{bo.id, true});
  clock.pass(100);
  // The same three people succeed once bo is the one who proposes, so it is the payer's server
  // that decides.
  EXPECT_EQ(world.topic<sandbox::Oaths>().membersWith(bo.id).size(), 3u);
  int64_t dew = world.owns(*world.hero(anna.id), CategoryType::TAOYUAN_GANLU);
  anna.send(MessageType::TAOYUAN_UPDATE);
  clock.pass(100);
  EXPECT_EQ(world.owns(*world.hero(anna.id), CategoryType::TAOYUAN_GANLU), dew);
}

TEST_F(Company, AllHearWhatOthersAchieveAndOfSeveralInARowTheLast) {
  using namespace NoticeCode;
  constexpr int MAP = 2101, HOUR = sandbox::World::HOUR;
  auto heard = [this] { return anna.expect<PlayerNotice>(MessageType::PLAYER_NOTICE, 40'000); };
  // bo is reported twice under the same code. His stage 7 replaces his stage 4 and takes its place
  // at the end, so cai's news is heard first and bo's second, and stage 4 is not heard at all.
  for (auto [hero, stage] : {std::pair{&bo, 4}, {&cai, 4}, {&bo, 7}})
    world.talk.report(*world.hero(hero->id), {.code = riderStage, .templateId = stage});
  for (auto [hero, stage] : {std::pair{&cai, 4}, {&bo, 7}}) {
    auto news = heard();
    EXPECT_EQ(std::pair(news.player.userId, news.templateId), std::pair(hero->id, stage));
  }
  sleepUntil(11 * HOUR);
  // No player did anything for this one, so it is enough that there is a notice with some code.
  EXPECT_TRUE(heard().code) << "one of the folk";

  for (auto& [id, boss] : world.openField(MAP)->monsters) world.raise(&sandbox::Topic::killed, boss, *world.player(bo.id));
  EXPECT_EQ(heard().code, worldBossBeKill);
  for (auto [minutes, code] : {std::pair{10, worldBossInTen}, {5, worldBossInFive}, {0, worldBossFlesh}}) {
    // Stops one second short of each announcement. For 10 minutes that is 13:49:59, for 0 it is
    // 13:59:59, and the wait in heard then crosses the moment itself.
    sleepUntil(14 * HOUR - minutes * 60 - 1);
    // Throws away what was announced on the way, so that the code checked is the one of this
    // moment.
    anna.forget();
    EXPECT_EQ(heard().code, code);
  }
}

TEST_F(Company, WhoIsAskedForTwoOathsDecidesAboutOneAfterTheOther) {
  bo.send(MessageType::OATH_REQUEST, OathRequest{anna.id, cai.id, 1, "三友"});
  cai.send(MessageType::OATH_REQUEST, OathRequest{anna.id, bo.id, 1, "桃园"});
  EXPECT_EQ(anna.expect<OathProposalRecord>(MessageType::OATH_REPLAY).userId1, bo.id);
  EXPECT_FALSE(anna.hear<OathProposalRecord>(MessageType::OATH_REPLAY));
  // cai answers for himself, which settles his part but not what anna has on her screen.
  cai.send(MessageType::OATH_REPLAY, OathAnswer{bo.id, false});
  EXPECT_FALSE(anna.hear<OathProposalRecord>(MessageType::OATH_REPLAY, 5000)) << "she still reads the first";
  anna.send(MessageType::OATH_REPLAY, OathAnswer{bo.id, true});
  // Her answer frees the screen, and within two seconds the second proposal has to follow.
  EXPECT_EQ(anna.expect<OathProposalRecord>(MessageType::OATH_REPLAY, 2000).userId1, cai.id);
}

TEST_F(Company, WhoLeavesAnOathTakesNothingFromTheTreeAndTheLastOneIsFree) {
  swear();
  // One watering by anna gives the tree some growth before she leaves, so there is something that
  // could get lost.
  anna.send(MessageType::TAOYUAN_UPDATE);
  anna.send(MessageType::OATH_DEVOICE);
  clock.pass(100);
  cai.forget();
  cai.send(MessageType::TAOYUAN_INFO);
  int growth = 0;
  // Whoever is still listed carries the growth; the check is for the sum and not for one member's
  // share.
  for (auto& member : cai.expect<TaoYuanRecord>(MessageType::TAOYUAN_INFO).members) growth += member.contribution;
  EXPECT_GT(growth, 0);

  int copper = world.hero(cai.id)->copper;
  // bo's leaving would reduce the oath to cai alone, so it ends for him too, and without a fee.
  bo.send(MessageType::OATH_DEVOICE);
  clock.pass(100);
  EXPECT_TRUE(world.topic<sandbox::Oaths>().membersWith(cai.id).empty());
  EXPECT_EQ(world.hero(cai.id)->copper, copper);
}

TEST_F(Company, ThePeachTreeGrowsAnewWhenNobodyHasAFruitLeftOnItAndOverNight) {
  constexpr int WATERINGS = 30;
  size_t fruits = allTemplates::taoYuanTemplateList->getTemplates().size();
  // The record holds the fruits that anna has taken from the present tree, so 0 means that the
  // tree is new.
  auto fruitsTaken = [this] {
    anna.forget();
    anna.send(MessageType::TAOYUAN_INFO);
    return anna.expect<TaoYuanRecord>(MessageType::TAOYUAN_INFO).taken.size();
  };
  // Gives anna exactly the dew she needs, waters, and lets each picker ask for each fruit. The
  // requests go out without pauses and are settled by the pass at the end.
  auto growAndPick = [&](std::vector<Walker*> pickers) {
    world.give(*world.player(anna.id), {{CategoryType::TAOYUAN_GANLU, WATERINGS * TaoYuanTemplateList::DEW_A_WATERING}});
    for (int i = 0; i < WATERINGS; ++i) anna.send(MessageType::TAOYUAN_UPDATE);
    for (auto& fruit : allTemplates::taoYuanTemplateList->getTemplates())
      for (auto* picker : pickers) picker->send(MessageType::TAOYUAN_PICK, TaoYuanPickRequest{fruit.id});
    clock.pass(100);
  };
  swear();
  growAndPick({&anna, &bo});
  // Two of three have picked everything, and the tree must still stand for cai.
  EXPECT_EQ(fruitsTaken(), fruits) << "the third has his still";
  cai.forget();
  clock.ms = (int64_t{world.midnight()} + sandbox::World::DAY) * 1000;
  for (auto* one : {&anna, &bo, &cai}) one->send(MessageType::ACCOUNT_HEARTBEAT);
  clock.pass(100);
  EXPECT_EQ(fruitsTaken(), 0u);
  // What cai did not pick by midnight reaches him as goods in a letter. The forget above makes
  // this the first letter he can hear.
  EXPECT_FALSE(cai.expect<LetterUpdate>(MessageType::LETTER_UPDATE).letters.at(0).goods.empty());

  growAndPick({&anna, &bo});
  EXPECT_EQ(fruitsTaken(), fruits);
  // The second way to an empty tree: not that cai picks, but that he is no longer counted.
  cai.send(MessageType::OATH_DEVOICE);
  clock.pass(100);
  EXPECT_EQ(fruitsTaken(), 0u);
}

TEST_F(Company, FriendsWhoInviteEachOtherBecomeOneTeam) {
  bo.send(MessageType::INVITE_FRIEND_3V3, InviteFriend3V3Request{cai.id, 2});
  cai.send(MessageType::INVITE_FRIEND_3V3, InviteFriend3V3Request{bo.id, 2});
  // bo starts a search of his own between the invitations and his yes. Joining cai must end it, or
  // he would be drawn into a battle without his captain.
  bo.send(MessageType::BEGIN_MATCH_3V3);
  clock.pass(100);
  bo.send(MessageType::INVITE_REQUEST_3V3, InviteAnswer3V3{cai.id, InviteAnswer3V3::accept, 2});
  EXPECT_EQ(cai.expect<InviteRequest3V3>(MessageType::INVITE_REQUEST_3V3).result, InviteRequest3V3::joined);
  clock.pass(5000);
  auto& copies = world.topic<sandbox::Copies>();
  EXPECT_FALSE(copies.runOf(*world.player(cai.id))) << "what he searched alone is over";
  cai.send(MessageType::BEGIN_MATCH_3V3);
  // bo falls while the team is searching. He has to be taken into the battle with cai all the
  // same.
  world.player(bo.id)->hp = 0;
  clock.pass(5000);
  EXPECT_TRUE(copies.runOf(*world.player(bo.id))) << "who falls during the search fights too";
}

TEST_F(Company, WhoSearchesAtTheSameTimeMeetsAndTheFolkFightInOnePlaceOnly) {
  // The number is how many of the three must share bo's run. A duel has room for two, so there the
  // third meets somebody else.
  for (auto [search, together] : {std::pair{MessageType::STARCRAFT_MATCHING, 3},
                                  {MessageType::ZX_MATCH_BEGIN, 2},
                                  {MessageType::BEGIN_MATCH_3V3, 3},
                                  {MessageType::COPY_TEAM_MATCH, 3}}) {
    SCOPED_TRACE(messageName(search));
    std::vector<Walker*> all{&bo, &anna, &cai};
    for (auto* one : all) {
      one->forget();
      if (search == MessageType::COPY_TEAM_MATCH) one->send(search, CopyRequest{CopyId::DEFENED});
      else one->send(search);
      // They begin one second apart: a search has to wait for others a while and may not fill up
      // with the folk at once.
      clock.pass(1000);
    }
    clock.pass(5000);
    for (auto* one : all) one->look();
    clock.pass(11'000);
    // All three must be in a fight, including the one who finds no room beside the other two.
    for (auto* one : all) EXPECT_TRUE(runOf(*one));
    EXPECT_EQ(std::ranges::count(all, runOf(bo), [&](auto* one) { return runOf(*one); }), together);
    // An id from DOUBLE on would be a second figure of somebody, which would show that one of the
    // folk had been put into two fights.
    for (auto& [id, player] : world.players) EXPECT_LT(id, sandbox::DOUBLE) << player->hero.name;
    for (auto* one : all) {
      one->send(MessageType::QUIT_COPY);
      one->look();
    }
    // Lets the runs close before the next kind of search, since the same players are used for all
    // four.
    clock.pass(2000);
  }
}

TEST_F(Company, NobodyOnTheTrialServerMeetsTheOthers) {
  // She is built without a server and so gets the default of Walker, while the others are on the
  // trial server.
  Walker dora{clock, "dora", "朵拉", WOMAN};
  world.player(dora.id)->level = 70;
  sleepUntil(12 * sandbox::World::HOUR);
  for (auto* one : {&dora, &bo}) one->send(MessageType::ZX_MATCH_BEGIN);
  clock.pass(5000);
  // Both must have found a fight; otherwise two null runs or one missing run would say nothing
  // about who met whom.
  ASSERT_TRUE(runOf(dora) && runOf(bo));
  EXPECT_NE(runOf(dora), runOf(bo));
}

// One opponent dies, one quits, and one has not even loaded the map. In all three cases anna must
// be told that she has won and bo that he has lost.
TEST_F(Company, OfTwoWhoDuelOneWinsAlsoWhenTheOtherLeavesOrNeverCame) {
  enum { falls, leaves, neverComes };
  for (int end : {falls, leaves, neverComes}) {
    SCOPED_TRACE(end);
    for (auto* one : {&anna, &bo}) {
      one->forget();
      one->send(MessageType::ZX_MATCH_BEGIN);
    }
    clock.pass(5000);
    anna.look();
    if (end != neverComes) bo.look();
    // The health alone is changed and no event is raised, so the duel has to notice the fall by
    // itself.
    if (end == falls) world.player(bo.id)->hp = 0;
    if (end == leaves) bo.send(MessageType::QUIT_COPY);
    // An opponent who has not arrived is waited for, so this case needs 22 seconds instead of 2.
    clock.pass(end == neverComes ? 22'000 : 2000);
    EXPECT_TRUE(anna.expect<ZxQuitInfo>(MessageType::ZX_QUIT_INFO).result);
    EXPECT_FALSE(bo.expect<ZxQuitInfo>(MessageType::ZX_QUIT_INFO).result);
    // Lets both be led back to their map before the next duel is searched.
    clock.pass(7000);
    for (auto* one : {&anna, &bo}) one->look();
  }
}

TEST_F(Company, WhoIsOutOfTheContestHasHisAwardWhileTheOthersFightOn) {
  for (auto* one : {&anna, &bo}) one->send(MessageType::STARCRAFT_MATCHING);
  clock.pass(5000);
  for (auto* one : {&anna, &bo}) one->look();
  clock.pass(11'000);
  // Uses hear and not expect, because a missing award is a valid answer here.
  auto award = [](Walker& one) { return one.hear<CopyDefencedaward>(MessageType::COPY_DEFENCEDAWARD); };
  auto& fallen = *world.player(bo.id);
  // bo has three lives. Before each death there must be no award yet, and after the third it is
  // there. Raising died with anna as the victor also gives her the victories that her own award is
  // compared by.
  for (int life = 0; life < 3; ++life) {
    EXPECT_FALSE(award(bo)) << life;
    fallen.hp = 0;
    world.raise(&sandbox::Topic::died, fallen, *world.player(anna.id));
  }
  auto his = award(bo);
  EXPECT_TRUE(his && !award(anna));
  clock.pass(7000);
  // bo is out of the field after his award, while anna's run goes on until its time is up.
  EXPECT_FALSE(runOf(bo));
  ASSERT_TRUE(runOf(anna));
  clock.pass(3 * 60'000);
  auto hers = award(anna);
  ASSERT_TRUE(his && hers);
  EXPECT_GT(hers->copper, his->copper) << "for her victories";
}

// She fights again before he is there: his place is still the second.
TEST_F(Company, TheContestIsAwardedByThePlacesAtTheEndOfItsWeek) {
  // Takes everyone named through one contest with the given number of victories, and then out of
  // it again. The pairs are copied in the loop, so counting down leaves the list as it was.
  auto fight = [&](std::vector<std::pair<Walker*, int>> victories) {
    for (auto [one, count] : victories) one->send(MessageType::STARCRAFT_MATCHING);
    clock.pass(5000);
    for (auto [one, count] : victories) one->look();
    clock.pass(11'000);
    auto& field = runOf(anna)->field;
    // One of the folk on anna's field serves as the loser of all victories, so the field must hold
    // at least one.
    auto& rival = *std::ranges::find_if(field.players, [](auto& each) { return each.first >= sandbox::FIRST_OF_THE_FOLK; })->second;
    for (auto [one, count] : victories)
      while (count-- > 0) world.raise(&sandbox::Topic::died, rival, *world.player(one->id));
    // Five minutes let the contest run out, and the heartbeats keep the players connected
    // meanwhile.
    for (int minute = 0; minute < 5; ++minute) {
      for (auto [one, each] : victories) one->send(MessageType::ACCOUNT_HEARTBEAT);
      clock.pass(60'000);
    }
    for (auto [one, count] : victories) one->look();
  };
  // 300 against 200 victories fixes the places: anna first, bo second. bo then leaves and is away
  // when the week ends.
  fight({{&anna, 300}, {&bo, 200}});
  world.leave(*world.player(bo.id));
  anna.forget();
  clock.ms += 7 * sandbox::World::DAY * 1000;
  clock.pass(1000);
  EXPECT_EQ(awardOf(anna, "跨服争霸奖励"), "你参加的跨服争霸已经结束，你名列第1名。");
  // anna scores in the new week before bo's award is written. His letter must still name the
  // second place of the old week, not one from the new list.
  fight({{&anna, 1}});
  Visitor later{clock, SERVER};
  later.login("bo", bo.id);
  EXPECT_EQ(awardOf(later, "跨服争霸奖励"), "你参加的跨服争霸已经结束，你名列第2名。");
}

TEST_F(Company, ASeasonOfThreeIsAwardedByThePlacesAtItsEnd) {
  // Gives one player a sure victory: 200 deaths of a rival are raised in a row, and sign 1
  // confirms the win.
  auto win = [&](Walker& one) {
    one.send(MessageType::BEGIN_MATCH_3V3);
    clock.pass(5000);
    one.look();
    clock.pass(5000);
    auto& hero = *world.player(one.id);
    // Finds somebody whose side differs from the player's own, since a death on the same side
    // would be no victory.
    auto& rival = *std::ranges::find_if(hero.field->players, [&](auto& each) { return each.second->side != hero.side; })->second;
    for (int kill = 0; kill < 200; ++kill) world.raise(&sandbox::Topic::died, rival, hero);
    EXPECT_EQ(one.expect<ResultInfo3V3>(MessageType::RESULT_INFO_3V3, 5000).sign, 1);
    clock.pass(10'000);
    one.look();
  };
  win(anna);
  anna.send(MessageType::RANK_INFO_3V3, RankInfo3V3Request{1, 10});
  // Remembers the place as it stands when the season ends.
  int place = anna.expect<RankInfo3V3>(MessageType::RANK_INFO_3V3).own.rank;
  world.leave(*world.player(anna.id));
  clock.ms += 7 * sandbox::World::DAY * 1000;
  clock.pass(1000);
  // bo wins twice in the new season while anna is away. A letter that took her place from the
  // current list would then be wrong, so it is compared with the place noted before.
  for (int victory = 0; victory < 2; ++victory) win(bo);
  Visitor later{clock, SERVER};
  later.login("anna", anna.id);
  EXPECT_EQ(awardOf(later, "三人争霸赛季奖励"), "你参加的三人争霸赛季已经结束，你名列第" + std::to_string(place) + "名。");
}

TEST_F(Company, ABattleThatNobodyEndsCostsNoTry) {
  int tries = openLobbyOfThree(anna).times;
  anna.send(MessageType::BEGIN_MATCH_3V3);
  clock.pass(5000);
  anna.look();
  // The try is taken when the battle begins, which is why it has to be given back later.
  EXPECT_EQ(openLobbyOfThree(anna).times, tries - 1);
  world.leave(*world.player(anna.id));
  // Eleven minutes go by without her, long enough for the battle to end unfinished.
  for (int minute = 0; minute < 11; ++minute) anna.send(MessageType::ACCOUNT_HEARTBEAT), clock.pass(60'000);
  anna.login("anna", anna.id);
  anna.arrive(-1);
  // The notice ends with the words that this battle does not count, and the lobby must agree with
  // it.
  EXPECT_TRUE(anna.expect<SysMess>(MessageType::SYS_MESS).text.ends_with("本次不计次数"));
  EXPECT_EQ(openLobbyOfThree(anna).times, tries);
}

TEST_F(Company, FriendsOfOneTeamStandOnOneSideOfTheBattle) {
  bo.send(MessageType::INVITE_FRIEND_3V3, InviteFriend3V3Request{cai.id, 2});
  clock.pass(100);
  cai.send(MessageType::INVITE_REQUEST_3V3, InviteAnswer3V3{bo.id, InviteAnswer3V3::accept, 2});
  // anna searches alone and bo for himself and cai; cai sends nothing, as his captain searches for
  // him.
  for (auto* one : {&anna, &bo}) one->send(MessageType::BEGIN_MATCH_3V3);
  clock.pass(5000);
  for (auto* one : {&anna, &bo, &cai}) one->look();
  ASSERT_TRUE(runOf(anna) && runOf(anna) == runOf(bo) && runOf(bo) == runOf(cai));
  // Two sides of three: the three players, and three more to fill the seats.
  EXPECT_EQ(runOf(anna)->field.players.size(), 6u);
  for (int minute = 0; minute < 6; ++minute) {
    for (auto* one : {&anna, &bo, &cai}) one->send(MessageType::ACCOUNT_HEARTBEAT);
    clock.pass(60'000);
  }
  auto result = [](Walker& one) { return one.expect<ResultInfo3V3>(MessageType::RESULT_INFO_3V3).sign; };
  int hers = result(anna), his = result(bo);
  // The team must share one result and anna must have the other, which shows that she fought on
  // the other side.
  EXPECT_NE(hers, his);
  EXPECT_EQ(result(cai), his);

  // The order matters: cai is in the lobby first, and it is the return of his captain that puts
  // him back on seat 2.
  for (auto* one : {&cai, &bo}) {  // they come back to the lobby, and nobody asks anybody
    one->look();
    openLobbyOfThree(*one);
  }
  EXPECT_EQ(cai.expect<InviteRequest3V3>(MessageType::INVITE_REQUEST_3V3).seat, 2);
  EXPECT_EQ(openLobbyOfThree(cai).myPos, 2);
}

TEST_F(Company, ALostLineCostsNobodyHisTeamForTheBattleOfThree) {
  ask(anna, bo, 2), sayYes(bo, anna, 2);
  ask(anna, cai, 3), sayYes(cai, anna, 3);
  for (auto* one : {&anna, &bo, &cai}) openLobbyOfThree(*one);
  // The member alone, the captain alone, and then all three, with cai back before anna. The seats
  // must not depend on who returns first.
  for (const std::vector<Walker*>& cut : {std::vector{&bo}, {&anna}, {&cai, &anna, &bo}}) {
    breakLines(cut);
    for (auto* one : {&bo, &anna, &cai}) openLobbyOfThree(*one);
    // bo has seat 2 and cai seat 3 after each of the cuts, which follow one another on the same
    // team.
    EXPECT_EQ(std::pair(openLobbyOfThree(bo).myPos, openLobbyOfThree(cai).myPos), std::pair(2, 3)) << cut.size();
  }
}

TEST_F(Company, WhoSearchesABattleOfThreeByHimselfIsLeftToIt) {
  ask(bo, cai, 2), sayYes(cai, bo, 2);
  for (auto* one : {&bo, &cai}) openLobbyOfThree(*one);
  // Both lose the connection. cai is back first and begins to search alone before his captain
  // opens the lobby.
  breakLines({&bo, &cai});
  openLobbyOfThree(cai);
  cai.send(MessageType::BEGIN_MATCH_3V3);
  clock.pass(2000);
  // bo comes in two seconds after the search began. Putting cai back on his seat now would end it,
  // so the old team has to give way.
  openLobbyOfThree(bo);
  clock.pass(4000);
  EXPECT_TRUE(runOf(cai));
}

TEST_F(Company, AnInvitationTakesNoSeatFromWhoHasComeBackToIt) {
  ask(bo, cai, 2), sayYes(cai, bo, 2);
  openLobbyOfThree(bo);
  // While cai is cut off, bo offers cai's seat to anna, then the same seat to cai, then another
  // one to cai. In all three cases cai keeps seat 2.
  for (auto [asked, seat] : {std::pair{&anna, 2}, {&cai, 2}, {&cai, 3}}) {
    breakLines({&cai});
    ask(bo, *asked, seat);
    // Opening the lobby brings cai back before the invitation is answered, so the late yes meets a
    // seat that is taken.
    EXPECT_EQ(openLobbyOfThree(cai).myPos, 2);
    // Clears the captain's messages, so that an error heard next can come from nothing but this
    // yes.
    bo.forget();
    sayYes(*asked, bo, seat);
    EXPECT_FALSE(bo.hear<InviteError3V3>(MessageType::INVITE_ERROR_3V3, 100)) << "nobody has declined";
    EXPECT_EQ(openLobbyOfThree(cai).myPos, 2);
  }
}

TEST_F(Company, TwoCaptainsOfEmptyGuardRoomsComeTogether) {
  for (auto* captain : {&anna, &bo}) captain->send(MessageType::SH_CREATE_TEAM);
  anna.send(MessageType::SH_INVITE, ShInviteFriendRequest{bo.id, 2});
  clock.pass(100);
  bo.send(MessageType::SH_INVITE, ShInviteFriendRequest{anna.id, 2});
  clock.pass(100);
  // The first yes unites them, and the second finds that done already. Both must end in one room
  // of two, not swap rooms.
  for (auto [invited, captain] : {std::pair{&bo, &anna}, {&anna, &bo}})
    invited->send(MessageType::SH_INVITE_REPLY, ShInviteReplyRequest{captain->id, ShInviteReplyRequest::accepts, 2});
  for (auto* one : {&anna, &bo}) {
    EXPECT_EQ(one->expect<ShResult>(MessageType::SH_INVITE_REPLY).result, ShResult::done);
    // One result each: the second yes must not be answered again.
    EXPECT_FALSE(one->hear<ShResult>(MessageType::SH_INVITE_REPLY, 100));
    one->send(MessageType::SH_TEAM_INFO);
    EXPECT_EQ(one->expect<ShTeamInfo>(MessageType::SH_TEAM_INFO).members.size(), 2u);
  }
}

TEST_F(Company, WhoHasEnteredAnotherCopyMeanwhileStaysThere) {
  anna.send(MessageType::SH_CREATE_TEAM);
  anna.send(MessageType::SH_INVITE, ShInviteFriendRequest{bo.id, 2});
  clock.pass(100);
  bo.send(MessageType::SH_INVITE_REPLY, ShInviteReplyRequest{anna.id, ShInviteReplyRequest::accepts, 2});
  clock.pass(100);
  bo.forget();
  bo.send(MessageType::ENTER_COPY, EnterCopyRequest{CopyId::TANBAO});
  // bo has finished loading the other dungeon when anna starts, so he really stands in it and has
  // not just asked for it.
  bo.look();
  anna.send(MessageType::SH_ENTER_COPY);
  clock.pass(100);
  // Hides the method of the same name in this test and looks up the run in the same way.
  auto runOf = [&](const Walker& one) { return world.topic<sandbox::Copies>().runOf(*world.player(one.id)); };
  ASSERT_TRUE(runOf(anna) && runOf(bo));
  EXPECT_EQ(std::pair(runOf(anna)->copy.copyId, runOf(bo)->copy.copyId), std::pair(+CopyId::DEFENED, +CopyId::TANBAO));
}

TEST_F(Company, ADoubleTakesNoSeatAndLeadsToWhomItDoubles) {
  auto& fighters = world.topic<sandbox::Fighters>();
  // The figure stands on bo's map under its own id, so players can point at it and try to invite
  // it.
  auto& twin = fighters.bring(*world.player(bo.id)->field, *world.hero(cai.id), {.fights = false});
  // The figure is gone after dismiss, but its id may still be on somebody's screen. Looking it up
  // then has to give cai's hero.
  int64_t id = twin.id;
  anna.send(MessageType::SH_CREATE_TEAM);
  anna.send(MessageType::SH_INVITE, ShInviteFriendRequest{id, 2});
  EXPECT_EQ(anna.expect<ShResult>(MessageType::SH_INVITE).result, ShResult::away);
  anna.send(MessageType::INVITE_FRIEND_3V3, InviteFriend3V3Request{id, 2});
  EXPECT_EQ(anna.expect<InviteError3V3>(MessageType::INVITE_ERROR_3V3).code, InviteError3V3::away);
  fighters.dismiss(twin);
  EXPECT_EQ(world.hero(id), world.hero(cai.id));
}

TEST_F(Company, AVoteEndsWithTheLineOfWhoHasAskedForIt) {
  auto& teams = world.topic<sandbox::Teams>();
  auto ask = [&](Walker& leader) {
    teams.unite(leader.id, bo.id);
    leader.send(MessageType::COPY_ENTER_APPLY, CopyEnterApplyRequest{CopyId::DEFENED});
    clock.pass(100);
  };
  ask(anna);
  // anna's vote is still waiting for bo when she leaves. cai then asks for the same dungeon, so a
  // vote of hers left behind could swallow bo's yes, and cai would get no run.
  world.leave(*world.player(anna.id));
  ask(cai);
  bo.send(MessageType::COPY_ENTER_AGREE, CopyEnterAgreeRequest{CopyVote::agrees, CopyId::DEFENED, 1});
  clock.pass(100);
  EXPECT_TRUE(world.topic<sandbox::Copies>().runOf(*world.player(cai.id)));
}

TEST_F(Company, NoStrangersCarryHerOffFromTheFriendsInHerTeam) {
  auto search = [&](Walker& one) {
    one.send(MessageType::COPY_TEAM_MATCH, CopyRequest{CopyId::DEFENED});
    clock.pass(6000);
    return runOf(one);
  };
  world.topic<sandbox::Teams>().unite(anna.id, bo.id);
  // anna waits for bo instead of being filled up with strangers. cai, who has no team, is matched
  // at once in the meantime.
  EXPECT_FALSE(search(anna));
  EXPECT_TRUE(search(cai));
  // bo searches too, and this completes the team: he must land in anna's run and not in cai's.
  EXPECT_TRUE(search(bo));
  EXPECT_EQ(runOf(anna), runOf(bo));
}

TEST_F(Company, NobodyWaitsForAFriendWhoHasNoEntryLeft) {
  world.topic<sandbox::Teams>().unite(anna.id, bo.id);
  // A number far above the limit, so bo cannot enter. anna must not be held back by him.
  world.topic<sandbox::Copies>().progress(*world.player(bo.id)).entries[CopyId::DEFENED] = 99;
  anna.send(MessageType::COPY_TEAM_MATCH, CopyRequest{CopyId::DEFENED});
  clock.pass(6000);
  EXPECT_TRUE(runOf(anna));
}

TEST_F(Company, AVoteThatRunsOutNamesWhoHasNotAnswered) {
  for (auto* mate : {&bo, &cai}) world.topic<sandbox::Teams>().unite(anna.id, mate->id);
  // bo has agreed and cai stays silent in both rounds. After the time is up, a refusal arrives
  // from anna or from bo himself, sent by the panel and not by choice. It must not be blamed: the
  // notice has to begin with cai's name.
  for (auto* first : {&anna, &bo}) {  // whose panel refuses by itself before the others
    anna.send(MessageType::COPY_ENTER_APPLY, CopyEnterApplyRequest{CopyId::DEFENED});
    clock.pass(100);
    bo.send(MessageType::COPY_ENTER_AGREE, CopyEnterAgreeRequest{CopyVote::agrees, CopyId::DEFENED, 1});
    // The vote runs for half a minute, and the refusal is sent when that is over.
    clock.pass(30'000);
    anna.forget();
    first->send(MessageType::COPY_ENTER_AGREE, CopyEnterAgreeRequest{CopyVote::refuses, CopyId::DEFENED, 1});
    EXPECT_TRUE(anna.expect<SysMess>(MessageType::SYS_MESS).text.starts_with("小蔡"));
  }
}

// Each member has a run of his own, but the guild has one row of bosses. Blows, deaths and the end
// of the fight must therefore show in both runs, while the pill goes to one player.
TEST_F(Company, MembersWhoFightTheGuildsBossesAtTheSameTimeFightThemTogether) {
  constexpr int GUILD_PILL = 717001;
  auto& guilds = world.topic<sandbox::Guilds>();
  guilds.join(guilds.found("快意堂", *world.hero(anna.id)), bo.id);
  auto pills = [&] { return world.owns(*world.hero(anna.id), GUILD_PILL) + world.owns(*world.hero(bo.id), GUILD_PILL); };
  int64_t before = pills();
  for (auto* one : {&anna, &bo}) faceGuildBosses(*one);
  strikeBoss(anna, 40);
  // The blow came from anna and is read from bo's run. Integer division may lose one percent,
  // hence the margin.
  EXPECT_NEAR(bossOf(bo).hp * 100 / bossOf(bo).powers.maxHP, 40, 1);
  strikeBoss(bo, 0);
  // bo's kill takes anna on to the second wave as well.
  EXPECT_EQ(runOf(anna)->wave, 2);
  guilds.leave(bo.id);  // he must not fell the bosses of the next round
  while (runOf(anna)->state == sandbox::Run::running) strikeBoss(anna, 0);
  EXPECT_EQ(runOf(bo)->state, sandbox::Run::won);
  EXPECT_EQ(pills(), before + 1) << "for the last blow";
  bo.send(MessageType::QUIT_COPY);
  // He quit the guild during the fight, and his award still counts what he did before.
  EXPECT_GT(bo.expect<ClubcopyAward>(MessageType::CLUBCOPY_AWARD).contribution, 0);
}

TEST_F(Company, AGuildWhoseOfficersStayAwayFindsOneAmongThoseWhoPlay) {
  auto& guilds = world.topic<sandbox::Guilds>();
  guilds.join(guilds.found("快意堂", *world.hero(anna.id)), bo.id);
  world.leave(*world.player(anna.id));
  // anna, who founded the guild, is away. After 6 days bo is still a plain member; 2 days later, 8
  // in all, he has been raised to vice leader.
  for (auto [days, job] : {std::pair{6, LeagueJob::member}, {2, LeagueJob::viceLeader}}) {
    clock.ms += int64_t{days} * sandbox::World::DAY * 1000;
    clock.pass(1000);
    EXPECT_EQ(guilds.jobOf(bo.id), job);
  }
}

TEST_F(Company, AGuildOfTheFolkFacesItsBossesAnewOnceADayAndNotForEachMember) {
  auto& guilds = world.topic<sandbox::Guilds>();
  // The first guild of the ranking must be led by one of the folk, which the next line makes sure
  // of; a guild founded by a player would not show this case.
  auto* guild = guilds.ranked().front();
  ASSERT_GE(guild->leader(), sandbox::FIRST_OF_THE_FOLK);
  for (auto* one : {&anna, &bo}) guilds.join(*guild, one->id);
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
  // bo sleeps through the night offline, so his new day begins at his next login, after anna has
  // beaten the bosses.
  world.leave(*world.player(bo.id));
  sleep();
  faceGuildBosses(anna);
  while (runOf(anna)->state == sandbox::Run::running) strikeBoss(anna, 0);
  int cleared = nextBoss();
  EXPECT_GT(cleared, first);
  Visitor again{clock, SERVER};
  again.login("bo", bo.id);
  clock.pass(2000);
  // Without this proof that his day has turned, the unchanged boss in the next line would mean
  // little.
  EXPECT_EQ(world.hero(bo.id)->day, world.today());
  EXPECT_EQ(nextBoss(), cleared);
  sleep();
  // The next midnight does bring the bosses back, so they start anew by the day and not by the
  // member.
  EXPECT_EQ(nextBoss(), first);
}

TEST_F(Company, OneOfTheFolkMayTakePartInTwoEventsAtOnce) {
  // Places a figure of each of the folk on bo's map, as if all of them were busy in some event.
  // The dungeon that anna enters must still find people to fill it.
  for (auto& one : world.folk.roster()) world.topic<sandbox::Fighters>().bring(*world.player(bo.id)->field, one, {.fights = false});
  anna.forget();
  anna.send(MessageType::ENTER_COPY, EnterCopyRequest{CopyId::TANBAO});
  anna.look();
  anna.send(MessageType::TB_RANK);
  auto diggers = anna.expect<TbRank>(MessageType::TB_RANK).diggers;
  // More than anna herself has to be on the list, and each entry needs a name.
  EXPECT_GT(diggers.size(), 1u);
  for (auto& digger : diggers) EXPECT_FALSE(digger.name.empty());
}

TEST_F(Company, InvitationsEndForWhoKeepsRefusingOneAndTheSame) {
  auto refuse = [&](Walker& inviter) {
    inviter.send(MessageType::TEAM_INVITE, TeamInviteRequest{SERVER, "安娜"});
    clock.pass(100);
    anna.send(MessageType::TEAM_RESPONSE, TeamResponseRequest{false, inviter.id});
    return anna.hear<TeamChangeSetting>(MessageType::TEAM_CHANGE_SETTING, 200).has_value();
  };
  // Four refusals without consequence, one of them for cai. The next one is bo's fourth in all and
  // his third in a row after cai's; it is the first that changes the setting.
  for (auto* inviter : {&bo, &cai, &bo, &bo}) EXPECT_FALSE(refuse(*inviter));
  EXPECT_TRUE(refuse(bo));
}

TEST_F(Company, PeopleComeTogetherWhateverBotsAreWithThem) {
  auto& teams = world.topic<sandbox::Teams>();
  auto& folk = world.folk.roster();
  auto agree = [&](Walker& invited, int64_t inviter) {
    invited.send(MessageType::TEAM_RESPONSE, TeamResponseRequest{true, inviter});
    clock.pass(100);
  };
  anna.forget();
  // Invites everyone on the map but herself, the folk and both friends alike.
  for (auto& [id, other] : world.player(anna.id)->field->players)
    if (id != anna.id) anna.send(MessageType::TEAM_INVITE, TeamInviteRequest{SERVER, other->hero.name, true});
  // After 21 seconds the invitations have gone unanswered, and anna is told so. The folk keep out
  // of it while bo and cai are close by.
  clock.pass(21'000);
  EXPECT_FALSE(teams.teamOf(anna.id)) << "the folk leave it to the two who are near";
  EXPECT_NE(anna.expect<SysMess>(MessageType::SYS_MESS).text.find("没有回应"), std::string::npos);

  for (auto* one : {&bo, &anna}) EXPECT_TRUE(teams.invite(folk[0].id, one->id));
  // Both accept the same one of the folk, who had asked them; this must not make bo and anna a
  // team, as neither has asked the other.
  for (auto* one : {&bo, &anna}) agree(*one, folk[0].id);
  EXPECT_FALSE(teams.teamOf(anna.id)) << "nobody has asked bo";

  world.leave(*world.player(anna.id));
  // bo accepts anna's earlier invitation while her connection is cut. She must be the leader when
  // she returns, not he.
  agree(bo, anna.id);
  anna.login("anna", anna.id);
  anna.arrive(-1);
  EXPECT_EQ(teams.teamOf(anna.id)->members.front(), anna.id) << "her line was cut for a moment";
  EXPECT_TRUE(teams.invite(anna.id, folk[1].id));
  // With anna, bo and one of the folk asked, the team of three has no seat to offer to another.
  EXPECT_FALSE(teams.invite(anna.id, folk[2].id));
  agree(cai, anna.id);
  // cai's yes still finds room: the team ends as the three players in the order in which they
  // came, without any of the folk.
  EXPECT_EQ(teams.teamOf(anna.id)->members, (std::vector{anna.id, bo.id, cai.id}));
}

TEST_F(Company, WhoHaveInvitedEachOtherAreATeamWithTheFirstYes) {
  for (auto [one, other] : {std::pair{&anna, &bo}, {&bo, &anna}}) EXPECT_TRUE(world.topic<sandbox::Teams>().invite(one->id, other->id));
  for (auto [one, other] : {std::pair{&anna, &bo}, {&bo, &anna}}) {
    one->forget();
    // Both say yes with no time in between, so the second answer meets a team that exists already.
    one->send(MessageType::TEAM_RESPONSE, TeamResponseRequest{true, other->id});
  }
  // Waits past the time in which an invitation runs out. One left over from the pair would then
  // cause a notice, and the loop below reads all notices to rule that out.
  clock.pass(21'000);
  for (auto* one : {&anna, &bo})
    while (auto word = one->hear<SysMess>(MessageType::SYS_MESS, 0)) EXPECT_EQ(word->text.find("邀请"), std::string::npos) << word->text;
  anna.send(MessageType::TEAM_QUIT);
  // That bo hears of her leaving shows that they were in one team.
  EXPECT_EQ(bo.expect<SysMess>(MessageType::SYS_MESS).text, "安娜离开了队伍");
}

TEST_F(Company, TheFolkComeWhereNobodyElseIsInSight) {
  auto& player = *world.player(anna.id);
  // Puts the other two 2000 units away from anna, at the nearest ground that can be walked on. The
  // folk answered nobody while players stood near; now they have to come.
  for (auto [one, x] : {std::pair{&anna, 300}, {&bo, 2300}, {&cai, 2300}})
    world.travel.put(*world.player(one->id), player.field->ground->nearest({x, player.place.y}));
  // A player without a session is one of the folk, so the two friends are not invited.
  for (auto& [id, other] : player.field->players)
    if (!other->session) anna.send(MessageType::TEAM_INVITE, TeamInviteRequest{SERVER, other->hero.name, true});
  clock.pass(100);
  EXPECT_TRUE(world.topic<sandbox::Teams>().teamOf(anna.id));
}

TEST_F(Company, WhoWinsALowerPostKeepsTheBetterOne) {
  auto& copies = world.topic<sandbox::Copies>();
  // A smaller number is a higher post: having won 2, winning 3 leaves her at 2, and winning 1
  // lifts her to 1.
  for (auto [won, held] : {std::pair{2, 2}, {3, 2}, {1, 1}}) {
    auto* run = copies.enter(*world.player(anna.id), CopyId::MOBANG, won);
    ASSERT_TRUE(run);
    copies.end(*run, sandbox::Run::won);
    EXPECT_EQ(anna.expect<DvResult>(MessageType::DV_RESULT).value, held);
    copies.leave(*world.player(anna.id));
    // Clears the waiting time, so that the next round may enter again.
    anna.send(MessageType::DV_RESET_TIME, CopyRequest{CopyId::MOBANG});
    clock.pass(100);
  }
}

TEST_F(Company, AnExpeditionByHandCountsForItsLesson) {
  constexpr int LESSON = 43;
  auto& player = *world.player(anna.id);
  // The quest must be in her hands before she enters, since the entry is what fulfils it. LESSON
  // has to be in the table, because its template is used without a check.
  world.quests.handOut(player, *allTemplates::taskTemplateList->getTemplate(LESSON));
  ASSERT_TRUE(world.topic<sandbox::Copies>().enter(player, CopyId::EXPEDITION));
  EXPECT_TRUE(player.hero.quests[LESSON].missing.empty());
}

TEST_F(Company, TheLastGiftOfAStackLeavesItsPlaceToWhatIsInIt) {
  auto& hero = world.player(anna.id)->hero;
  hero.items.clear();
  // The bag has one place and the gift fills it. Opening the gift works only if its place is freed
  // before the contents are put in.
  hero.bagSize = 1;
  world.give(*world.player(anna.id), {{TaskRingTemplateInfo::LOOP_GIFT, 1}});
  anna.send(MessageType::GOODS_USE, GoodsUseRequest{sandbox::Bag::FIRST});
  clock.pass(100);
  ASSERT_EQ(hero.items.size(), 1u);
  EXPECT_NE(hero.items.begin()->second.templateId, TaskRingTemplateInfo::LOOP_GIFT);
}

TEST_F(Company, ARequestWaitsUntilThereIsRoomForAFriend) {
  // The constructor made them friends, so that has to be undone before bo can ask again.
  bo.send(MessageType::FRIEND_DELETE, FriendDeleteRequest{anna.id});
  bo.send(MessageType::FRIEND_UPDATE, FriendAddRequest{SERVER, "安娜"});
  EXPECT_EQ(anna.expect<FriendResponse>(MessageType::FRIEND_RESPONSE).userId, bo.id);
  auto& friends = world.topic<sandbox::Friends>();
  // Counts on through both rounds, so that each stranger has an id of his own.
  int64_t stranger = 10'000;
  // First the list of anna is full, then that of bo. In both cases her yes cannot be carried out,
  // and the request must come back to her instead of being lost.
  for (auto* full : {&anna, &bo}) {
    while (friends.of(full->id).size() < 100) friends.befriend(full->id, ++stranger);
    anna.send(MessageType::FRIEND_ACCEPT, FriendAcceptRequest{bo.id, true});
    EXPECT_EQ(anna.expect<FriendResponse>(MessageType::FRIEND_RESPONSE).userId, bo.id);
    // Removes the last stranger added, which frees one place in this list before the other is
    // filled.
    full->send(MessageType::FRIEND_DELETE, FriendDeleteRequest{stranger});
    clock.pass(100);
  }
  anna.send(MessageType::FRIEND_ACCEPT, FriendAcceptRequest{bo.id, true});
  clock.pass(100);
  EXPECT_TRUE(friends.areFriends(anna.id, bo.id));
}

TEST_F(Company, EachDuelCostsATryUntilTheyAreFree) {
  // One minute before 20:00, with enough time for two duels that still cost something.
  sleepUntil(20 * sandbox::World::HOUR - 60);
  // From 5 tries, two duels leave 4 and then 3. Quitting at once does not save the try.
  for (int left : {4, 3}) {
    bo.send(MessageType::ZX_MATCH_BEGIN);
    clock.pass(5000);
    bo.send(MessageType::QUIT_COPY);
    bo.look();
    bo.forget();
    bo.send(MessageType::ZX_INFO);
    EXPECT_EQ(bo.expect<ZxInfo>(MessageType::ZX_INFO).time, left);
  }
  sleepUntil(20 * sandbox::World::HOUR);
  // bo has sent no request since the last answer, so this ZxInfo comes by itself at the hour, with
  // the 5 tries restored.
  EXPECT_EQ(bo.expect<ZxInfo>(MessageType::ZX_INFO).time, 5) << "also on a page that is open";
}

TEST_F(Company, TheBattleOfThreeCallsNobodyWhoHasHadHisTries) {
  constexpr int TRIES = 10, ICON = sandbox::CHAOS_HOURS.icon;
  sleepUntil(sandbox::CHAOS_HOURS.from);
  // Collects the icons that were taken off bo's screen. The icon of this battle must stay through
  // the checks before each of the ten fights and be gone after the tenth.
  std::set<int> gone;
  for (int fight = 1; fight <= TRIES; ++fight) {
    EXPECT_FALSE(gone.contains(ICON)) << fight;
    bo.send(MessageType::BEGIN_MATCH_3V3);
    clock.pass(5000);
    bo.send(MessageType::QUIT_COPY);
    bo.look();
    while (auto event = bo.hear<BroadcastQuitMap>(MessageType::BROADCAST_QUIT_MAP)) gone.insert(event->iconId);
  }
  EXPECT_TRUE(gone.contains(ICON));
}

TEST_F(Company, WhoHasHadHisTriesForTheBattleOfThreeHoldsNobodyAndIsNotTakenAlong) {
  constexpr int TRIES = 10;
  auto fight = [&](Walker& captain, std::vector<Walker*> mates) {
    captain.send(MessageType::BEGIN_MATCH_3V3);
    clock.pass(5000);
    // The list is a copy, so adding the captain does not touch the list of the caller.
    mates.push_back(&captain);
    for (auto* one : mates) one->look(), one->send(MessageType::QUIT_COPY), one->look();
    for (auto* one : mates) openLobbyOfThree(*one);
  };
  // bo fights once alone and so has one try fewer than cai. After nine more fights together bo has
  // used 10 and cai 9.
  fight(bo, {});
  ask(bo, cai, 2), sayYes(cai, bo, 2);
  for (int tries = TRIES - 1; tries > 0; --tries) {
    EXPECT_EQ(openLobbyOfThree(cai).others.size(), 1u);
    fight(bo, {&cai});
  }
  // bo has no try left, so he must not keep cai in a team that cannot fight.
  EXPECT_TRUE(openLobbyOfThree(cai).others.empty()) << "his captain has had his tries";
  ask(anna, cai, 2), sayYes(cai, anna, 2);
  // Uses cai's last try with anna as captain. This time it is the mate who has none left, and
  // anna's lobby must be empty of him.
  fight(anna, {&cai});
  EXPECT_EQ(openLobbyOfThree(cai).times, 0);
  EXPECT_TRUE(openLobbyOfThree(anna).others.empty());
}

TEST_F(Company, EachGuildOfPeopleHasOneOfItsFolkInTheGuildWar) {
  auto& guilds = world.topic<sandbox::Guilds>();
  for (auto* one : {&anna, &bo}) {
    // edit opens the new guild for changes, so that its level can be set to 2 before the war.
    auto& guild = guilds.edit(guilds.found(one == &anna ? "甲帮" : "乙帮", *world.hero(one->id)));
    guild.level = 2;
    // Looks for one below level 60 without a guild. Since the one found first has joined by then,
    // the second guild gets a different one.
    auto free = std::ranges::find_if(world.folk.roster(), [&](auto& each) { return each.level < 60 && !guilds.of(each.id); });
    guilds.join(guild, free->id);
  }
  for (auto* one : {&anna, &bo}) {
    one->send(MessageType::ENTER_COPY, EnterCopyRequest{CopyId::BANGZHAN});
    one->look();
    clock.pass(100);
  }
  auto folk = world.topic<sandbox::Fighters>().standingOn(runOf(anna)->field);
  // The folk on the field are counted by side: one beside anna and one beside bo.
  for (auto* one : {&anna, &bo}) EXPECT_EQ(std::ranges::count(folk, world.player(one->id)->side, &sandbox::Player::side), 1);
}

TEST_F(Company, NoDuelBeginsForWhoHasLostHisLineMeanwhile) {
  bo.send(MessageType::ZX_MATCH_BEGIN);
  clock.pass(1000);
  // A second connection takes over bo's hero without his having left. The search belonged to the
  // first one and must end with it, even though a player with his id is on the map again.
  Visitor again{clock, SERVER};
  again.login("bo", bo.id);
  again.send(MessageType::MAP_ENTER, MapEnterRequest{-1});
  again.send(MessageType::MAP_ROUND_INFO);
  clock.pass(5000);
  EXPECT_FALSE(world.topic<sandbox::Copies>().runOf(*world.player(bo.id)));
}

TEST_F(Company, WhatWasDugUpIsPaidOnceAndCountsAgainForWhoComesBack) {
  for (auto* one : {&anna, &bo}) {
    one->send(MessageType::ENTER_COPY, EnterCopyRequest{CopyId::TANBAO});
    one->look();
  }
  // Asks for the copper dug up so far in this visit, which is not yet what she owns.
  auto dugUp = [&] {
    clock.pass(100);
    anna.forget();
    anna.send(MessageType::TB_INFO);
    return anna.expect<TbInfo>(MessageType::TB_INFO).copper;
  };
  auto owned = [&] { return world.owns(*world.hero(anna.id), CategoryType::copperItem); };
  int64_t before = owned();
  for (int chest = 0; chest < 5; ++chest) world.raise(&sandbox::Topic::did, *world.player(anna.id), sandbox::Deed{sandbox::Deed::gathered});
  int found = dugUp();
  world.leave(*world.player(anna.id));
  // Losing the connection pays out what she has found at that moment.
  EXPECT_EQ(owned(), before + found);
  anna.login("anna", anna.id);
  anna.arrive(-1);
  anna.look();
  auto& run = *runOf(anna);
  // bo uses the skill of this dungeon on her. The copper shown still counts towards her result but
  // is paid already, so it can no longer be taken from her.
  run.kind.castLent(run, *world.player(bo.id), *world.player(anna.id), SkillTemplateList::TANBAO1);
  EXPECT_EQ(dugUp(), found) << "nobody steals what she has been paid";
  anna.send(MessageType::QUIT_COPY);
  clock.pass(100);
  // Quitting in the regular way must not pay the same copper a second time.
  EXPECT_EQ(owned(), before + found);
}

TEST_F(Company, WhoJoinsAGuildInTheSkyRealmIsSparedByItsMembersAtOnce) {
  auto& guilds = world.topic<sandbox::Guilds>();
  auto* guild = guilds.ranked().front();
  guilds.join(*guild, anna.id);
  for (auto* one : {&anna, &bo}) {
    one->send(MessageType::ENTER_COPY, EnterCopyRequest{CopyId::SKYDREAMLAND});
    one->look();
  }
  // The pause gives the realm a moment to set the sides anew before they are compared.
  auto areFoes = [&] {
    clock.pass(1000);
    return world.player(anna.id)->side != world.player(bo.id)->side;
  };
  EXPECT_TRUE(areFoes());
  // bo joins while both are inside, so his side has to change without his entering again.
  guilds.join(*guild, bo.id);
  EXPECT_FALSE(areFoes());
}

TEST_F(Company, ASecondHuntForButterfliesBeginsAnewAndALostLineEndsNone) {
  // The score is sent after a catch, so one more butterfly is caught for each reading.
  auto score = [&] {
    clock.pass(100);
    anna.forget();
    hunt(1);
    return anna.expect<YcdyInfo>(MessageType::YCDY_INFO).score;
  };
  // bo enters as well, so the hunt is not left without players while anna's line is cut.
  for (auto* one : {&anna, &bo}) {
    one->send(MessageType::ENTER_COPY, EnterCopyRequest{CopyId::YICHUI});
    one->look();
  }
  hunt(8);
  int before = score();
  world.leave(*world.player(anna.id));
  anna.login("anna", anna.id);
  anna.arrive(-1);
  anna.look();
  // Her count goes on from where it was, so one more catch gives more than before.
  EXPECT_GT(score(), before);
  anna.send(MessageType::QUIT_COPY);
  anna.look();
  anna.send(MessageType::ENTER_COPY, EnterCopyRequest{CopyId::YICHUI});
  anna.look();
  // After a regular quit the count begins again: one catch now is worth less than the nine of the
  // first hunt.
  EXPECT_LT(score(), before);
}

TEST_F(Company, ButterfliesThatWereCaughtAreRewardedByLetterOnce) {
  constexpr int FOR_THE_FIRST_TIER = 101001, SWARM = 16;
  anna.send(MessageType::ENTER_COPY, EnterCopyRequest{CopyId::YICHUI});
  anna.look();
  clock.pass(100);
  hunt(SWARM);
  // The number is how many days pass while she is away: twice none, then one.
  for (int day : {0, 0, 1}) {  // a line that is lost for a moment, twice, and midnight
    world.leave(*world.player(anna.id));
    clock.ms += int64_t{day} * sandbox::World::DAY * 1000;
    anna.forget();
    anna.login("anna", anna.id);
    // Adds up the stones over all letters, so a reward sent again at the second or third login
    // would give more than 5.
    int stones = 0;
    for (auto& letter : anna.expect<LetterUpdate>(MessageType::LETTER_UPDATE).letters)
      for (auto& goods : letter.goods) stones += goods.templateId == FOR_THE_FIRST_TIER ? goods.count : 0;
    EXPECT_EQ(stones, 5);
    anna.arrive(-1);
    anna.look();
    EXPECT_EQ(runOf(anna) != nullptr, day == 0) << "the hunt goes on";
  }
}

TEST_F(Company, WhoRisesAmongHisFoesIsSparedForAMoment) {
  auto &fallen = *world.player(anna.id), &foe = *world.player(bo.id);
  // Gives the health lost in ten blows; 0 means that she is spared.
  auto woundsOfTenBlows = [&] {
    int before = fallen.hp;
    for (int i = 0; i < 10; ++i) world.fight.strike(foe, {&fallen}, *sandbox::Fight::plainSkill(MAN), 1, fallen.place);
    return before - fallen.hp;
  };
  world.give(fallen, {sandbox::gold(10)});
  constexpr int BACK = PlayerReliveRequest::atPoint, HERE = PlayerReliveRequest::inPlace;
  // Side 0 stands for the open map, side 1 for a battle. On the open map she rises without full
  // health and can be hurt at once; in the battle she rises with full health and is spared,
  // whether she goes back or stays in place.
  for (auto [side, kind] : {std::pair{0, BACK}, {1, BACK}, {1, HERE}}) {  // outside, and in a battle
    fallen.side = side;
    // The protection of the round before is cleared, or it would hide whether this rising grants a
    // new one.
    fallen.hp = 0, fallen.safeUntil = 0;
    anna.send(MessageType::PLAYER_RELIVE, PlayerReliveRequest{kind});
    // Going back to the point loads a map, which has to be read, while rising in place needs a
    // short wait.
    kind == BACK ? void(anna.look()) : clock.pass(100);
    ASSERT_TRUE(fallen.alive());
    EXPECT_EQ(fallen.hp == fallen.powers.maxHP, side != 0) << "the folk rise unhurt too";
    EXPECT_EQ(woundsOfTenBlows() > 0, side == 0);
  }
  // Six seconds later the protection has run out, and blows hurt again.
  clock.pass(6000);
  EXPECT_GT(woundsOfTenBlows(), 0);
}

TEST_F(Company, ATeamFightsTheWarOfTheCampsOnOneSide) {
  // Both must get the same camp although they enter one after the other.
  world.topic<sandbox::Teams>().unite(anna.id, bo.id);
  EXPECT_EQ(sideInTheWar(anna), sideInTheWar(bo));
}

TEST_F(Company, TheWarOfTheCampsIsFairAndOverWhenItEnds) {
  int first = sideInTheWar(anna);
  // Nobody has read the map yet when bo is given a side, so players who are still loading must be
  // counted too.
  EXPECT_NE(sideInTheWar(bo), first) << "while both still read the map";
  for (auto* one : {&anna, &bo}) one->look();
  auto& fighters = world.topic<sandbox::Fighters>();
  // The three camps are 1, 2 and 3 and add up to 6. With anna in 1 and bo in 3, the one left is 6
  // - 1 - 3 = 2, and its fighters are sent away.
  for (int deserted = 6 - first - world.player(bo.id)->side; auto* one : fighters.standingOn(runOf(anna)->field))
    if (one->side == deserted) fighters.dismiss(*one);
  // cai has to be sent to the emptied camp, which brings the sum of the three sides to 6.
  EXPECT_EQ(first + world.player(bo.id)->side + sideInTheWar(cai), 6) << "the third camp, which all have left";

  auto &reader = *world.player(anna.id), &foe = *world.player(bo.id);
  auto wounds = [&] {
    int before = reader.hp;
    for (int i = 0; i < 10; ++i) world.fight.strike(foe, {&reader}, *sandbox::Fight::plainSkill(MAN), 1, reader.place);
    return before - reader.hp;
  };
  EXPECT_GT(wounds(), 0);
  // Ends the war with all still on the field. bo's blows must do nothing until anna is out of it,
  // and hurt again afterwards.
  world.topic<sandbox::Copies>().end(*runOf(anna), sandbox::Run::won);
  EXPECT_EQ(wounds(), 0) << "while she reads what she has won";
  anna.send(MessageType::QUIT_COPY);
  anna.look();
  EXPECT_GT(wounds(), 0);
}

TEST_F(Company, WhoLosesHisLineJustBeforeTheEndFindsHisAwardWhenHeIsBack) {
  for (auto* one : {&anna, &bo, &cai}) {
    one->send(MessageType::ENTER_COPY, EnterCopyRequest{CopyId::YUANGU});
    one->look();
  }
  // Noted while the run exists, because the times below are reckoned back from it.
  int end = runOf(anna)->endsAt;
  // cai goes 90 seconds before the end and bo 5. By the time bo leaves, cai has been away for 85
  // seconds and counts as gone, while bo is still waited for when the war ends.
  for (auto [who, left] : {std::pair{&cai, 90}, {&bo, 5}}) {
    clock.ms = (end - left) * int64_t{1000};
    clock.pass(100);
    world.leave(*world.player(who->id));
  }
  clock.pass(10'000);
  for (auto [who, account] : {std::pair{&cai, "cai"}, {&bo, "bo"}}) {
    who->login(account, who->id);
    who->arrive(-1);
    auto word = who->expect<SysMess>(MessageType::SYS_MESS).text;
    // Only the notice for cai says that he has left the battle.
    EXPECT_EQ(word.find("已离开") != std::string::npos, who == &cai) << word;
    // The line breaks again before the map is read. bo's award must survive that and reach him
    // when he looks at the map at last, and cai must get none.
    world.leave(*world.player(who->id));  // once more, while his map loads
    who->login(account, who->id);
    who->arrive(-1);
    who->look();
    EXPECT_EQ(who->hear<CampwarAward>(MessageType::CAMPWAR_AWARD).has_value(), who == &bo);
  }
  breakLines({&anna});  // it had been silent since before the end
  // anna was in the war to its end but sent nothing during it. After a new login she too has to be
  // told about her reward.
  EXPECT_NE(anna.expect<SysMess>(MessageType::SYS_MESS).text.find("奖励"), std::string::npos);
}

TEST_F(Company, AQuizPaysAnswersAndTakesNobodyWhoComesTooLateForMost) {
  auto enter = [](Walker& one) {
    one.send(MessageType::ENTER_COPY, EnterCopyRequest{CopyId::DATI});
    one.look();
  };
  enter(anna);
  enter(bo);
  ASSERT_EQ(runOf(anna), runOf(bo));
  // Moves bo away from the place where both came in, so that he stands on an answer while anna
  // stands on none.
  world.player(bo.id)->place.x -= 300;
  clock.pass(95'000);
  // After 95 seconds the quiz has gone too far for a newcomer, so cai must get a run of his own.
  enter(cai);
  EXPECT_NE(runOf(anna), runOf(cai));
  // Looking up an id that has no share yet creates an empty one, so anna's score reads as 0 in
  // either case.
  auto& shares = runOf(anna)->shares;
  EXPECT_EQ(shares[anna.id].score, 0) << "she has stayed where she came in";
  EXPECT_GT(shares[bo.id].score, 0);
}

TEST_F(Company, StrangersMakeTheSidesOfABattleOfThreeAlike) {
  for (int day = 0; day < 5; ++day) {
    openLobbyOfThree(anna);
    anna.send(MessageType::BEGIN_MATCH_3V3);
    clock.pass(5000);
    anna.look();
    // Adds up the fighting strength for each side. The factor 1.0 makes the division one of
    // fractions, and a ratio of 1.07 passes while 1.10 does not.
    std::map<int, int> strengths;
    for (auto& [id, one] : runOf(anna)->field.players) strengths[one->side] += world.powers(one->hero).combat();
    EXPECT_NEAR(1.0 * strengths[1] / strengths[2], 1, 0.08);
    anna.send(MessageType::QUIT_COPY);
    anna.look();
  }
}

TEST_F(Company, AChosenHorseStaysWhenAnotherIsReached) {
  // Looks the horse up anew at each use and returns a reference, so the lines below change and
  // read the real one.
  auto horse = [&]() -> auto& { return world.topic<sandbox::Companions>().of(*world.player(anna.id), CompanionKind::rider); };
  // A horse chosen below the present stage, 1 at stage 3, stays chosen after the advance. One
  // equal to the present stage, 3 at stage 3, is not held on to: look becomes 0.
  for (auto [chosen, after] : {std::pair{1, 1}, {3, 0}}) {
    horse().stage = 3;
    horse().look = chosen;
    horse().wish = 100'000;
    anna.send(companionMessages(CompanionKind::rider).advance, AdvanceRequest{.autoBuy = true});
    clock.pass(100);
    EXPECT_EQ(std::pair(horse().stage, horse().look), std::pair(4, after));
  }
}

TEST_F(Company, SkillPlansOutlastAChangeOfCareer) {
  auto skillsOf = [](int career) { return allTemplates::skillTemplateList->getCareerSkill(career); };
  auto* skill = skillsOf(WOMAN).back();
  // Adds 10 to the career, so WOMAN, 3, becomes 13. The change to MAN thus starts from an awakened
  // hero and not from a plain one.
  world.hero(anna.id)->career += 10;  // awakened
  anna.send(MessageType::CHANGE_SKILL_OF_PLAN, ChangeSkillOfPlanRequest{.skillId = skill->templateId, .place = 3, .plan = 2});
  anna.send(MessageType::CHOOSE_SKILL_PLAN, ChooseSkillPlanRequest{1, 2});
  anna.send(MessageType::CHANGE_PROFESSION, ChangeProfessionRequest{MAN});
  clock.pass(200);
  // A new login is used, so the plans come from what the server has kept and not from what anna's
  // client was told.
  Visitor back(clock, SERVER);
  back.login("anna", anna.id);
  // The list counts from 0, so the plan sent as number 2 is found at index 1.
  auto plan = back.expect<SkillPlanInit>(MessageType::SKILL_PLAN_INIT).plans.at(1);
  EXPECT_TRUE(plan.chosen);
  auto* now = allTemplates::skillTemplateList->getTemplate(plan.slots.at(0).skillId);
  // The slot must hold a skill of the new career at the same place as the old skill, instead of
  // staying empty or keeping a skill she can no longer use.
  EXPECT_TRUE(now && now->place == skill->place && std::ranges::count(skillsOf(MAN), now));
}

TEST_F(Company, WhoLosesHisLineKeepsHisPlaceInTheTeamForAMinute) {
  auto& teams = world.topic<sandbox::Teams>();
  teams.unite(anna.id, bo.id);
  // Cuts anna off for the given time and tells whether she is the leader again at login. No update
  // at all counts as no.
  auto leadsAfter = [&](int seconds) {
    bo.forget();
    world.leave(*world.player(anna.id));
    // bo leads while she is away, so a true result means that the lead was given back to her.
    EXPECT_EQ(teams.teamOf(bo.id)->members.front(), bo.id) << "meanwhile";
    clock.pass(seconds * 1000);
    anna.forget();
    anna.login("anna", anna.id);
    return anna.hear<TeamUpdate>(MessageType::TEAM_UPDATE).value_or(TeamUpdate{}).leaderId == anna.id;
  };
  EXPECT_TRUE(leadsAfter(40));
  // Two absences of 40 seconds make 80 together. She keeps her place, so they are not added up; 61
  // at a stretch are too many.
  EXPECT_TRUE(leadsAfter(40)) << "each time anew";
  EXPECT_FALSE(leadsAfter(61));
  // bo is still in a team, but alone in it.
  EXPECT_EQ(teams.teamOf(bo.id)->members, std::vector{bo.id});
  anna.arrive(-1);
  for (auto* one : {&anna, &bo}) EXPECT_NE(one->expect<SysMess>(MessageType::SYS_MESS).text.find("离线"), std::string::npos);

  // Now bo leads, and he removes anna while her line is cut. She returns within the minute and
  // must be told that she is out, instead of being put back.
  teams.unite(bo.id, anna.id);
  world.leave(*world.player(anna.id));
  bo.send(MessageType::TEAM_KICK, TeamMemberRequest{anna.id});
  clock.pass(100);
  anna.login("anna", anna.id);
  anna.forget();
  anna.arrive(-1);
  EXPECT_NE(anna.expect<SysMess>(MessageType::SYS_MESS).text.find("离线"), std::string::npos) << "who was put out of it";
}

TEST_F(Company, AFriendWhoGoesTakesNoPowerFromWhoIsInTheLobbyOfThree) {
  world.topic<sandbox::Teams>().unite(anna.id, bo.id);
  openLobbyOfThree(anna);
  anna.forget();
  world.leave(*world.player(bo.id));
  // bo's strength may drop in the update, as he is offline. That of anna must stay high, although
  // she is in the lobby and not on the map.
  for (auto& member : anna.expect<TeamUpdate>(MessageType::TEAM_UPDATE).members)
    EXPECT_EQ(member.combat > 100'000, member.userId == anna.id);
}

TEST_F(Company, WhenAllLinesBreakAtOnceTheSameOneLeadsAfterwards) {
  auto& teams = world.topic<sandbox::Teams>();
  teams.unite(anna.id, bo.id);
  teams.unite(anna.id, cai.id);
  // anna leaves first, so the lead passes on while the others are cut off in turn. It has to be
  // hers again once all are back.
  breakLines({&anna, &bo, &cai});
  EXPECT_EQ(teams.teamOf(bo.id)->members.front(), anna.id);
}

TEST_F(Company, FlowersThatSheHoldsAreGivenBeforeHerMoney) {
  auto& player = *world.player(anna.id);
  world.give(player, {{PresentGoods::FLOWERS[1], 1}});
  int gold = player.hero.gold;
  // The first present uses up the one she holds and costs nothing; for the second she pays 99
  // gold.
  for (int paid : {0, 99}) {
    anna.send(MessageType::SEND_FLOWER, PresentRequest{bo.id, PresentGoods::FLOWERS[1]});
    clock.pass(100);
    EXPECT_EQ(gold - player.hero.gold, paid);
  }
}

TEST_F(Company, MinesWaitForWhoHasLostHerLineAndThenPayByLetter) {
  auto enter = [&] {
    anna.send(MessageType::ENTER_COPY, EnterCopyRequest{CopyId::MINESWEEPER});
    anna.look();
    clock.pass(100);
  };
  // Gives the number of reward letters found after an absence. With 0 minutes the closing of the
  // world is raised instead of time passing, which has to settle open runs as well.
  auto rewardsAfter = [&](int minutes) {
    world.leave(*world.player(anna.id));
    if (minutes == 0) world.raise(&sandbox::Topic::closing);
    for (; minutes > 0; --minutes) anna.send(MessageType::ACCOUNT_HEARTBEAT), clock.pass(60'000);
    anna.forget();
    anna.login("anna", anna.id);
    auto letters = anna.expect<LetterUpdate>(MessageType::LETTER_UPDATE).letters;
    anna.arrive(-1);
    anna.look();
    return std::ranges::count(letters, "扫雷奖励", &LetterRecord::title);
  };
  auto entriesLeft = [&] {
    return world.topic<sandbox::Copies>().entriesLeft(*world.hero(anna.id),
                                                      *allTemplates::copyTemplateList->getTemplate(CopyId::MINESWEEPER));
  };
  int entries = entriesLeft();
  enter();
  EXPECT_EQ(rewardsAfter(1), 0);
  // One minute away is not the end: the run is still there for her.
  EXPECT_TRUE(runOf(anna));
  EXPECT_EQ(rewardsAfter(11), 0) << "she has swept nothing";
  // An empty visit that ran out gives the entry back.
  EXPECT_EQ(entriesLeft(), entries);
  for (int minutes : {11, 0}) {  // 0: the world has ended meanwhile
    enter();
    auto& player = *world.player(anna.id);
    // The first monster of the field is taken as swept, which is enough for the visit to count.
    world.raise(&sandbox::Topic::killed, player.field->monsters.begin()->second, player);
    // Letters add up over both rounds, as do the entries used: each visit that pays costs one, so
    // one letter is expected the first time and two the second.
    EXPECT_EQ(rewardsAfter(minutes), entries - entriesLeft()) << minutes;
  }
}

}  // namespace
