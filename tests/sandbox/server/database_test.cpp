/*
 * Checks that saved data survives what can happen to its files: copies taken between two
 * checkpoints, a log that lies beside the wrong file, a file that is replaced or deleted, and a
 * full disk. These tests work on real SQLite files in a temporary folder. The last test needs no
 * file: it writes records to bytes in memory and reads them back as a type with one more field.
 */
#include "sandbox/server/database.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "sandbox/saved_data.h"
#include "tests/support/folder.h"

namespace {

// After a power cut, the latest changes are still in a second file, the write-ahead log.
TEST(Database, IsCompleteInEachCopyOfItsFiles) {
  const TestFolder folder;
  auto copy = [&](const char* from, const char* to) {
    std::filesystem::copy_file(folder / from, folder / to, std::filesystem::copy_options::overwrite_existing);
  };
  // Opening the copy is part of the check, because a log beside it is then either read or put
  // aside.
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
  // No checkpoint follows, so this row is only in the log. The copy with its log therefore has
  // three names, and the one without it has two.
  world.runScript("insert into hero values ('carl')");
  for (const char* to : {"cut", "backup"}) copy("world-wal", (std::string(to) + "-wal").c_str());
  copy("world", "cut");
  copy("world", "alone");
  EXPECT_EQ(heroesIn("cut"), "anna bert carl ");
  EXPECT_EQ(heroesIn("alone"), "anna bert ");
  EXPECT_EQ(heroesIn("backup"), "anna ") << "the log beside the backup belongs to a later version of the file, and is put aside";
  EXPECT_TRUE(std::filesystem::exists(folder / "backup-wal.old"));

  sandbox::Database reader(folder / "world");
  // The open transaction holds on to its view of the data, so the next checkpoint cannot finish
  // and has to report that.
  reader.runScript("begin; select * from hero;");
  world.runScript("insert into hero values ('emil')");
  EXPECT_FALSE(world.checkpoint());
  for (const char* end : {"", "-wal"}) copy(("world" + std::string(end)).c_str(), ("read" + std::string(end)).c_str());
  EXPECT_EQ(heroesIn("read"), "anna bert carl emil ");

  // Two equal copies part ways here: only one gets another row, and its log is then laid beside
  // the file of the other.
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
  // The new file has the right name and the same contents, so looking for the name alone would not
  // notice the exchange.
  std::filesystem::rename(folder / "backup", folder / "world");
  EXPECT_FALSE(world.hasItsFile());
  std::filesystem::remove(folder / "world");
  EXPECT_FALSE(world.hasItsFile());
}

// A limit on pages plays the part of the full disk. With SQLite's default pages of 4096 bytes,
// three pages hold 12,288 bytes, far less than the 99,999 of the text.
TEST(DatabaseDeathTest, EndsWhenTheDiskIsFull) {
  TestFolder folder;
  sandbox::Database full(folder / "full.db");
  full.runScript("create table note (text text); pragma max_page_count = 3;");
  EXPECT_EXIT(full.run("insert into note values (?)", std::string(99'999, 'x')), testing::ExitedWithCode(1), "full");
}

TEST(Keeper, ARecordWithANewFieldKeepsTheFieldsDefault) {
  // These defaults differ from those of the type that reads them, so a level of -4 can only come
  // from the saved bytes.
  struct Old {
    int level = -4;
    std::set<std::string> names{"甲", ""};
  };
  struct Before : Old {
    void fields(sandbox::RecordWriter& io) { io(level, names); }
  };
  struct Grown {
    int level = 0, stars = 3;
    std::set<std::string> names;
    // The new field is declared second but is read last. The order in this call is the one that
    // counts.
    void fields(sandbox::RecordReader& io) { io(level, names, stars); }
  };
  sandbox::RecordWriter out;
  // With two records, the second is found only if reading the first stops at its proper end.
  out.field(std::map<int, Before>{{1, {}}, {2, {}}});
  std::map<int, Grown> all;
  sandbox::RecordReader(out.bytes).field(all);
  EXPECT_EQ(std::tie(all.at(2).level, all.at(2).names, all.at(2).stars), std::tuple(-4, Old().names, 3));
}

}  // namespace
