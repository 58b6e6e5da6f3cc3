// How people come together, and part.
#include "data/static/goods/category_type.h"
#include "data/static/people/bond_templates.h"
#include "data/static/table/table_loader.h"
#include "protocol/bonds.h"
#include "protocol/chaos.h"
#include "protocol/system.h"
#include "protocol/team.h"
#include "sandbox/bonds/marriages.h"
#include "sandbox/bonds/oaths.h"
#include "sandbox/copies/copies.h"
#include "sandbox/friends/friends.h"
#include "tests/sandbox/walker.h"

namespace {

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
};

TEST_F(Company, OfTwoSuitorsBothAreAnsweredAndTheRingIsTheOneThatWasShown) {
  bo.send(MessageType::MARRY_REQUEST, MarryRequest{anna.id, 2});
  bo.send(MessageType::MARRY_REQUEST, MarryRequest{anna.id, 1});
  cai.send(MessageType::MARRY_REQUEST, MarryRequest{anna.id, 3});
  EXPECT_EQ(cai.expect<MarryResult>(MessageType::MARRY_REQUEST).code, MarryResult::sent);
  EXPECT_EQ(anna.expect<MarryProposalRecord>(MessageType::MARRY_REPLEY).type, 2);
  EXPECT_FALSE(anna.hear<MarryProposalRecord>(MessageType::MARRY_REPLEY)) << "one after the other";
  anna.send(MessageType::MARRY_REPLEY, MarryAnswer{true, 2, bo.id});
  EXPECT_EQ(cai.expect<MarryResult>(MessageType::MARRY_REQUEST).code, MarryResult::taken);
  auto& marriages = world.topic<sandbox::Marriages>();
  EXPECT_EQ(std::pair(marriages.partnerOf(anna.id), marriages.gradeOf(anna.id)), std::pair(bo.id, 2));
}

TEST_F(Company, OneOfTheFolkTakesAllWhoAsk) {
  auto& her = *std::ranges::find_if(world.folk.roster(), [](auto& one) { return !one.sex() && one.level >= 70; });
  for (auto* suitor : {&bo, &cai}) {
    world.topic<sandbox::Friends>().befriend(suitor->id, her.id);
    suitor->send(MessageType::MARRY_REQUEST, MarryRequest{her.id, 1});
  }
  clock.pass(3000);
  for (auto* suitor : {&bo, &cai}) EXPECT_EQ(world.topic<sandbox::Marriages>().partnerOf(suitor->id), her.id);
}

TEST_F(Company, WhoLeavesAnOathTakesNothingFromTheTreeAndTheLastOneIsFree) {
  anna.send(MessageType::OATH_REQUEST, OathRequest{bo.id, cai.id, 1, "三友"});
  clock.pass(100);
  for (auto* friendOfHers : {&bo, &cai}) friendOfHers->send(MessageType::OATH_REPLAY, OathAnswer{anna.id, true});
  clock.pass(100);
  anna.send(MessageType::TAOYUAN_UPDATE);
  anna.send(MessageType::OATH_DEVOICE);
  clock.pass(100);
  cai.forget();
  cai.send(MessageType::TAOYUAN_INFO);
  int growth = 0;
  for (auto& member : cai.expect<TaoYuanRecord>(MessageType::TAOYUAN_INFO).members) growth += member.contribution;
  EXPECT_GT(growth, 0);

  int copper = world.hero(cai.id)->copper;
  bo.send(MessageType::OATH_DEVOICE);
  clock.pass(100);
  EXPECT_TRUE(world.topic<sandbox::Oaths>().membersWith(cai.id).empty());
  EXPECT_EQ(world.hero(cai.id)->copper, copper);
}

TEST_F(Company, ThePeachTreeGrowsAnewWhenNobodyHasAFruitLeftOnIt) {
  constexpr int WATERINGS = 30;
  anna.send(MessageType::OATH_REQUEST, OathRequest{bo.id, cai.id, 1, "三友"});
  clock.pass(100);
  for (auto* friendOfHers : {&bo, &cai}) friendOfHers->send(MessageType::OATH_REPLAY, OathAnswer{anna.id, true});
  clock.pass(100);
  world.give(*world.player(anna.id), {{CategoryType::TAOYUAN_GANLU, WATERINGS * TaoYuanTemplateList::DEW_A_WATERING}});
  for (int i = 0; i < WATERINGS; ++i) anna.send(MessageType::TAOYUAN_UPDATE);
  for (auto& fruit : allTemplates::taoYuanTemplateList->getTemplates())
    for (auto* picker : {&anna, &bo}) picker->send(MessageType::TAOYUAN_PICK, TaoYuanPickRequest{fruit.id});
  clock.pass(100);
  auto fruitsTaken = [this] {
    anna.forget();
    anna.send(MessageType::TAOYUAN_INFO);
    return anna.expect<TaoYuanRecord>(MessageType::TAOYUAN_INFO).taken.size();
  };
  EXPECT_EQ(fruitsTaken(), allTemplates::taoYuanTemplateList->getTemplates().size()) << "the third has his still";
  cai.send(MessageType::OATH_DEVOICE);
  clock.pass(100);
  EXPECT_EQ(fruitsTaken(), 0u);
}

TEST_F(Company, FriendsWhoInviteEachOtherBecomeOneTeam) {
  bo.send(MessageType::INVITE_FRIEND_3V3, InviteFriend3V3Request{cai.id, 2});
  cai.send(MessageType::INVITE_FRIEND_3V3, InviteFriend3V3Request{bo.id, 2});
  bo.send(MessageType::BEGIN_MATCH_3V3);
  clock.pass(100);
  bo.send(MessageType::INVITE_REQUEST_3V3, InviteAnswer3V3{cai.id, InviteAnswer3V3::accept, 2});
  EXPECT_EQ(cai.expect<InviteRequest3V3>(MessageType::INVITE_REQUEST_3V3).result, InviteRequest3V3::joined);
  clock.pass(5000);
  EXPECT_FALSE(world.topic<sandbox::Copies>().runOf(*world.player(cai.id))) << "what he searched alone is over";
}

TEST_F(Company, InvitationsEndForWhoKeepsRefusingOneAndTheSame) {
  auto refuse = [&](Walker& inviter) {
    inviter.send(MessageType::TEAM_INVITE, TeamInviteRequest{SERVER, "安娜"});
    clock.pass(100);
    anna.send(MessageType::TEAM_RESPONSE, TeamResponseRequest{false, inviter.id});
    return anna.hear<TeamChangeSetting>(MessageType::TEAM_CHANGE_SETTING, 200).has_value();
  };
  for (auto* inviter : {&bo, &cai, &bo, &bo}) EXPECT_FALSE(refuse(*inviter));
  EXPECT_TRUE(refuse(bo));
}

TEST_F(Company, NoDuelBeginsForWhoHasLostHisLineMeanwhile) {
  bo.send(MessageType::ZX_MATCH_BEGIN);
  clock.pass(1000);
  Visitor again{clock, SERVER};
  again.login("bo", bo.id);
  again.send(MessageType::MAP_ENTER, MapEnterRequest{-1});
  again.send(MessageType::MAP_ROUND_INFO);
  clock.pass(5000);
  EXPECT_FALSE(world.topic<sandbox::Copies>().runOf(*world.player(bo.id)));
}

}  // namespace
