#pragma once
// The random name generator for hero creation.
#include <array>
#include <string>
#include <string_view>
#include <vector>

class RandomNameInfo {
 public:
  RandomNameInfo();                              // reads the file of names
  std::string getRandomName(bool isMale) const;  // "" if there are no names

 private:
  struct Names {
    std::vector<std::string> family, given;
  };
  std::array<Names, 2> names_;
};
