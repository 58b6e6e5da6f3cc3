// Tests marriages, oaths of friendship, and presents.

#include "protocol/bonds.h"

#include "data/static/people/bond_templates.h"
#include "protocol/system.h"
#include "sandbox/bonds/marriages.h"
#include "sandbox/bonds/oaths.h"
#include "sandbox/bots/bots.h"
#include "sandbox/child/children.h"
#include "tests/sandbox/company/company.h"

namespace {

// Adds the oath of three to the friends of Company. Its tests send the messages of real clients
// and then compare what the clients hear with what the topics of the world hold.
struct Bonds : Company {
  // anna proposes and the other two accept. The first pause lets the proposal arrive before it is
  // answered, and the answers carry anna's id because a reply names the proposer. Nothing is
  // checked here, since one test calls this expecting that no oath comes about.
  void swear() {
    anna.send(MessageType::OATH_REQUEST, OathRequest{bo.id, cai.id, 1, "三友"});
    clock.pass(100);
    for (auto* friendOfHers : {&bo, &cai}) friendOfHers->send(MessageType::OATH_REPLAY, OathAnswer{anna.id, true});
    clock.pass(100);
  }
};

// Three proposals are open at once: bo's for grades 2 and 1, then cai's for grade 3. anna sees
// grade 2, says yes to it and must get exactly that grade, although bo sent grade 1 later.
TEST_F(Bonds, ProposalsAreShownOneByOneAndTheRingIsTheOneThatWasShown) {
  // A reference is kept, so the last check reads the same child after the wedding and not a copy
  // from before it.
  auto& child = world.topic<sandbox::Children>().of(*world.player(anna.id)).child;
  child.level = 1;
  bo.send(MessageType::MARRY_REQUEST, MarryRequest{anna.id, 2});
  bo.send(MessageType::MARRY_REQUEST, MarryRequest{anna.id, 1});
  cai.send(MessageType::MARRY_REQUEST, MarryRequest{anna.id, 3});
  EXPECT_EQ(cai.expect<MarryResult>(MessageType::MARRY_REQUEST).code, MarryResult::sent);
  EXPECT_EQ(anna.expect<MarryProposalRecord>(MessageType::MARRY_REPLEY).type, 2);
  EXPECT_FALSE(anna.hear<MarryProposalRecord>(MessageType::MARRY_REPLEY)) << "the next proposal is shown after the answer";
  anna.send(MessageType::MARRY_REPLEY, MarryAnswer{true, 2, bo.id});
  // The second result for cai: first his proposal was taken in, now the wedding with bo closes it.
  // Both come under the message type of the request.
  EXPECT_EQ(cai.expect<MarryResult>(MessageType::MARRY_REQUEST).code, MarryResult::taken);
  auto& marriages = world.topic<sandbox::Marriages>();
  EXPECT_EQ(std::pair(marriages.partnerOf(anna.id), marriages.gradeOf(anna.id)), std::pair(bo.id, 2));
  // Grade 2 has to lead to stage 3.
  EXPECT_EQ(child.stage, 3) << "the child's stage follows the ring";
}

// Two open proposals point at each other and both are answered with yes. The first yes makes the
// marriage, and the second must neither charge again nor come back as an error.
TEST_F(Bonds, HeroesWhoProposeToEachOtherMarryOnceWithoutARefusal) {
  bo.send(MessageType::MARRY_REQUEST, MarryRequest{anna.id, 1});
  anna.send(MessageType::MARRY_REQUEST, MarryRequest{bo.id, 1});
  cai.send(MessageType::MARRY_REQUEST, MarryRequest{anna.id, 1});
  clock.pass(100);
  // Drops the proposals and the first results, so that what is heard below stems from the two
  // answers.
  for (auto* one : {&anna, &bo, &cai}) one->forget();
  // The gold of both is added up, so the check holds whichever of them pays. A second wedding
  // would show as twice the price.
  int gold = world.hero(anna.id)->gold + world.hero(bo.id)->gold;
  anna.send(MessageType::MARRY_REPLEY, MarryAnswer{true, 1, bo.id});
  bo.send(MessageType::MARRY_REPLEY, MarryAnswer{true, 1, anna.id});
  EXPECT_EQ(cai.expect<MarryResult>(MessageType::MARRY_REQUEST).code, MarryResult::taken);
  EXPECT_EQ(gold - world.hero(anna.id)->gold - world.hero(bo.id)->gold, allTemplates::marryTemplateList->getTemplate(1)->cost(true));
  for (auto* one : {&anna, &bo}) {
    EXPECT_FALSE(one->hear<SysMess>(MessageType::SYS_MESS, 100));
    EXPECT_FALSE(one->hear<MarryResult>(MessageType::MARRY_REQUEST, 100));
  }
}

TEST_F(Bonds, AProposalWaitsAsLongAsTheAskedPlayerIsOnline) {
  bo.send(MessageType::MARRY_REQUEST, MarryRequest{anna.id, 1});
  EXPECT_EQ(bo.expect<MarryResult>(MessageType::MARRY_REQUEST).code, MarryResult::sent);
  EXPECT_FALSE(bo.hear<MarryResult>(MessageType::MARRY_REQUEST, 100'000));
  world.leave(*world.player(anna.id));
  EXPECT_EQ(bo.expect<MarryResult>(MessageType::MARRY_REQUEST).code, MarryResult::offline);
}

// bo has a proposal of each kind open when he leaves. anna accepts the one and declines the other,
// yet both end as failures, because a marriage too needs the proposer to be there.
TEST_F(Bonds, AProposerWhoHasLoggedOutReadsTheAnswersByLetter) {
  bo.send(MessageType::MARRY_REQUEST, MarryRequest{anna.id, 1});
  bo.send(MessageType::OATH_REQUEST, OathRequest{anna.id, cai.id, 1, "三友"});
  clock.pass(100);
  world.leave(*world.player(bo.id));
  anna.send(MessageType::MARRY_REPLEY, MarryAnswer{true, 1, bo.id});
  anna.send(MessageType::OATH_REPLAY, OathAnswer{bo.id, false});
  clock.pass(100);
  // Stands between leaving and the new login, so the letters read next are those that the login
  // brings.
  bo.forget();
  bo.login("bo", bo.id);
  auto letters = bo.expect<LetterUpdate>(MessageType::LETTER_UPDATE).letters;
  // Exactly one letter for each title: none lost, and none written twice.
  for (auto* title : {"求婚未成", "结义未成"}) EXPECT_EQ(std::ranges::count(letters, title, &LetterRecord::title), 1) << title;
}

TEST_F(Bonds, AProposerWhoHasLoggedOutIsToldThatTheAskedPlayerHasLeftToo) {
  bo.send(MessageType::MARRY_REQUEST, MarryRequest{anna.id, 1});
  clock.pass(100);
  // The order matters: bo is already gone when anna leaves, so her leaving can reach him by letter
  // but not as a message.
  for (auto* one : {&bo, &anna}) world.leave(*world.player(one->id));
  bo.forget();
  bo.login("bo", bo.id);
  // awardOf gives an empty string when no letter has the title, so this asks for a letter that
  // also has a text.
  EXPECT_NE(awardOf(bo, "求婚未成"), "");
}

TEST_F(Bonds, AProposalMadeOnSundayKeepsItsPriceOnMonday) {
  constexpr int GRADE = 3;
  for (auto* one : {&anna, &bo}) world.hero(one->id)->server = sandbox::FIRST_SERVER;
  // Goes to one minute before Monday. On a Wednesday, weekday 3, it adds 8 - 3 = 5 days to
  // midnight, which is Monday 0:00, and takes off 60 seconds: Sunday 23:59. The widening comes
  // first, so that the product with 1000 is not reckoned in 32 bits.
  clock.ms = (int64_t{world.midnight()} + (8 - world.weekday()) * sandbox::World::DAY - 60) * 1000;
  clock.pass(100);
  // bo owns exactly the price of the moment. If the answer were charged at a higher one, he could
  // not pay and the marriage would fail.
  world.hero(bo.id)->gold = allTemplates::marryTemplateList->getTemplate(GRADE)->cost(true);
  bo.send(MessageType::MARRY_REQUEST, MarryRequest{anna.id, GRADE});
  clock.pass(100);
  // Two minutes on from 23:59 is 0:01 on Monday, with the proposal still open.
  clock.ms += 120'000;
  clock.pass(100);
  anna.send(MessageType::MARRY_REPLEY, MarryAnswer{true, GRADE, bo.id});
  clock.pass(100);
  EXPECT_EQ(world.topic<sandbox::Marriages>().partnerOf(anna.id), bo.id);
  EXPECT_EQ(world.hero(bo.id)->gold, 0);
}

TEST_F(Bonds, ABotMarriesEverybodyWhoAsks) {
  // The result is used without a check, so the roster must hold a woman of level 70 or more.
  auto& her = *std::ranges::find_if(world.bots.roster(), [](auto& one) { return !one.sex() && one.level >= 70; });
  for (auto* suitor : {&bo, &cai}) {
    world.topic<sandbox::Friends>().befriend(suitor->id, her.id);
    suitor->send(MessageType::MARRY_REQUEST, MarryRequest{her.id, 1});
  }
  clock.pass(3000);
  // Asked from the side of the suitors: both have the same partner, so the second wedding has not
  // replaced the first.
  for (auto* suitor : {&bo, &cai}) EXPECT_EQ(world.topic<sandbox::Marriages>().partnerOf(suitor->id), her.id);
}

// anna stays on the trial server while bo is moved to another one. Her proposal, flowers and oath
// must all fail to reach him, and her gold must stay as it was.
TEST_F(Bonds, FreeGoodsOfTheTrialServerHelpNobodyOnOtherServers) {
  world.hero(bo.id)->server = sandbox::FIRST_SERVER;
  int gold = world.hero(anna.id)->gold;
  anna.send(MessageType::MARRY_REQUEST, MarryRequest{bo.id, 1});
  anna.send(MessageType::SEND_FLOWER, PresentRequest{bo.id, PresentGoods::FLOWERS[0]});
  EXPECT_FALSE(bo.hear<MarryProposalRecord>(MessageType::MARRY_REPLEY));
  swear();
  EXPECT_TRUE(world.topic<sandbox::Oaths>().membersWith(bo.id).empty());
  EXPECT_EQ(world.hero(anna.id)->gold, gold);

  bo.send(MessageType::OATH_REQUEST, OathRequest{anna.id, cai.id, 1, "三友"});  // now bo pays, who is on an ordinary server
  clock.pass(100);
  for (auto* friendOfHis : {&anna, &cai}) friendOfHis->send(MessageType::OATH_REPLAY, OathAnswer{bo.id, true});
  clock.pass(100);
  EXPECT_EQ(world.topic<sandbox::Oaths>().membersWith(bo.id).size(), 3u);
  // The tree now belongs to players of two servers, so anna's stock of dew is compared before and
  // after she tries to water it.
  int64_t dew = world.owns(*world.hero(anna.id), CategoryType::TAOYUAN_GANLU);
  anna.send(MessageType::TAOYUAN_UPDATE);
  clock.pass(100);
  EXPECT_EQ(world.owns(*world.hero(anna.id), CategoryType::TAOYUAN_GANLU), dew);
}

TEST_F(Bonds, TwoOathProposalsAreShownOneAfterTheOther) {
  bo.send(MessageType::OATH_REQUEST, OathRequest{anna.id, cai.id, 1, "三友"});
  cai.send(MessageType::OATH_REQUEST, OathRequest{anna.id, bo.id, 1, "桃园"});
  EXPECT_EQ(anna.expect<OathProposalRecord>(MessageType::OATH_REPLAY).userId1, bo.id);
  EXPECT_FALSE(anna.hear<OathProposalRecord>(MessageType::OATH_REPLAY));
  // cai's refusal ends the oath for him, but anna still has bo's proposal on her screen. Her own
  // answer is what brings up the next one.
  cai.send(MessageType::OATH_REPLAY, OathAnswer{bo.id, false});
  EXPECT_FALSE(anna.hear<OathProposalRecord>(MessageType::OATH_REPLAY, 5000)) << "the first proposal is still open";
  anna.send(MessageType::OATH_REPLAY, OathAnswer{bo.id, true});
  EXPECT_EQ(anna.expect<OathProposalRecord>(MessageType::OATH_REPLAY, 2000).userId1, cai.id);
}

TEST_F(Bonds, LeavingAnOathKeepsTheTreesGrowthAndTheLastMemberPaysNothing) {
  swear();
  anna.send(MessageType::TAOYUAN_UPDATE);
  anna.send(MessageType::OATH_DEVOICE);
  clock.pass(100);
  cai.forget();
  cai.send(MessageType::TAOYUAN_INFO);
  int growth = 0;
  // Adds up the growth over the members listed after anna has left. She alone has watered the
  // tree, so a sum above zero shows that her share was kept.
  for (auto& member : cai.expect<TaoYuanRecord>(MessageType::TAOYUAN_INFO).members) growth += member.contribution;
  EXPECT_GT(growth, 0);

  int copper = world.hero(cai.id)->copper;
  // With bo gone cai is alone, which dissolves the oath. He did not ask for that, so his copper
  // must not change.
  bo.send(MessageType::OATH_DEVOICE);
  clock.pass(100);
  EXPECT_TRUE(world.topic<sandbox::Oaths>().membersWith(cai.id).empty());
  EXPECT_EQ(world.hero(cai.id)->copper, copper);
}

// Fruits are taken per member, and the tree starts anew when no member has one left to pick.
// Midnight does the same and sends the fruits that were left by letter.
TEST_F(Bonds, ThePeachTreeGrowsAnewOnceAllFruitsArePickedAndAtMidnight) {
  constexpr int WATERINGS = 30;
  size_t fruits = allTemplates::taoYuanTemplateList->getTemplates().size();
  auto fruitsTaken = [this] {
    anna.forget();
    anna.send(MessageType::TAOYUAN_INFO);
    return anna.expect<TaoYuanRecord>(MessageType::TAOYUAN_INFO).taken.size();
  };
  auto growAndPick = [&](std::vector<Walker*> pickers) {
    // Exactly the dew for 30 waterings, which have to be enough to ripen all fruits, or the counts
    // below would fall short.
    world.give(*world.player(anna.id), {{CategoryType::TAOYUAN_GANLU, WATERINGS * TaoYuanTemplateList::DEW_A_WATERING}});
    for (int i = 0; i < WATERINGS; ++i) anna.send(MessageType::TAOYUAN_UPDATE);
    for (auto& fruit : allTemplates::taoYuanTemplateList->getTemplates())
      for (auto* picker : pickers) picker->send(MessageType::TAOYUAN_PICK, TaoYuanPickRequest{fruit.id});
    clock.pass(100);
  };
  swear();
  growAndPick({&anna, &bo});
  EXPECT_EQ(fruitsTaken(), fruits) << "cai has not picked any fruits yet";
  cai.forget();
  clock.ms = (int64_t{world.midnight()} + sandbox::World::DAY) * 1000;
  // The jump skips hours in which nobody sent anything, so all three give a sign of life before
  // time runs on.
  for (auto* one : {&anna, &bo, &cai}) one->send(MessageType::ACCOUNT_HEARTBEAT);
  clock.pass(100);
  EXPECT_EQ(fruitsTaken(), 0u);
  EXPECT_FALSE(cai.expect<LetterUpdate>(MessageType::LETTER_UPDATE).letters.at(0).goods.empty());

  growAndPick({&anna, &bo});
  EXPECT_EQ(fruitsTaken(), fruits);
  // cai still had fruits to pick. Once he leaves, the two who remain have taken all of theirs, and
  // the tree starts anew without waiting for midnight.
  cai.send(MessageType::OATH_DEVOICE);
  clock.pass(100);
  EXPECT_EQ(fruitsTaken(), 0u);
}

}  // namespace
