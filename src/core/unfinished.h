#pragma once
// Tasks that the player has not done yet today. Features add their entries; the first few are shown as a reminder on log-out.
//
//   unfinished().add(Unfinished::materialCopy, [] { ... return lines; });
#include <functional>
#include <map>
#include <string>
#include <vector>

class Unfinished {
 public:
  enum Source {  // in the order in which they are listed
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
    std::string text;     // including the line break
    bool first = false;   // placed before all other lines, for the main quest
    bool counted = true;  // counts toward the maximum number of lines
  };
  using Lines = std::function<std::vector<Line>()>;  // an empty list means that nothing is left to do

  void add(Source source, Lines lines) { sources_[source] = std::move(lines); }
  void clear() { sources_.clear(); }     // called when the Game is destroyed
  std::string text(int most = 4) const;  // empty if nothing is left to do

 private:
  std::map<Source, Lines> sources_;
};
Unfinished& unfinished();
