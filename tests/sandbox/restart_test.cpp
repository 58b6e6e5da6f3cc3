// What the sandbox server still knows after it was stopped and started again.
#include <filesystem>

#include "data/model/arena/arena_info.h"
#include "data/static/copies/copy_template.h"
#include "data/static/table/table_loader.h"
#include "engine/base/find.h"
#include "protocol/chaos.h"
#include "protocol/hero.h"
#include "protocol/welfare.h"
#include "protocol/world.h"
#include "sandbox/copies/copies.h"
#include "sandbox/server/store.h"
#include "tests/sandbox/fake_client.h"

namespace {

// Runs a server on a database file, so that a test can stop it and start another one on the same
// data. Whatever a test learns after restart must therefore come from the file. References into
// the old game, such as those from hero(), are invalid once stop has run.
struct Restart : testing::Test {
  void SetUp() override {
    ASSERT_TRUE(loadTables());
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    start(0);
    heroId = anna->enter("anna", "安娜").value().userId;
  }
  void TearDown() override {
    EXPECT_EQ(game->complaints.lines, std::vector<std::string>());
    stop();
    std::filesystem::remove_all(folder);
  }

  void start(int days) {
    game.emplace(folder / "heroes.db");
    clock.emplace(*game);
    // The days are added to the new clock's own time, not to that of the stopped one. Each start
    // also comes a minute later than the one before: restart(3) as the second start adds 3 days
    // and 1 minute. The int64_t keeps long absences from overflowing.
    clock->ms += int64_t{days} * sandbox::World::SECONDS_PER_DAY * 1000 + 60'000 * startCount;
    ++startCount;
    anna.emplace(*clock, sandbox::TRIAL_SERVER);
  }
  // The client uses the clock and the clock uses the game, so they go in reverse order. Afterwards
  // the file can be opened by others.
  void stop() {
    anna.reset();
    clock.reset();
    game.reset();
  }
  void restart(int daysLater = 0) {
    stop();
    start(daysLater);
    anna->login("anna");
    anna->send(MessageType::ACCOUNT_SELECT, {heroId});
    anna->expect(MessageType::LOGIN);
  }
  template <class Request, class Answer>
  Answer ask(Message<Request, Answer> type, const std::type_identity_t<Request>& request = {}) {
    // Lets earlier requests finish and drops their messages, so that the answer returned belongs
    // to this request.
    clock->advance(200);
    anna->dropMessages();
    anna->send(type, request);
    return anna->expect(type);
  }
  sandbox::Hero& hero() { return *game->world.hero(heroId); }

