#pragma once
// Base class for a kind of dungeon. By default, entering uses up one of the day's attempts, waves of monsters must be killed within a time
// limit, and a victory gives the rewards of the mission's table row. A subclass sets its numbers and overrides the hooks that it needs:
//
//   struct Demons : CopyKind {
//     explicit Demons(World& theWorld) : CopyKind(theWorld, {20001, 20002}, {.waves = 2, .minionId = IMP_ID, .minionsPerWave = 4}) {}
//   };
//   void Features::addDemons(World& world) { world.feature<Demons>(); }
#include <any>
#include <set>

#include "sandbox/feature.h"

struct CopyEnterCount;
struct CopyMissionTemplateInfo;
struct CopyTemplateInfo;

namespace sandbox {

class Copies;
class CopyKind;

struct Foe {
  int monsterId = 0;
  int level = 0;            // 0 = the level that the mission requires of heroes
  bool isHarmless = false;  // dies at the first hit and attacks nobody
  int side = 0;
  int lives = 1;  // how many times the health of a common monster it has; its attack is divided by the same number
};
using Wave = std::vector<Foe>;

// A dungeon that is being played.
struct Run {
  enum State { waiting, running, won, lost };  // waiting: until the first player has loaded the map
  struct Tally {                               // what one hero or bot has done and gained
    int64_t damage = 0;                        // dealt to monsters
    int kills = 0, score = 0;                  // the kind of dungeon decides what the score means
    int rewardedScore = 0;                     // already rewarded when the player last left
    bool hasSlainMonster = false;              // so a disconnection no longer gives the day's attempt back
    ServerTime endedAt{};                      // never = still playing
    int exp = 0, copper = 0;                   // gained so far
    Goods goods;
    std::optional<GoodsEntry> prize = {};  // from the wheel of fortune, not claimed yet
  };

  CopyKind& kind;
  const CopyTemplateInfo& copy;
  const CopyMissionTemplateInfo* mission;  // the kind of dungeon may change it to the next mission
  Zone& zone;
  State state = waiting;
  std::vector<int64_t> members = {};  // human players who are inside
  struct Disconnection {
    int refundDay = 0;  // the day on which the attempt was given back; 0 = it still counts
  };
  std::map<int64_t, Disconnection> disconnected = {};  // by hero id: players who return at their next login
  ServerTime emptySince{};                             // when a player last left; while nobody is inside, the dungeon stands still
  std::map<int64_t, Tally> tallies = {};
  std::vector<Wave> waves = {};
  int waveNumber = 0;                   // the current wave, counted from 1
  std::set<int64_t> waveMonsters = {};  // ids of the living monsters of the current wave
  ServerTime nextWaveAt{};              // never = no wave waits for the end of a pause
  int leftCount = 0, totalCount = 0;    // monsters of all waves
  ServerTime beganAt{}, endsAt{};       // for endsAt, never = no time limit
  std::any kindData = {};               // of this kind of dungeon, accessed with CopyKind::dataOf()
};

class CopyKind : public Feature {
 public:
  struct Options {
    int waves = 1;  // 0 = no monsters come, and the subclass decides when the dungeon is won
    int minionId = 0, minionsPerWave = 0;
    bool bossInEachWave = false;  // false: the mission's boss comes only with the last wave
    int wavePauseSeconds = 0;     // between the end of a wave and the next one
    int bossLives = 1;            // see Foe::lives
    bool isShared = false;        // players join others who are inside, see canJoin()
    bool isOnPublicMap = false;   // among its monsters, not on an instance of the map
    bool sendsAward = false;      // sends COPY_DEFENCEDAWARD at the end, and the client shows the result
    bool keepsProgress = false;   // midnight does not set heroes back to the first mission
    bool endsForLeaver = false;   // leaving decides the player's result, so nobody returns after a lost connection
  };
  static constexpr int GHOST_ID = 10822;  // a monster that several kinds of dungeons have as their minion

