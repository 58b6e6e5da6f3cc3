#pragma once
// Registers an end-to-end scenario of the tour. A file in scenarios/ is named after its feature and may hold several:
//
//   SCENARIO(bag) { ... }
//   SCENARIO(first_steps, .server = Start::first, .career = 5) { ... }
#include <source_location>
#include <string>
#include <vector>

namespace tour {

using SourceLine = std::source_location;  // a line in a scenario's source; the report of a failed step names it

inline constexpr const char *HERO = "云游客", *PASSWORD = "on the road";

struct Start {
  enum Server { first = 1, trial = 2 };
  Server server = trial;
  int career = 1;
  bool keepPopUps = false;  // leaves the pop-ups open that appear by themselves when the hero enters the world
  bool atSplash = false;    // begins at the splash screen; the scenario has to log in
  bool isLong = false;      // takes minutes, and therefore begins before the others
  bool onRequest = false;   // is played only if its name or feature is given
};

struct Scenario {
  std::string name, feature;
  Start start;
  void (*play)();

  static bool add(const char* name, const char* file, Start start, void (*play)());
  static const std::vector<Scenario>& all();
};

}  // namespace tour

#define SCENARIO(name, ...)                                                                                             \
  static void play_##name();                                                                                            \
  [[maybe_unused]] static const bool added_##name = ::tour::Scenario::add(#name, __FILE__, {__VA_ARGS__}, play_##name); \
  static void play_##name()
