// What the sandbox server still knows after it was stopped and started again.
#include <filesystem>

#include "data/model/arena/arena_info.h"
#include "data/static/copies/copy_template.h"
#include "data/static/table/table_loader.h"
#include "engine/base/find.h"
#include "protocol/chaos.h"
#include "protocol/hero.h"
#include "protocol/outfits.h"
#include "protocol/welfare.h"
#include "protocol/world.h"
#include "sandbox/copies/copies.h"
#include "sandbox/server/store.h"
#include "tests/sandbox/fake_client.h"
#include "tests/support/folder.h"

namespace {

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
    clock->ms += int64_t{days} * sandbox::World::SECONDS_PER_DAY * 1000 + 60'000 * startCount;
    ++startCount;
    anna.emplace(*clock, sandbox::TRIAL_SERVER);
  }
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
    clock->advance(200);
    anna->dropMessages();
    anna->send(type, request);
    return anna->expect(type);
  }
  sandbox::Hero& hero() { return *game->world.hero(heroId); }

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
  for (int time = 0; time < 2; ++time) anna->send(MessageType::LOSS_FETCH, {});
  EXPECT_EQ(ask(MessageType::LOSS_INFO).exp, 0);
  EXPECT_EQ(hero().exp, exp + lost / 2);
  EXPECT_LT(hero().copper, copper);

  constexpr int DAYS_BEFORE = 17;  // the clock shows the 18th of the month
  for (int time = 0; time < 2; ++time) anna->send(MessageType::MONTH_AWARD_SIGN_ALL);
  EXPECT_EQ(std::ssize(ask(MessageType::MONTH_AWARD_INFO).signedDays), DAYS_BEFORE);
  EXPECT_EQ(hero().gold, gold - 20 * DAYS_BEFORE);
  restart(20);
  EXPECT_TRUE(ask(MessageType::MONTH_AWARD_INFO).signedDays.empty()) << "a new month has begun, in which the player has not signed in yet";
}

// After a power cut, the latest changes are still in a second file, the write-ahead log.
TEST(Database, IsCompleteInEachCopyOfItsFiles) {
  const TestFolder folder;
  auto copy = [&](const char* from, const char* to) {
    std::filesystem::copy_file(folder / from, folder / to, std::filesystem::copy_options::overwrite_existing);
  };
  auto heroesIn = [&](const char* file) {
    sandbox::Database database(folder / file);
    std::string names;
    for (auto rows = database.rows("select name from hero"); rows.next();) names += rows.text(0) + ' ';
    return names;
  };
  sandbox::Database world(folder / "world");
  world.runScript("create table hero (name); insert into hero values ('anna');");
  world.checkpoint();
  copy("world", "backup");
  world.runScript("insert into hero values ('bert')");
  world.checkpoint();
  world.runScript("insert into hero values ('carl')");
  for (const char* to : {"cut", "backup"}) copy("world-wal", (std::string(to) + "-wal").c_str());
  copy("world", "cut");
  copy("world", "alone");
  EXPECT_EQ(heroesIn("cut"), "anna bert carl ");
  EXPECT_EQ(heroesIn("alone"), "anna bert ");
  EXPECT_EQ(heroesIn("backup"), "anna ") << "the log beside the backup belongs to a later version of the file, and is put aside";
  EXPECT_TRUE(std::filesystem::exists(folder / "backup-wal.old"));

  sandbox::Database reader(folder / "world");
  reader.runScript("begin; select * from hero;");
  world.runScript("insert into hero values ('emil')");
  EXPECT_FALSE(world.checkpoint());
  for (const char* end : {"", "-wal"}) copy(("world" + std::string(end)).c_str(), ("read" + std::string(end)).c_str());
  EXPECT_EQ(heroesIn("read"), "anna bert carl emil ");

  for (const char* to : {"home", "away"}) copy("alone", to);
  const sandbox::Database home(folder / "home");
  sandbox::Database away(folder / "away");
  away.runScript("insert into hero values ('dora')");
  copy("home", "mixed");
  copy("away-wal", "mixed-wal");
  EXPECT_EQ(heroesIn("mixed"), "anna bert ") << "the log beside the file belongs to another copy, although both are equally old";
}

// A sandbox that still runs must not go on with a file that the player has deleted, or has replaced by a backup.
TEST(Database, KnowsWhetherItsFileIsStillThere) {
  const TestFolder folder;
  sandbox::Database world(folder / "world");
  world.runScript("create table hero (name)");
  world.checkpoint();
  EXPECT_TRUE(world.hasItsFile());
  std::filesystem::copy_file(folder / "world", folder / "backup");
  std::filesystem::last_write_time(folder / "backup", {});
  std::filesystem::rename(folder / "backup", folder / "world");
  EXPECT_FALSE(world.hasItsFile());
  std::filesystem::remove(folder / "world");
  EXPECT_FALSE(world.hasItsFile());
}

}  // namespace
