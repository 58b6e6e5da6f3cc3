/*
 * Runs the parser of the command line on one good and five bad lists of words and looks for a part
 * of the expected message in its error. It also checks that a game's title becomes a usable name
 * for a single folder.
 */
#include "boot/command_line.h"

#include <gtest/gtest.h>

#include <vector>

#include "boot/play.h"

TEST(CommandLine, TellsWhatIsWrong) {
  struct Case {
    std::vector<const char*> words;
    const char* error;
  };
  for (const Case& each : std::initializer_list<Case>{{{"--size", "1280x720", "--data", "/game"}, ""},
                                                      {{"--sise", "1"}, "no option"},
                                                      {{"--data"}, "needs a value"},
                                                      {{"--size", "1280"}, "width and a height"},
                                                      {{"--size", "0x0"}, "width and a height"},
                                                      {{"--size", "1280x720p"}, "width and a height"}}) {
    std::vector<const char*> words = {"client"};
    words.insert(words.end(), each.words.begin(), each.words.end());
    CommandLine line(static_cast<int>(words.size()), const_cast<char**>(words.data()));
    // An empty text is found in any string, so for the good case the next line does the real
    // check.
    EXPECT_NE(line.error.find(each.error), std::string::npos) << line.error;
    EXPECT_EQ(line.error.empty(), !*each.error);
  }
}

TEST(Title, NamesAFolderOfItsOwn) {
  for (auto [title, folder] : {std::pair{"云海问道", "云海问道"}, {"Tom/Jerry", "Tom_Jerry"}, {"..", "_."}})
    EXPECT_EQ(settingsFolder(title), folder);
  std::string longest;
  // This letter takes three bytes in UTF-8, so the title has 900 bytes, while common file systems
  // allow 255 for a name.
  for (int i = 0; i < 300; ++i) longest += "云";
  EXPECT_LT(settingsFolder(longest).size(), 256u);
}