  // Named after the running test, so that tests do not share a database.
  const std::filesystem::path folder =
      std::filesystem::path("build/test/restart") / testing::UnitTest::GetInstance()->current_test_info()->name();
  std::optional<sandbox::Sandbox> game;
  std::optional<Clock> clock;
  std::optional<FakeClient> anna;
  int64_t heroId = 0;
  int startCount = 0;
};

TEST_F(Restart, TheArenaKeepsThePlaceTheTriesAndWhichAwardsWereTaken) {
  constexpr auto KIND = ArenaKind::honour;
  auto weakest = ask(MessageType::ARENA_RANK, {KIND}).entries.back();
  ask(MessageType::ARENA_FIGHT, {.kind = KIND, .userId = weakest.userId, .rank = weakest.rank});
  anna->send(MessageType::ARENA_AWARD, {KIND});
  ask(MessageType::RANK_AWARD_3V3);

  restart();
  auto arena = ask(MessageType::ARENA_INFO, {KIND});
  EXPECT_EQ(arena.rank, weakest.rank);
  EXPECT_EQ(arena.times, ArenaInfo::MAX_ATTEMPTS - 1);
  EXPECT_FALSE(arena.canGainAward);
  // This award was taken before the restart, so the lack of an answer shows that the server
  // remembers it.
  anna->send(MessageType::RANK_AWARD_3V3);
  EXPECT_FALSE(anna->receive(MessageType::RANK_AWARD_3V3));
}

// A sandbox for one player stops when the player closes the game. Closing it by mistake should not cost one of the day's attempts.
TEST_F(Restart, ADungeonCutShortByARestartCostsNoEntryUnlessItHasBroughtSomething) {
  constexpr int ID = CopyId::MATERIAL;
  auto enterMap = [&] {
    anna->expect(MessageType::MAP_ENTER, 3000);
    anna->send(MessageType::MAP_ROUND_INFO);
    clock->advance(100);
  };
  auto enterCopy = [&] {
    anna->send(MessageType::MAP_ENTER, {-1});
    enterMap();
    anna->send(MessageType::ENTER_COPY, {ID});
    enterMap();
  };
  auto entriesLeft = [&] {
    // Looks up the world, the hero and the dungeon on every call, so it still works after a
    // restart has replaced the game.
    return game->world.feature<sandbox::Copies>().entriesLeft(hero(), *allTemplates::copyTemplateList->getTemplate(ID));
  };
  int entries = entriesLeft();
  enterCopy();
  EXPECT_EQ(entriesLeft(), entries - 1);
  restart();
  EXPECT_EQ(entriesLeft(), entries);

  enterCopy();
  auto& copies = game->world.feature<sandbox::Copies>();
  auto& player = *game->world.player(heroId);
  // A single copper coin is enough to make the entry count.
  copies.giveLoot(*copies.runOf(player), player, {sandbox::copper(1)});
  restart();
  EXPECT_EQ(entriesLeft(), entries - 1);
}

// The titles as an older version has stored them.
struct OldTitles {
  std::map<int, int> ends;
  int worn = 0;
  void fields(auto& io) { io(ends, worn); }
};

TEST_F(Restart, AStoredTitleWithAnOldNumberGetsItsNewNumber) {
  constexpr int OLD = 11100, NOW = 111;
  // The server must be stopped while the file is changed. The inner block then closes the store
  // before restart opens it again.
  stop();
  {
    sandbox::Store store(folder / "heroes.db");
    sandbox::RecordCache<OldTitles> titles(store, "titles");
    titles[heroId] = {{{OLD, 0}}, OLD};
    store.save();
  }
  restart();
  auto titles = anna->expect(MessageType::PLAYER_TITLE_INFO).titles;
  auto worn = std::ranges::find(titles, true, &PlayerTitleInfo::Title::worn);
  ASSERT_NE(worn, titles.end());
  EXPECT_EQ(worn->id, NOW);
  EXPECT_FALSE(contains(titles, OLD, &PlayerTitleInfo::Title::id));
}

TEST_F(Restart, DaysAwayCanBeMadeUpForOnce) {
  EXPECT_EQ(ask(MessageType::LOSS_INFO).exp, 0);
  restart(3);
  int lost = ask(MessageType::LOSS_INFO).exp;
  int64_t exp = hero().exp, copper = hero().copper, gold = hero().gold;
  ASSERT_GT(lost, 0);
  // Only the first request may pay. It gives half of the lost experience for copper; a second
  // payment would break the exact sum below.
  for (int time = 0; time < 2; ++time) anna->send(MessageType::LOSS_FETCH, {});
  EXPECT_EQ(ask(MessageType::LOSS_INFO).exp, 0);
  EXPECT_EQ(hero().exp, exp + lost / 2);
  EXPECT_LT(hero().copper, copper);

  constexpr int DAYS_BEFORE = 17;  // the clock shows the 18th of the month
  for (int time = 0; time < 2; ++time) anna->send(MessageType::MONTH_AWARD_SIGN_ALL);
  EXPECT_EQ(std::ssize(ask(MessageType::MONTH_AWARD_INFO).signedDays), DAYS_BEFORE);
  // The 17 missed days cost 20 gold each, 340 in total. The second request finds nothing left to
  // sign, so it must not charge again.
  EXPECT_EQ(hero().gold, gold - 20 * DAYS_BEFORE);
  restart(20);
  EXPECT_TRUE(ask(MessageType::MONTH_AWARD_INFO).signedDays.empty()) << "a new month has begun, in which the player has not signed in yet";
}

}  // namespace
