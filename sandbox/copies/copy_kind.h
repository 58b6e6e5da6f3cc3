#pragma once
// Base class for a type of copy. By default an entry is counted, monster waves spawn against a time limit, and clearing them gives the
// rewards in the copy's and the mission's table rows. A subclass sets its numbers and overrides the hooks in which it differs:
//
//   struct Demons : CopyKind {
//     explicit Demons(World& theWorld) : CopyKind(theWorld, {20001, 20002}, {.waves = 2, .minion = IMP, .minions = 4}) {}
//   };
//   template class Listed<Demons>;
#include <any>
#include <set>

#include "sandbox/topic.h"

struct CopyEnterCount;
struct CopyMissionTemplateInfo;
struct CopyTemplateInfo;

namespace sandbox {

class Copies;
class CopyKind;

struct Foe {
  int monsterId = 0;
  int level = 0;          // 0: the one that the mission asks of a hero
  bool harmless = false;  // falls at the first blow, and goes for nobody
  int side = 0;
  int lives = 1;  // how many times the life of a common one, which costs the hero as much
};
using Wave = std::vector<Foe>;

// One copy that is being played.
struct Run {
  enum State { waiting, running, won, lost };  // waiting: until the first hero has read the map
  struct Share {                               // of one hero, or of one of the folk
    int64_t damage = 0;                        // dealt to monsters
    int kills = 0, score = 0;                  // the score is the kind's to count
    int paid = 0;                              // of the score, when he last left
    bool slew = false;                         // a monster: it has paid him by itself
    int endedAt = 0;                           // s: when he had his result; 0: he fights on
    int exp = 0, copper = 0;                   // gained so far, as the goods
    Goods goods;
    std::optional<GoodsEntry> prize = {};  // on a wheel that he has not claimed yet
  };

  CopyKind& kind;
  const CopyTemplateInfo& copy;
  const CopyMissionTemplateInfo* mission;  // a kind may move on to the next
  Field& field;
  State state = waiting;
  std::vector<int64_t> members = {};   // people who are inside
  std::map<int64_t, int> cutOff = {};  // who have lost their line, and come back with their next login; the day of an entry given back
  int emptySince = 0;                  // s: it stands still until one of them is there again
  std::map<int64_t, Share> shares = {};
  std::vector<Wave> waves = {};
  int wave = 0;                 // that is being fought, from 1
  std::set<int64_t> foes = {};  // of that wave, while they live
  int left = 0, total = 0;      // monsters of all waves
  int beganAt = 0, endsAt = 0;  // s; 0: no clock
  std::any own = {};            // what else the kind keeps while it lasts
};

class CopyKind : public Topic {
 public:
  struct Rule {
    int waves = 1;                // 0: no monsters come, and the kind says when it is won
    int minion = 0, minions = 0;  // in each wave
    bool bossInEachWave = false;  // else the mission's boss comes with the last
    bool shared = false;          // who enters joins those who are in the same mission
    bool wild = false;            // on the map itself, with all that lives there, and not on an instance of it
    bool tellsAward = false;      // COPY_DEFENCEDAWARD at the end: the client shows the result
    bool keepsProgress = false;   // today's mission stays over midnight
    bool endsForLeaver = false;   // leaving pays him, or is a defeat: also who is cut off does not come back
  };
  CopyKind(World& theWorld, const std::vector<int>& copyIds, Rule theRule);
  const Rule rule;

  // The way in and out
  virtual int positionFor(Player&, int asked) { return asked; }                 // of the mission that a request means
  virtual bool admit(Player&, const CopyMissionTemplateInfo&) { return true; }  // takes a price, or refuses with a word
  virtual MapPoint placeFor(Run&, Player&);                                     // where he arrives and rises; the moment to give him a side
  virtual MapPoint placeForFoe(Run& run);                                       // the next one of its wave
  virtual void begin(Run& run);                                                 // the first hero is there: the waves come
  virtual void joined(Run&, Player&) {}                                         // he has read the map
  virtual void leaving(Run&, Player&) {}                                        // before QUIT_COPY; also when he logs out
  virtual void forsaken(Run&, int64_t /*heroId*/) {}                            // who was cut off has not come back in time
  virtual void giveBack(Run&, int64_t /*heroId*/) {}  // nor won anything: what the way in has cost, beside an entry

  // While it runs
  virtual std::vector<Wave> plan(Run& run);
  virtual void slain(Run&, Monster&, Player& /*by*/) {}
  virtual void fell(Run&, Player&, Fighter& /*by*/) {}
  virtual void second(Run&) {}
  virtual bool castLent(Run&, Player& /*by*/, Player& /*target*/, int /*skillId*/) { return false; }  // false: it is a blow like any
  virtual void cleared(Run& run);                                                                     // the last wave has fallen: it is won
  virtual void timeUp(Run& run);                                                                      // it is lost

  // The end
  virtual bool hasWon(Run& run, Player&) { return run.state == Run::won; }  // where people fight each other, each in his way
  virtual Goods reward(Run& run, Player& player);                           // for a victory
  virtual bool spinsWheel(Run&) { return false; }                           // after a victory, with the copy's row of the wheel table
  virtual void ended(Run&, Player&) {}                                      // won or lost, and rewarded: the place for a result of its own

  virtual void cameFurther(Player&) {}  // than ever before

  // What its page asks
  virtual void describe(Player&, CopyEnterCount&) {}  // adds to what the client is told of entries
  virtual void showChests(Player&, int /*copyId*/) {}
  virtual void takeChest(Player& player, int key);
  virtual void reset(Player& player);
  virtual std::optional<Goods> sweep(Player& player);  // pays and moves on; the goods are given for it. None: refused
  virtual void showKings(Player&, int /*copyId*/) {}

 protected:
  Copies& copies();
  Run* runOf(const Fighter& anybody);  // none: it is in no copy of this kind
  template <class Record>
  static Record& own(Run& run) {  // what this kind keeps while the run lasts; empty at first
    return run.own.has_value() ? std::any_cast<Record&>(run.own) : run.own.emplace<Record>();
  }
  static int ownSide(const Player& player) { return 1000 + static_cast<int>(player.id % 1'000'000); }  // one that nobody shares
};

}  // namespace sandbox
