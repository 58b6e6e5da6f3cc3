// What all server features of the sandbox rely on: prices, gifts, stored records, daily limits and counted actions.
#include "protocol/hero.h"
#include "protocol/system.h"
#include "sandbox/bag/bag.h"
#include "sandbox/saved_data.h"
#include "tests/sandbox/fake_player.h"
#include "tests/sandbox/small_world.h"

namespace {

using sandbox::Player;

// A server feature for these tests: once a day, heroes can buy attack power for copper.
struct Trainer : sandbox::Feature {
  static constexpr ClientMessage<NoFields> TRAIN{31999};
  static constexpr int PRICE = 600;
  // `lessons` lasts and feeds the attack bonus; `hadLesson` is forgotten at midnight and only bars
  // a second lesson on the same day.
  sandbox::PerHero<int> lessons{world, "trainer"};
  sandbox::PerDay<bool> hadLesson{world, "trainer"};
  int deeds = 0;

  explicit Trainer(sandbox::World& theWorld) : Feature(theWorld) { on(TRAIN, &Trainer::train); }
  void train(Player& player) {
    // The limit is checked before the price is taken, and both records change only after the
    // payment, so a refused request costs nothing and leaves the day's lesson open.
    if (hadLesson.read(player.id)) return world.refuse(player, "明天再来");
    if (!world.pay(player, {sandbox::copper(PRICE)})) return;
    hadLesson[player.id] = true;
    ++lessons[player.id];
    world.refreshHero(player);
  }
  // Adds 1 for a deed of the kind TRAIN and 0 for others.
  void onDeed(Player&, const sandbox::Deed& deed) override { deeds += deed.kind == TRAIN; }
  void addAttributes(const sandbox::Hero& hero, sandbox::Attributes& sum) override {
    sum.add(PropertyType::NORMAL_ATTACK, 7 * lessons.read(hero.id));
  }
};

struct Features : testing::Test, SmallWorld {
  // Declared before the game, so that the folder outlives the database in it.
  TestFolder folder;
  sandbox::Sandbox game{folder / "heroes.db"};
  Clock clock{game};
  sandbox::World& world = game.world;
  Trainer& trainer = world.feature<Trainer>();
  FakePlayer idler{clock, "bo", "阿波"}, anna{clock, "anna", "安娜"};  // bo does nothing, which must not keep anna from being saved
  Player& player = *world.player(anna.id);
};

TEST_F(Features, AnAnsweredRequestIsSavedWhileTheSandboxStillRuns) {
  int attack = player.powers.attack;
  anna.send(Trainer::TRAIN);
  EXPECT_EQ(anna.expect(MessageType::UPDATE_USER_INFO).attack, attack + 7);

  // A second sandbox reads the same file while the first still runs, so it sees just what has been
  // written already.
  sandbox::Sandbox next(folder / "heroes.db");
  // Without this feature, the new world would not add the 7 points for the lesson.
  next.world.feature<Trainer>();
  auto* savedHero = next.world.heroNamed("安娜");
  ASSERT_TRUE(savedHero);
  EXPECT_EQ(savedHero->copper, 1000 - Trainer::PRICE);
  EXPECT_EQ(next.world.bag.count(*savedHero, POTION), 10);
  EXPECT_EQ(next.world.powers(*savedHero).attack, attack + 7);
}

TEST_F(Features, DailyLimitsEndAtMidnightAndRefusedRequestsAreNotCounted) {
  anna.send(Trainer::TRAIN);
  clock.advance(1000);
  anna.send(Trainer::TRAIN);
  EXPECT_EQ(anna.expect(MessageType::SYS_MESS).text, "明天再来");
  clock.ms = secondsSince1970(world.endOfToday()) * 1000;
  // The first lesson left 1000 - 600 = 400 copper. A complaint about the price shows that the
  // daily limit no longer applies, since that is checked first. Of three requests, one counts as a
  // deed.
  anna.send(Trainer::TRAIN);
  EXPECT_TRUE(anna.expect(MessageType::SYS_MESS).text.ends_with("不足"));
  EXPECT_EQ(trainer.deeds, 1);
}

TEST_F(Features, APriceIsPaidCompletelyOrNotAtAll) {
  player.hero.boundGold = 30;
  // Each entry alone is covered by the 10 potions, but together they ask for 12.
  EXPECT_FALSE(world.pay(player, {sandbox::copper(1), {POTION, 6}, {POTION, 6}}));
  // The hero has 100 gold and 30 bound gold, 1 less than the 131 asked for in all.
  EXPECT_FALSE(world.pay(player, {sandbox::gold(100), sandbox::anyGold(31)}));
  EXPECT_FALSE(world.pay(player, {sandbox::copper(-5)}));
  // Bound gold goes first: 30 of the 50 come from it and 20 from gold, which leaves 80 and counts
  // 20 as spent.
  EXPECT_TRUE(world.pay(player, {sandbox::anyGold(50), {POTION, 6}}));
  auto& hero = player.hero;
  EXPECT_EQ(std::tuple(hero.gold, hero.boundGold, hero.copper, hero.spentGold, world.countOwned(hero, POTION)),
            std::tuple(80, 0, 1000, 20, 4));
}

}  // namespace
