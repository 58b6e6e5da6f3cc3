#include "engine/services/files.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "tests/support/folder.h"
#include "tests/support/log_capture.h"

TEST(Files, AnUpdatedFileReplacesTheShippedOne) {
  TestFolder folder;
  files::setFolders(folder / "shipped", folder / "user");
  files::writeAtomically(folder / "shipped/res/a.txt", "shipped a");
  files::writeAtomically(folder / "shipped/res/b.txt", "shipped b");
  files::writeAtomically(folder / "user/update/res/b.txt", "newer b");
  files::writeAtomically(folder / "user/update/res/c.txt", "");
  EXPECT_EQ(files::read("res/a.txt"), "shipped a");
  EXPECT_EQ(files::read("res/b.txt"), "newer b");
  EXPECT_EQ(files::read("res/c.txt"), "");
  EXPECT_EQ(files::read("res"), std::nullopt);
  EXPECT_EQ(files::list("res"), (std::vector<std::string>{"a.txt", "b.txt", "c.txt"}));
  EXPECT_FALSE(files::exists("res/d.txt"));
}

TEST(Files, PathsOutsideTheFoldersAreRefused) {
  LogCapture log;
  TestFolder folder;
  files::setFolders(folder / "shipped", folder / "user");
  files::writeAtomically(folder / "shipped/a", "a");
  files::writeAtomically(folder / "secret", "secret");
  for (const char* path : {"", "../secret", "x/../../secret", "res/..", "/etc/passwd", "C:secret", "..\\secret"}) {
    EXPECT_FALSE(files::isSafePath(path)) << path;
    EXPECT_FALSE(files::exists(path)) << path;
  }
  EXPECT_FALSE(files::exists(folder / "secret"));
  EXPECT_TRUE(files::isSafePath("a..b/..c"));
}

TEST(Files, AFileIsWrittenWholeOrNotAtAll) {
  LogCapture log;
  TestFolder folder;
  std::string place = folder / "new/folder/a";
  EXPECT_TRUE(files::writeAtomically(place, "first"));
  std::filesystem::create_directory(files::temporaryPath(place));  // blocks the temporary file
  EXPECT_FALSE(files::writeAtomically(place, "second"));
  std::filesystem::create_symlink("/dev/full", files::temporaryPath(place));  // a full disk
  EXPECT_FALSE(files::writeAtomically(place, "third"));
  EXPECT_EQ(std::filesystem::file_size(place), 5u);
}
