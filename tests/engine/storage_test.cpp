/*
 * Checks that stored values survive in a JSON file and that several clients can share it. A change
 * stays in memory until saveNow() writes it at once or saveSoon() leaves it to a background write,
 * and each saving adds the client's own changes to what the file holds by then.
 */
#include <gtest/gtest.h>

#include "engine/services/services.h"
#include "tests/support/headless.h"
#include "tests/support/log_capture.h"

TEST(Storage, KeepsValuesOverARestart) {
  TestFolder folder;
  Storage first, second;
  first.open(folder / "storage.json");
  EXPECT_EQ(first.text("name"), "");
  EXPECT_EQ(first.number("name"), 0);
  EXPECT_FALSE(first.flag("name"));
  EXPECT_FALSE(first.has("name"));
  first.text("name", "剑");
  // This is 2 to the 53rd plus 1, which a double cannot hold; a detour through one would give
  // 9007199254740992.
  first.text("stored as text", "9007199254740993");
  first.number("server", -3);
  first.flag("music", true);
  first.flag("gone", true);
  first.remove("gone");
  first.saveNow();
  second.open(folder / "storage.json");
  EXPECT_EQ(second.text("name"), "剑");
  EXPECT_EQ(second.number("stored as text"), 9007199254740993);
  EXPECT_EQ(second.text("server"), "-3");
  EXPECT_TRUE(second.flag("music"));
  EXPECT_FALSE(second.has("gone"));
}

TEST(Storage, TwoClientsKeepEachOthersChanges) {
  TestFolder folder;
  Storage first, second;
  first.open(folder / "storage.json");
  first.text("name", "剑");
  first.flag("music", true);
  first.saveNow();
  second.open(folder / "storage.json");
  first.text("name", "刀");
  first.remove("music");
  first.saveNow();
  // second read the old name and the music flag when it opened the file, but changed neither, so
  // its saving must not bring them back.
  second.number("server", 2);
  second.saveNow();
  first.open(folder / "storage.json");
  EXPECT_EQ(first.text("name"), "刀");
  EXPECT_FALSE(first.has("music"));
  EXPECT_EQ(first.number("server"), 2);
}

TEST(Storage, ADamagedFileIsPutAside) {
  LogCapture log;
  for (const char* damaged : {"{\"name\":", "[1]", "", "\xFF\xFF"}) {
    TestFolder folder;
    files::writeAtomically(folder / "storage.json", damaged);
    Storage storage;
    storage.open(folder / "storage.json");
    EXPECT_FALSE(storage.has("name"));
    EXPECT_EQ(files::readFromDisk(folder / "storage.json.damaged"), damaged);
    storage.number("name", 1);
    storage.saveNow();
    EXPECT_EQ(files::readFromDisk(folder / "storage.json"), "{\"name\":1}");
  }
}

using StorageInAFrame = HeadlessTest;
TEST_F(StorageInAFrame, IsWrittenInTheBackground) {
  for (const char* name : {"a", "b"}) {
    storage().text("name", name);
    storage().saveSoon();
  }
  // Two savings asked for before one frame leave the file with the later value, b.
  app().runFrames(1);
  EXPECT_EQ(files::readFromDisk(files::userFolder() + "/storage.json"), "{\"name\":\"b\"}");
}