  CopyKind(World& theWorld, const std::vector<int>& copyIds, Options theOptions);
  const Options options;

  // Entering and leaving
  // The number of the mission that the player enters, counted from 1. `choice`: see EnterCopyRequest.
  virtual int missionNumberFor(Player&, int choice) { return choice; }
  // Takes the price, or tells the player why not and returns false.
  virtual bool admit(Player&, const CopyMissionTemplateInfo&) { return true; }
  // Whether a player who enters this mission of a shared dungeon joins this run. By default, if it is the same mission and has time left.
  virtual bool canJoin(Run&, const Player&, const CopyMissionTemplateInfo& mission);
  // The player enters, for the first time or again after a lost connection. Sets the player's side, if the dungeon has sides.
  virtual void onEntering(Run&, Player&) {}
  virtual MapPoint arrivalPlace(Run&, const Player&);   // where the player arrives and revives
  virtual MapPoint monsterPlace(Run& run);              // for the next monster of a wave
  virtual void onBegin(Run& run);                       // the first player has loaded the map: starts the waves
  virtual void onArrival(Run&, Player&) {}              // the player has loaded the map
  virtual void onLeaving(Run&, Player&) {}              // the player leaves; called before QUIT_COPY is sent, and also at logout
  virtual void onHeroLost(Run&, int64_t /*heroId*/) {}  // a disconnected hero can no longer return
  // Refunds what entering has cost besides the attempt, if a disconnected hero has gained nothing and can no longer return.
  virtual void refundEntry(Run&, int64_t /*heroId*/) {}

  // While the dungeon runs
  virtual std::vector<Wave> planWaves(Run& run);
  virtual void onMonsterSlain(Run&, Monster&, Player& /*killer*/) {}
  virtual void onFighterDied(Run&, Player&, Fighter& /*killer*/) {}
  virtual void onRunSecond(Run&) {}
  // A player uses one of the dungeon's own skills on another player. Returns false if the skill works like an ordinary attack.
  virtual bool castCopySkill(Run&, Player& /*attacker*/, Player& /*target*/, int /*skillId*/) { return false; }
  // Called when the last wave is dead: the dungeon is won.
  virtual void onWavesCleared(Run& run);
  virtual void onTimeUp(Run& run);  // the dungeon is lost

  // The end
  virtual bool hasWon(Run& run, Player&) { return run.state == Run::won; }  // override it where players fight each other
  virtual Goods reward(Run& run, Player& player);                           // for a victory
  // Whether a victory brings a spin of the wheel of fortune, with the prizes in the dungeon's table row.
  virtual bool spinsWheel(Run&) { return false; }
  // Called after a defeat, or after a victory and its reward. A subclass can send a special result here.
  virtual void onEnded(Run&, Player&) {}

  virtual void onNewBestMission(Player&) {}

  // Requests of the dungeon's page
  virtual void describe(Player&, CopyEnterCount&) {}  // adds to the message about the day's attempts
  virtual void showChests(Player&, int /*copyId*/) {}
  virtual void takeChest(Player& player, int missionNumber);  // the chest before this mission
  virtual void reset(Player& player);
  // Clears missions again without a fight: takes the price, records the victories and returns the goods, or nullopt if refused.
  virtual std::optional<Goods> sweep(Player& player);
  virtual void showKings(Player&, int /*copyId*/) {}

 protected:
  Copies& copies();
  Run* runOf(const Fighter& anybody);  // nullptr if the fighter is in no dungeon of this kind
  template <class Record>
  static Record& dataOf(Run& run) {  // kept until the dungeon ends; empty at first
    return run.kindData.has_value() ? std::any_cast<Record&>(run.kindData) : run.kindData.emplace<Record>();
  }
  static int ownSide(const Player& player) { return 1000 + static_cast<int>(player.id % 1'000'000); }  // fights against everybody else
};

}  // namespace sandbox
