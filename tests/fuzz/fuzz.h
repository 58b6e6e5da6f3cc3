#pragma once
// Whatever reads data from outside meets broken data here. A target is a name, some good samples and the reader:
//
//   static Fuzz sheets("sheets", {R"({"image":"a.png","frames":{"x":[0,0,2,2]}})"}, [](std::string_view bytes) { readSheet(bytes); });
//
// The samples go in whole, cut at every byte, and changed in many small ways for a few seconds. A target fails when it
// crashes, hangs, upsets a sanitizer or an EXPECT; the input is then printed, and hex(...) makes it a sample for good.
// FUZZ_SEED and FUZZ_SECONDS change the run.
#include <functional>
#include <string>
#include <string_view>
#include <vector>

struct Fuzz {
  using Reader = std::function<void(std::string_view bytes)>;
  Fuzz(const char* name, std::vector<std::string> samples, void (*read)(std::string_view bytes));
  Fuzz(const char* name, std::vector<std::string> samples, Reader (*begin)());  // a reader that holds what it needs for the whole run
};

std::string hex(std::string_view digits);  // the bytes that they stand for; spaces are left out
