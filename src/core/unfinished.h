#pragma once
// What the player has not done yet today. Features add their entries; the first few are shown as a reminder on log-out.
//
//   unfinished().add(Unfinished::materialCopy, [] { ... return lines; });
#include <functional>
#include <map>
#include <string>
#include <vector>

class Unfinished {
 public:
  enum Source {  // in the order in which they are asked
    openQuests = 1,
    newQuests,
    materialCopy,
    demonCopies,
    arena,
    secondArena,
    vipBoss,
    expedition,
    purgatory,
    treasureHunt,
    defenceCopy,
    guildBoss,
  };
  struct Line {
    std::string text;     // with its line break
    bool first = false;   // stands before all others: the main quest
    bool counted = true;  // takes one of the few places
  };
  using Lines = std::function<std::vector<Line>()>;  // empty = nothing to remind of

  void add(Source source, Lines lines) { sources_[source] = std::move(lines); }
  void clear() { sources_.clear(); }     // when the game ends
  std::string text(int most = 4) const;  // "" = nothing is open

 private:
  std::map<Source, Lines> sources_;
};
Unfinished& unfinished();
