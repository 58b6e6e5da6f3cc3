#pragma once
// Base class for a kind of dungeon. By default, entering uses up one of the day's attempts, waves of monsters must be killed within a time
// limit, and a victory gives the rewards of the mission's table row. A subclass sets its numbers and overrides the hooks that it needs:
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
  int level = 0;          // 0 = the level that the mission requires of heroes
  bool harmless = false;  // dies at the first hit and attacks nobody
  int side = 0;
  int lives = 1;  // multiplies its health and divides its attack, so that it costs the hero as much health as a common monster
};
using Wave = std::vector<Foe>;

// A dungeon that is being played.
struct Run {
  enum State { waiting, running, won, lost };  // waiting: until the first player has loaded the map
  struct Share {                               // what one hero or bot has done and gained
    int64_t damage = 0;                        // dealt to monsters
    int kills = 0, score = 0;                  // the kind of dungeon decides what the score means
    int paid = 0;                              // part of the score that was already rewarded when the player last left
    bool slew = false;                         // has killed a monster, so a disconnection no longer gives the day's attempt back
    int endedAt = 0;                           // server time in seconds of the result; 0 = still playing
    int exp = 0, copper = 0;                   // gained so far
    Goods goods;
    std::optional<GoodsEntry> prize = {};  // from the wheel of fortune, not claimed yet
  };

  CopyKind& kind;
  const CopyTemplateInfo& copy;
  const CopyMissionTemplateInfo* mission;  // the kind of dungeon may change it to the next mission
  Field& field;
  State state = waiting;
  std::vector<int64_t> members = {};  // human players who are inside
  // By hero id: disconnected players, who return at their next login. The value is the day on which their attempt was given back, or 0 if
  // it still counts.
  std::map<int64_t, int> cutOff = {};
  int emptySince = 0;  // server time in seconds when a player last left; while nobody is inside, the dungeon stands still
  std::map<int64_t, Share> shares = {};
  std::vector<Wave> waves = {};
  int wave = 0;                 // the current wave, counted from 1
  std::set<int64_t> foes = {};  // living monsters of the current wave
  int left = 0, total = 0;      // monsters of all waves
  int beganAt = 0, endsAt = 0;  // server time in seconds; endsAt 0 = no time limit
  std::any own = {};            // further data of this kind of dungeon, accessed with CopyKind::own()
};

class CopyKind : public Topic {
 public:
  struct Rule {
    int waves = 1;                // 0 = no monsters come, and the subclass decides when the dungeon is won
    int minion = 0, minions = 0;  // monster id and number of the minions in each wave
    bool bossInEachWave = false;  // false: the mission's boss comes only with the last wave
    bool shared = false;          // players join others who are in the same mission
    bool wild = false;            // takes place on the public map, among its monsters, not on an instance of the map
    bool tellsAward = false;      // sends COPY_DEFENCEDAWARD at the end, and the client shows the result
    bool keepsProgress = false;   // midnight does not set heroes back to the first mission
    bool endsForLeaver = false;   // leaving decides the player's result, so nobody returns after a lost connection
  };
  CopyKind(World& theWorld, const std::vector<int>& copyIds, Rule theRule);
  const Rule rule;

  // Entering and leaving
  virtual int positionFor(Player&, int asked) { return asked; }  // mission to enter, counted from 1; `asked` comes from the client
  // Takes the price, or tells the player why not and returns false.
  virtual bool admit(Player&, const CopyMissionTemplateInfo&) { return true; }
  // Where the player arrives and revives; may also set the player's side.
  virtual MapPoint placeFor(Run&, Player&);
  virtual MapPoint placeForFoe(Run& run);             // where the next monster of a wave appears
  virtual void begin(Run& run);                       // the first player has loaded the map: starts the waves
  virtual void joined(Run&, Player&) {}               // the player has loaded the map
  virtual void leaving(Run&, Player&) {}              // the player leaves; called before QUIT_COPY is sent, and also at logout
  virtual void forsaken(Run&, int64_t /*heroId*/) {}  // a disconnected hero can no longer return
  // Refunds what entering has cost besides the attempt, if a disconnected hero has gained nothing and can no longer return.
  virtual void giveBack(Run&, int64_t /*heroId*/) {}

  // While the dungeon runs
  virtual std::vector<Wave> plan(Run& run);
  virtual void slain(Run&, Monster&, Player& /*by*/) {}
  virtual void fell(Run&, Player&, Fighter& /*by*/) {}
  virtual void second(Run&) {}  // called every second
  // A player uses one of the dungeon's own skills on another player. Returns false if the skill works like an ordinary attack.
  virtual bool castLent(Run&, Player& /*by*/, Player& /*target*/, int /*skillId*/) { return false; }
  // Called when the last wave is dead: the dungeon is won.
  virtual void cleared(Run& run);
  virtual void timeUp(Run& run);  // the dungeon is lost

  // The end
  virtual bool hasWon(Run& run, Player&) { return run.state == Run::won; }  // override it where players fight each other
  virtual Goods reward(Run& run, Player& player);                           // for a victory
  // Whether a victory brings a spin of the wheel of fortune, with the prizes in the dungeon's table row.
  virtual bool spinsWheel(Run&) { return false; }
  // Called after a defeat, or after a victory and its reward. A subclass can send a special result here.
  virtual void ended(Run&, Player&) {}

  virtual void cameFurther(Player&) {}  // the player has come further than ever before

  // Requests of the dungeon's page
  virtual void describe(Player&, CopyEnterCount&) {}  // adds to the message about the day's attempts
  virtual void showChests(Player&, int /*copyId*/) {}
  virtual void takeChest(Player& player, int key);
  virtual void reset(Player& player);
  // Clears missions again without a fight: takes the price, records the victories and returns the goods, or nullopt if refused.
  virtual std::optional<Goods> sweep(Player& player);
  virtual void showKings(Player&, int /*copyId*/) {}

 protected:
  Copies& copies();
  Run* runOf(const Fighter& anybody);  // nullptr if the fighter is in no dungeon of this kind
  template <class Record>
  static Record& own(Run& run) {  // further data, kept until the dungeon ends; empty at first
    return run.own.has_value() ? std::any_cast<Record&>(run.own) : run.own.emplace<Record>();
  }
  static int ownSide(const Player& player) { return 1000 + static_cast<int>(player.id % 1'000'000); }  // a side of the player's own
};

}  // namespace sandbox
