#pragma once
// Feeds broken data to everything that reads data from outside. A target has a name, some good samples and a function that reads them:
//
//   static Fuzz sheets("sheets", {R"({"image":"a.png","frames":{"x":[0,0,2,2]}})"}, [](std::string_view bytes) { readSheet(bytes); });
//
// The samples are read whole, truncated at every byte, and for a few seconds with random changes. A target fails after a crash, a hang, a
// sanitizer report or a failed EXPECT. The input is then printed; add it as hex("...") to the samples, so that it is always tried.
// The environment variables FUZZ_SEED and FUZZ_SECONDS set the seed and the duration of the random changes. Without FUZZ_SECONDS, their
// number is limited too.
#include <functional>
#include <string>
#include <string_view>
#include <vector>

struct Fuzz {
  using Reader = std::function<void(std::string_view bytes)>;
  Fuzz(const char* name, std::vector<std::string> samples, void (*read)(std::string_view bytes));
  // `begin` makes one reader for all inputs, which can keep its objects from one input to the next.
  Fuzz(const char* name, std::vector<std::string> samples, Reader (*begin)());
};

std::string hex(std::string_view digits);  // converts hexadecimal digits to bytes; spaces are ignored
