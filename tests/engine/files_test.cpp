#include "engine/services/files.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "tests/support/folder.h"
#include "tests/support/heard.h"

TEST(Files, AnUpdatedFileReplacesTheShippedOne) {
  TestFolder folder;
  files::folders(folder / "shipped", folder / "user");
  files::writeWhole(folder / "shipped/res/a.txt", "shipped a");
  files::writeWhole(folder / "shipped/res/b.txt", "shipped b");
  files::writeWhole(folder / "user/update/res/b.txt", "newer b");
  files::writeWhole(folder / "user/update/res/c.txt", "");
  EXPECT_EQ(files::read("res/a.txt"), "shipped a");
  EXPECT_EQ(files::read("res/b.txt"), "newer b");
  EXPECT_EQ(files::read("res/c.txt"), "");
  EXPECT_EQ(files::read("res"), std::nullopt);
  EXPECT_EQ(files::list("res"), (std::vector<std::string>{"a.txt", "b.txt", "c.txt"}));
  EXPECT_FALSE(files::exists("res/d.txt"));
}

TEST(Files, PathsOutsideTheFoldersAreRefused) {
  Heard log;
  TestFolder folder;
  files::folders(folder / "shipped", folder / "user");
  files::writeWhole(folder / "shipped/a", "a");
  files::writeWhole(folder / "secret", "secret");
  for (const char* path : {"", "../secret", "x/../../secret", "res/..", "/etc/passwd", "C:secret", "..\\secret"})
    EXPECT_FALSE(files::below(path) || files::exists(path)) << path;
  EXPECT_FALSE(files::exists(folder / "secret"));
  EXPECT_TRUE(files::below("a..b/..c"));
}

TEST(Files, AFileIsWrittenWholeOrNotAtAll) {
  Heard log;
  TestFolder folder;
  std::string place = folder / "new/folder/a";
  EXPECT_TRUE(files::writeWhole(place, "first"));
  std::filesystem::create_directory(files::aside(place));  // blocks the temporary file
  EXPECT_FALSE(files::writeWhole(place, "second"));
  std::filesystem::create_symlink("/dev/full", files::aside(place));  // a full disk
  EXPECT_FALSE(files::writeWhole(place, "third"));
  EXPECT_EQ(std::filesystem::file_size(place), 5u);
}
