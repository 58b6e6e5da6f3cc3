// What all server features of the sandbox rely on: prices, gifts, stored records, daily limits and counted actions.
#include "protocol/hero.h"
#include "protocol/item_uses.h"
#include "protocol/system.h"
#include "sandbox/bag/bag.h"
#include "sandbox/kept.h"
#include "tests/sandbox/small_world.h"
#include "tests/sandbox/walker.h"

namespace {

using sandbox::Player;

// A server feature for these tests: once a day, heroes can buy attack power for copper.
struct Trainer : sandbox::Topic {
  static constexpr int TRAIN = 31999, PRICE = 600;
  // Lessons are kept for good, while the mark below lasts for one day. Both use the same name.
  sandbox::PerHero<int> lessons{world, "trainer"};
  sandbox::PerDay<bool> taught{world, "trainer"};
  int deeds = 0;

  explicit Trainer(sandbox::World& theWorld) : Topic(theWorld) { on(TRAIN, &Trainer::train); }
  // The order matters: the day's limit is checked first, then the price is paid, and only then is
  // the lesson marked and counted. A hero who cannot pay thus keeps the day's chance.
  void train(Player& player) {
    if (taught.read(player.id)) return world.refuse(player, "明天再来");
    if (!world.pay(player, {sandbox::copper(PRICE)})) return;
    taught[player.id] = true;
    ++lessons[player.id];
    // Sends the hero's new powers to the client, since a lesson changes the attack.
    world.refresh(player);
  }
  // Counts requests that were carried out; refused ones must not arrive here.
  void did(Player&, const sandbox::Deed& deed) override { deeds += deed.kind == TRAIN; }
  void addPowers(const sandbox::Hero& hero, sandbox::Attributes& sum) override {
    sum.add(PropertyType::NORMAL_ATTACK, 7 * lessons.read(hero.id));
  }
};

// The order of the members matters: the folder must exist before the database in it is opened, and
// it is removed after the sandbox has closed.
struct Topics : testing::Test, SmallWorld {
  TestFolder folder;
  sandbox::Sandbox game{folder / "heroes.db"};
  Clock clock{game};
  sandbox::World& world = game.world;
  Trainer& trainer = world.topic<Trainer>();
  Walker idler{clock, "bo", "阿波"}, anna{clock, "anna", "安娜"};  // bo does nothing, which must not keep anna from being saved
  Player& player = *world.player(anna.id);
};

TEST_F(Topics, AnAnsweredRequestIsSavedWhileTheSandboxStillRuns) {
  int attack = player.powers.attack;
  anna.send(Trainer::TRAIN);
  EXPECT_EQ(anna.expect<UpdateUserInfo>(MessageType::UPDATE_USER_INFO).attack, attack + 7);

  // A second sandbox on the same database, while the first is still running, sees just what has
  // been saved by now.
  sandbox::Sandbox next(folder / "heroes.db");
  // Without the trainer this sandbox would not add the 7 points for the lesson.
  next.world.topic<Trainer>();
  auto* kept = next.world.heroNamed("安娜");
  ASSERT_TRUE(kept);
  EXPECT_EQ(kept->copper, 1000 - Trainer::PRICE);
  EXPECT_EQ(next.world.bag.count(*kept, POTION), 10);
  EXPECT_EQ(next.world.powers(*kept).attack, attack + 7);
}

TEST_F(Topics, DailyLimitsEndAtMidnightAndRefusedRequestsAreNotCounted) {
  anna.send(Trainer::TRAIN);
  clock.pass(1000);
  anna.send(Trainer::TRAIN);
  EXPECT_EQ(anna.expect<SysMess>(MessageType::SYS_MESS).text, "明天再来");
  // Exactly the next midnight, the first second of the new day. The cast keeps the product from
  // overflowing an int.
  clock.ms = (int64_t{world.midnight()} + sandbox::World::DAY) * 1000;
  anna.send(Trainer::TRAIN);
  // The first lesson left 400 of 1000 copper, too little for 600. That the price is the reason for
  // the refusal shows that the day's limit has ended, as it is checked first.
  EXPECT_TRUE(anna.expect<SysMess>(MessageType::SYS_MESS).text.ends_with("不足"));
  EXPECT_EQ(trainer.deeds, 1);
}

TEST_F(Topics, APriceIsPaidCompletelyOrNotAtAll) {
  player.hero.boundGold = 30;
  // Each entry could be paid alone, but the two ask for 12 potions and the hero has 10. The copper
  // must stay untouched too.
  EXPECT_FALSE(world.pay(player, {sandbox::copper(1), {POTION, 6}, {POTION, 6}}));
  // The 30 bound gold leave 1 of the 31 to be paid in gold, which makes 101 of the 100 there are.
  EXPECT_FALSE(world.pay(player, {sandbox::gold(100), sandbox::anyGold(31)}));
  EXPECT_FALSE(world.pay(player, {sandbox::copper(-5)}));
  // Bound gold goes first: 30 of it and 20 gold. Just those 20 count as spent.
  EXPECT_TRUE(world.pay(player, {sandbox::anyGold(50), {POTION, 6}}));
  auto& hero = player.hero;
  EXPECT_EQ(std::tuple(hero.gold, hero.boundGold, hero.copper, hero.spent, world.owns(hero, POTION)), std::tuple(80, 0, 1000, 20, 4));
}

TEST_F(Topics, WhatTheBagCannotHoldIsMailed) {
  world.give(player, {{SWORD, player.hero.bagSize + 1}});
  // The potions fill one place and each sword needs its own, so two of the swords do not fit.
  EXPECT_EQ(world.owns(player.hero, SWORD), player.hero.bagSize - 1);
  EXPECT_NE(anna.expect<SysMess>(MessageType::SYS_MESS).text.find("邮件"), std::string::npos);
}

TEST_F(Topics, NeitherARefusedUseNorSortingTheBagLosesAnything) {
  world.give(player, {{SWORD, 3}, {POTION, 150}});
  // Compares amounts and not places, since sorting may move things.
  auto goods = [&] { return std::pair(world.owns(player.hero, SWORD), world.owns(player.hero, POTION)); };
  auto before = goods();
  player.level = 2;
  anna.send(MessageType::GOODS_USE, GoodsUseRequest{sandbox::Bag::FIRST + 1});  // a sword
  anna.send(MessageType::ITEM_ARRANGE);
  clock.pass(100);
  EXPECT_EQ(goods(), before);
}

TEST(DatabaseDeathTest, EndsWhenTheDiskIsFull) {
  TestFolder folder;
  sandbox::Database full(folder / "full.db");
  full.script("create table note (text text); pragma max_page_count = 3;");
  // The text needs far more than three pages. The statement runs in a child process, so the exit
  // does not end the test program.
  EXPECT_EXIT(full.run("insert into note values (?)", std::string(99'999, 'x')), testing::ExitedWithCode(1), "full");
}

// The old record ends before the new field, so the reader must leave the default of 3. The second
// record is checked because it would be read wrongly if the first had taken bytes beyond its end.
TEST(Keeper, ARecordWithANewFieldKeepsTheFieldsDefault) {
  struct Old {
    int level = -4;
    std::set<std::string> names{"甲", ""};
  };
  struct Before : Old {
    void fields(sandbox::KeepWriter& io) { io(level, names); }
  };
  struct Grown {
    int level = 0, stars = 3;
    std::set<std::string> names;
    // The new field comes last, as fields are told apart by their order.
    void fields(sandbox::KeepReader& io) { io(level, names, stars); }
  };
  sandbox::KeepWriter out;
  out.field(std::map<int, Before>{{1, {}}, {2, {}}});
  std::map<int, Grown> all;
  sandbox::KeepReader(out.bytes).field(all);
  EXPECT_EQ(std::tie(all.at(2).level, all.at(2).names, all.at(2).stars), std::tuple(-4, Old().names, 3));
}

}  // namespace
