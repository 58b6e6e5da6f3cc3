#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>

// If two events have the same number and the same type of data, each also calls the listeners of the other.
TEST(EventNumbers, AreUnique) {
  std::map<std::string, std::string> names;  // by number
  for (const auto& header : std::filesystem::directory_iterator("src/core/events")) {
    std::ifstream file(header.path());
    for (std::string line; std::getline(file, line);) {  // inline constexpr EventType<int> friend_select{101009};
      size_t close = line.find("};"), open = line.rfind('{', close);
      if (!line.starts_with("inline constexpr ") || line.find("Event") == std::string::npos || close == std::string::npos) continue;
      size_t name = line.rfind(' ', open) + 1;
      auto [other, added] = names.emplace(line.substr(open + 1, close - open - 1), line.substr(name, open - name));
      EXPECT_TRUE(added) << line.substr(name) << " has the number of " << other->second;
    }
  }
  EXPECT_FALSE(names.empty());
}
