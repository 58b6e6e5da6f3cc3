// Tests marriages, oaths of friendship, and presents.

#include "protocol/bonds.h"

#include "data/static/people/bond_templates.h"
#include "protocol/chaos.h"
#include "protocol/copy_vote.h"
#include "protocol/system.h"
#include "sandbox/bonds/marriages.h"
#include "sandbox/bonds/oaths.h"
#include "sandbox/bots/bots.h"
#include "sandbox/child/children.h"
#include "sandbox/team/teams.h"
#include "tests/sandbox/trial_server_test.h"

namespace {

struct Bonds : TrialServerTest {
  // Anna proposes and therefore pays; bo and cai both accept, which the oath needs. Tests that
  // call this start with a finished oath of three.
  void swear() {
    anna.send(MessageType::OATH_REQUEST, {bo.id, cai.id, 1, "三友"});
    clock.advance(100);
    for (auto* friendOfHers : {&bo, &cai}) friendOfHers->send(MessageType::OATH_REPLAY, {anna.id, true});
    clock.advance(100);
  }
};

TEST_F(Bonds, ProposalsAreShownOneByOneAndTheRingIsTheOneThatWasShown) {
  auto& child = world.feature<sandbox::Children>().stateOf(*world.player(anna.id)).child;
  // The child has to exist before the wedding, so that the effect of the ring on its stage can be
  // seen.
  child.level = 1;
  // Bo proposes twice with different rings. Only the first, of grade 2, is shown, and the answer
  // must apply to it and not to the later one of grade 1.
  bo.send(MessageType::MARRY_REQUEST, {anna.id, 2});
  bo.send(MessageType::MARRY_REQUEST, {anna.id, 1});
  cai.send(MessageType::MARRY_REQUEST, {anna.id, 3});
  EXPECT_EQ(cai.expect(MessageType::MARRY_REQUEST).code, MarryResult::sent);
  EXPECT_EQ(anna.expect(MessageType::MARRY_REPLEY).grade, 2);
  EXPECT_FALSE(anna.receive(MessageType::MARRY_REPLEY)) << "the next proposal is shown after the answer";
  anna.send(MessageType::MARRY_REPLEY, {true, 2, bo.id});
  // Anna's yes also settles the proposals still waiting, so cai hears at once that she is taken.
  EXPECT_EQ(cai.expect(MessageType::MARRY_REQUEST).code, MarryResult::taken);
  auto& marriages = world.feature<sandbox::Marriages>();
  EXPECT_EQ(std::pair(marriages.partnerOf(anna.id), marriages.ringGradeOf(anna.id)), std::pair(bo.id, 2));
  EXPECT_EQ(child.stage, 3) << "the child's stage follows the ring";
}

TEST_F(Bonds, HeroesWhoProposeToEachOtherMarryOnceWithoutARefusal) {
  bo.send(MessageType::MARRY_REQUEST, {anna.id, 1});
  anna.send(MessageType::MARRY_REQUEST, {bo.id, 1});
  cai.send(MessageType::MARRY_REQUEST, {anna.id, 1});
  clock.advance(100);
  for (auto* player : {&anna, &bo, &cai}) player->dropMessages();
  // The gold of both is added up, so the check below does not depend on which of the two pays.
  int gold = world.hero(anna.id)->gold + world.hero(bo.id)->gold;
  anna.send(MessageType::MARRY_REPLEY, {true, 1, bo.id});
  // This yes comes when the two are already married. It must neither charge a second ring nor
  // produce an error message.
  bo.send(MessageType::MARRY_REPLEY, {true, 1, anna.id});
  EXPECT_EQ(cai.expect(MessageType::MARRY_REQUEST).code, MarryResult::taken);
  // Exactly one ring has been paid for, although there were two proposals and two answers.
  EXPECT_EQ(gold - world.hero(anna.id)->gold - world.hero(bo.id)->gold, allTemplates::marryTemplateList->getTemplate(1)->cost(true));
  for (auto* player : {&anna, &bo}) {
    EXPECT_FALSE(player->receive(MessageType::SYS_MESS, 100));
    EXPECT_FALSE(player->receive(MessageType::MARRY_REQUEST, 100));
  }
}

TEST_F(Bonds, NobodyIsAskedAnythingDuringABossFight) {
  constexpr int BOSS_MAP = 2101;
  bo.send(MessageType::USER_FLY, {BOSS_MAP, 640, 600});
  ASSERT_TRUE(bo.receiveMap());
  auto& hero = *world.player(bo.id);
  auto& boss = hero.zone->monsters.begin()->second;
  // A reported hit is enough to count as fighting the boss.
  world.callHook(&sandbox::Feature::onMonsterHit, boss, hero, 1);
  anna.send(MessageType::INVITE_FRIEND_3V3, {bo.id, 2});
  // An invitation to the lobby is refused at once, whereas proposals of marriage and oaths wait
  // until the fight is over.
  EXPECT_EQ(anna.expect(MessageType::INVITE_ERROR_3V3).code, InviteError3V3::inCopy);
  anna.send(MessageType::MARRY_REQUEST, {bo.id, 1});
  // In one team with anna, bo would normally be asked to agree to the dungeon; during the fight he
  // must not be.
  world.feature<sandbox::Teams>().unite(anna.id, bo.id);
  anna.send(MessageType::COPY_ENTER_APPLY, {CopyId::DEFENED});
  EXPECT_FALSE(bo.receive(MessageType::COPY_ENTER_APPLY));
  EXPECT_FALSE(bo.receive(MessageType::MARRY_REPLEY));
  // With the boss at zero health the fight is over, and the proposal held back is shown without
  // being sent again.
  boss.hp = 0;
  EXPECT_EQ(bo.expect(MessageType::MARRY_REPLEY, 2000).userId, anna.id);
  // Revives the boss to bring the fight back, so the same delay can be checked for an oath.
  boss.hp = 1;
  anna.send(MessageType::OATH_REQUEST, {bo.id, cai.id, 1, "三友"});
  EXPECT_FALSE(bo.receive(MessageType::OATH_REPLAY));
  boss.hp = 0;
  EXPECT_EQ(bo.expect(MessageType::OATH_REPLAY, 2000).userId1, anna.id);
}

TEST_F(Bonds, AProposalWaitsAsLongAsTheAskedPlayerIsOnline) {
  bo.send(MessageType::MARRY_REQUEST, {anna.id, 1});
  EXPECT_EQ(bo.expect(MessageType::MARRY_REQUEST).code, MarryResult::sent);
  // A hundred seconds without an answer bring no refusal: a proposal does not expire by itself.
  EXPECT_FALSE(bo.receive(MessageType::MARRY_REQUEST, 100'000));
  world.removePlayer(*world.player(anna.id));
  EXPECT_EQ(bo.expect(MessageType::MARRY_REQUEST).code, MarryResult::offline);
}

TEST_F(Bonds, AProposerWhoHasLoggedOutReadsTheAnswersByLetter) {
  bo.send(MessageType::MARRY_REQUEST, {anna.id, 1});
  bo.send(MessageType::OATH_REQUEST, {anna.id, cai.id, 1, "三友"});
  clock.advance(100);
  // Bo leaves after both requests have arrived but before either is answered.
  world.removePlayer(*world.player(bo.id));
  // Even a yes fails when the proposer is away, so both the accepted marriage and the refused oath
  // end in a letter about a failure.
  anna.send(MessageType::MARRY_REPLEY, {true, 1, bo.id});
  anna.send(MessageType::OATH_REPLAY, {bo.id, false});
  clock.advance(100);
  bo.dropMessages();
  bo.login("bo", bo.id);
  auto letters = bo.expect(MessageType::LETTER_UPDATE).letters;
  for (auto* title : {"求婚未成", "结义未成"}) EXPECT_EQ(std::ranges::count(letters, title, &LetterRecord::title), 1) << title;
}

TEST_F(Bonds, AProposerWhoHasLoggedOutIsToldThatTheAskedPlayerHasLeftToo) {
  bo.send(MessageType::MARRY_REQUEST, {anna.id, 1});
  clock.advance(100);
  // Bo leaves first, so when anna's leaving ends the proposal he is already offline and can learn
  // of it only by letter.
  for (auto* player : {&bo, &anna}) world.removePlayer(*world.player(player->id));
  bo.dropMessages();
  bo.login("bo", bo.id);
  EXPECT_NE(receiveLetter(bo, "求婚未成"), "");
}

TEST_F(Bonds, AProposalMadeOnSundayKeepsItsPriceOnMonday) {
  constexpr int GRADE = 3;
  // Both are moved to an ordinary server, where the ring has to be paid for.
  for (auto* player : {&anna, &bo}) world.hero(player->id)->server = sandbox::FIRST_SERVER;
  // Sets the clock to one minute before the start of the coming Monday. On a Wednesday, weekday 3,
  // that is 8 - 3 = 5 days after today's start, less 60 seconds.
  clock.ms = secondsSince1970(world.startOfToday() + (8 - world.weekday()) * sandbox::World::SECONDS_PER_DAY - 60) * 1000;
  clock.advance(100);
  // Bo owns exactly the price of Sunday, so any higher price on Monday would make the wedding
  // fail.
  world.hero(bo.id)->gold = allTemplates::marryTemplateList->getTemplate(GRADE)->cost(true);
  bo.send(MessageType::MARRY_REQUEST, {anna.id, GRADE});
  clock.advance(100);
  // Jumps from 23:59 on Sunday to 00:01 on Monday, between the proposal and the answer.
  clock.ms += 120'000;
  clock.advance(100);
  anna.send(MessageType::MARRY_REPLEY, {true, GRADE, bo.id});
  clock.advance(100);
  EXPECT_EQ(world.feature<sandbox::Marriages>().partnerOf(anna.id), bo.id);
  // Nothing is left, which shows that precisely the price of the day of the proposal was taken.
  EXPECT_EQ(world.hero(bo.id)->gold, 0);
}

TEST_F(Bonds, ABotMarriesEverybodyWhoAsks) {
  auto& her = *std::ranges::find_if(world.bots.roster(), [](auto& one) { return !one.isMale() && one.level >= 70; });
  for (auto* suitor : {&bo, &cai}) {
    // The suitors become her friends first, so that the proposals are accepted for sending.
    world.feature<sandbox::Friends>().befriend(suitor->id, her.id);
    suitor->send(MessageType::MARRY_REQUEST, {her.id, 1});
  }
  // Both suitors must end up with the same partner: unlike a player, a bot is not taken after the
  // first wedding.
  for (auto* suitor : {&bo, &cai}) clock.waitUntil([&] { return world.feature<sandbox::Marriages>().partnerOf(suitor->id) == her.id; });
}

TEST_F(Bonds, FreeGoodsOfTheTrialServerHelpNobodyOnOtherServers) {
  // Bo now belongs to an ordinary server while anna stays on the trial server, where goods cost
  // her nothing.
  world.hero(bo.id)->server = sandbox::FIRST_SERVER;
  int gold = world.hero(anna.id)->gold;
  anna.send(MessageType::MARRY_REQUEST, {bo.id, 1});
  anna.send(MessageType::SEND_FLOWER, {bo.id, PresentGoods::FLOWERS[0]});
  EXPECT_FALSE(bo.receive(MessageType::MARRY_REPLEY));
  swear();
  // Bo has said yes, but an oath proposed and paid for by anna must not come about.
  EXPECT_TRUE(world.feature<sandbox::Oaths>().oathMembers(bo.id).empty());
  EXPECT_EQ(world.hero(anna.id)->gold, gold);

  bo.send(MessageType::OATH_REQUEST, {anna.id, cai.id, 1, "三友"});  // now bo pays, who is on an ordinary server
  clock.advance(100);
  for (auto* friendOfHis : {&anna, &cai}) friendOfHis->send(MessageType::OATH_REPLAY, {bo.id, true});
  clock.advance(100);
  EXPECT_EQ(world.feature<sandbox::Oaths>().oathMembers(bo.id).size(), 3u);
  int64_t dew = world.countOwned(*world.hero(anna.id), CategoryType::TAOYUAN_GANLU);
  anna.send(MessageType::TAOYUAN_UPDATE);
  clock.advance(100);
  // Anna may belong to the oath, but her dew stays unused: she must not water a tree that bo
  // shares.
  EXPECT_EQ(world.countOwned(*world.hero(anna.id), CategoryType::TAOYUAN_GANLU), dew);
}

TEST_F(Bonds, TwoOathProposalsAreShownOneAfterTheOther) {
  bo.send(MessageType::OATH_REQUEST, {anna.id, cai.id, 1, "三友"});
  cai.send(MessageType::OATH_REQUEST, {anna.id, bo.id, 1, "桃园"});
  EXPECT_EQ(anna.expect(MessageType::OATH_REPLAY).userId1, bo.id);
  EXPECT_FALSE(anna.receive(MessageType::OATH_REPLAY));
  bo.dropMessages();
  // Cai's refusal alone does not close bo's proposal, since anna has not answered it yet.
  cai.send(MessageType::OATH_REPLAY, {bo.id, false});
  EXPECT_EQ(bo.expect(MessageType::SYS_MESS).text, "小蔡拒绝了结义邀请");
  EXPECT_FALSE(anna.receive(MessageType::OATH_REPLAY, 5000)) << "the first proposal is still open";
  // Only anna's own answer clears the way, and cai's proposal follows.
  anna.send(MessageType::OATH_REPLAY, {bo.id, true});
  EXPECT_EQ(anna.expect(MessageType::OATH_REPLAY, 2000).userId1, cai.id);
}

TEST_F(Bonds, LeavingAnOathKeepsTheTreesGrowthAndTheLastMemberPaysNothing) {
  swear();
  anna.send(MessageType::TAOYUAN_UPDATE);
  anna.send(MessageType::OATH_DEVOICE);
  clock.advance(100);
  cai.dropMessages();
  cai.send(MessageType::TAOYUAN_INFO);
  int growth = 0;
  // Sums up what the remaining members show. Only anna has watered the tree, so a sum above zero
  // proves that her growth outlived her leaving.
  for (auto& member : cai.expect(MessageType::TAOYUAN_INFO).members) growth += member.contribution;
  EXPECT_GT(growth, 0);

  // With anna gone, bo's leaving would make cai an oath of one. The oath ends instead, and cai's
  // copper must stay as it is.
  int copper = world.hero(cai.id)->copper;
  bo.send(MessageType::OATH_DEVOICE);
  clock.advance(100);
  EXPECT_TRUE(world.feature<sandbox::Oaths>().oathMembers(cai.id).empty());
  EXPECT_EQ(world.hero(cai.id)->copper, copper);
}

TEST_F(Bonds, ThePeachTreeGrowsAnewOnceAllFruitsArePickedAndAtMidnight) {
  constexpr int WATERINGS = 30;
  size_t fruits = allTemplates::taoYuanTemplateList->getTemplates().size();
  // Reads the number of fruits anna has picked from the present tree; zero means that a new tree
  // has begun.
  auto fruitsTaken = [this] {
    anna.dropMessages();
    anna.send(MessageType::TAOYUAN_INFO);
    return anna.expect(MessageType::TAOYUAN_INFO).pickedFruits.size();
  };
  // Gives anna dew for thirty waterings, uses all of it, and then lets each picker take every
  // fruit in the table.
  auto growAndPick = [&](std::vector<FakePlayer*> pickers) {
    world.give(*world.player(anna.id), {{CategoryType::TAOYUAN_GANLU, WATERINGS * TaoYuanTemplateList::DEW_PER_WATERING}});
    for (int i = 0; i < WATERINGS; ++i) anna.send(MessageType::TAOYUAN_UPDATE);
    for (auto& fruit : allTemplates::taoYuanTemplateList->getTemplates())
      for (auto* picker : pickers) picker->send(MessageType::TAOYUAN_PICK, {fruit.id});
    clock.advance(100);
  };
  swear();
  growAndPick({&anna, &bo});
  EXPECT_EQ(fruitsTaken(), fruits) << "cai has not picked any fruits yet";
  cai.dropMessages();
  // Jumps straight to midnight with cai's fruits still on the tree.
  clock.ms = secondsSince1970(world.endOfToday()) * 1000;
  // All three report in after the jump, so that the long silence is not taken for a lost
  // connection.
  for (auto* player : {&anna, &bo, &cai}) player->send(MessageType::ACCOUNT_HEARTBEAT);
  clock.advance(100);
  EXPECT_EQ(fruitsTaken(), 0u);
  // What cai left on the old tree is not lost but sent to him by letter.
  EXPECT_FALSE(cai.expect(MessageType::LETTER_UPDATE).letters.at(0).goods.empty());

  growAndPick({&anna, &bo});
  EXPECT_EQ(fruitsTaken(), fruits);
  // Cai was the only one with fruits left to pick. Once he is out, all remaining members have
  // picked everything, so the tree starts anew without waiting for midnight.
  cai.send(MessageType::OATH_DEVOICE);
  clock.advance(100);
  EXPECT_EQ(fruitsTaken(), 0u);
}

}  // namespace
