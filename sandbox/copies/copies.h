#pragma once
// The dungeons that are being played, and each hero's progress. What is special about a dungeon is in its CopyKind.
#include <list>

#include "protocol/copies.h"
#include "sandbox/copies/copy_kind.h"
#include "sandbox/saved_data.h"

namespace sandbox {

class Copies : public Feature {
 public:
  struct Progress {  // all by dungeon id
    std::map<int, int> entriesToday;
    std::map<int, int> nextMissionId, nextMissionIdToday;  // id of the mission after the furthest one won; 0 if none was won
    void fields(auto& io) { io(entriesToday, nextMissionId, nextMissionIdToday); }
  };

  static constexpr int RETURN_TIMEOUT_SECONDS = 10 * 60;  // for disconnected players

  explicit Copies(World& theWorld);
  void add(int copyId, CopyKind& kind) { kinds_[copyId] = &kind; }

  // Attempts of the day, and progress
  Progress& progress(const Player& player) { return progress_[player.id]; }
  int entriesLeft(const Hero& hero, const CopyTemplateInfo& copy);
  void sendProgress(Player& player);
  void recordVictory(Player& player, const CopyMissionTemplateInfo& mission, bool countsToday = true);
  // The rewards in the mission's table row. Call it before recordVictory(), because some are given only once.
  Goods rewardOf(const Player& player, const CopyMissionTemplateInfo& mission);

  // Records the victory and adds its rewards to `reward`. Does nothing if `mission` is nullptr, because the tables may lack a floor.
  void winWithoutFight(Player& player, const CopyMissionTemplateInfo* mission, Goods& reward);
  // A random prize from the dungeon's wheel of fortune; empty if the dungeon has no wheel.
  Goods spinWheel(const Hero& hero, int copyId) const;
  int nextMissionId(const Hero& hero, int copyId);

  // Entering. enter() is for requests of players. Dungeons with their own matchmaking call openRun() and join() instead.
  Run* enter(Player& player, int copyId, int missionNumber = 1);                 // nullptr if refused
  Run* openRun(int copyId, int missionNumber = 1);                               // nullptr if the tables have no such mission or map
  void join(Run& run, Player& player);                                           // uses one of the day's attempts, without any checks
  void bringMates(Run& run, Player& leader, const std::vector<int64_t>& mates);  // human players join if they may; bots always do
  void leave(Player& player);
  Run* runOf(const Fighter& anybody);     // the dungeon that the fighter is in, or nullptr
  bool isAwaiting(int64_t heroId) const;  // whether the hero was disconnected in a dungeon and can still return to it
  bool isAwaitingAnybody() const;
  std::vector<Player*> members(const Run& run);

  // Inside a dungeon
  void startWaves(Run& run, std::vector<Wave> waves);  // replaces the previous waves
  Monster* spawn(Run& run, Foe foe, MapPoint place);   // an extra monster that does not respawn; nullptr if the tables have no such monster
  void setClock(Run& run, int seconds);
  void giveLoot(Run& run, Player& player, const Goods& goods);  // also lists the goods in the dungeon's panel and result
  void endRun(Run& run, Run::State result);                     // players who do not leave by themselves are sent out after a while
  void endForPlayer(Run& run, Player& player);                  // ends the dungeon for one player, while the others may go on

  template <class Record>
  void sendToMembers(const Run& run, ServerMessage<Record> type, const std::type_identity_t<Record>& record) {
    for (auto* player : members(run)) player->send(type, record);
  }

 private:
  void onLogin(Player& player) override { sendProgress(player); }
  void onLogout(Player& player) override;
  void onNewDay(Player& player) override;
  void onMapEntered(Player& player) override;
  void onMonsterHit(Monster& monster, Player& attacker, int damage) override;
  void onMonsterKilled(Monster& monster, Player& killer) override;
  void onPlayerDied(Player& player, Fighter& killer) override;
  void onSecond() override;
  void onWorldClosing() override;

  void registerPageRequests();
  void registerPanelRequests();
  CopyKind& kindOf(int copyId);
  bool checkEntry(Player& player, const CopyMissionTemplateInfo& mission);  // if the player may not enter, tells why and returns false
  // Returns an empty text if the player may enter.
  std::string refusalReason(Player& player, const CopyTemplateInfo& copy, const CopyMissionTemplateInfo& mission);
  void sweep(Player& player, const CopyRequest& request);
  Run* findJoinableRun(const Player& player, const CopyMissionTemplateInfo& mission);
  void addMember(Run& run, Player& player);
  void removeMember(Run& run, Player& player);
  void bringBackDisconnected(Player& player);
  void sendMembersOut(Run& run);
  void abandonRun(Run& run);
  void abandonHero(Run& run, int64_t heroId);  // called when the disconnected hero cannot return any more
  bool mailAward(Run& run, int64_t heroId);    // false if the hero has earned no award
  void startNextWave(Run& run);
  int64_t bossHealthFor(const Run& run, int64_t usualHealth);
  void giveReward(Run& run, Player& player);
  void offerWheel(Run& run, Player& player);
  void claimWheel(Player& player);
  CopyTimeInfo clockOf(const Run& run) const;
  CopyMjInfo wavesOf(Run& run, const Player& player) const;
  CopyDropInfo dropsOf(Run& run, const Player& player) const;

  CopyKind defaultKind_{world, {}, {}};  // for dungeons in the tables that have no CopyKind of their own
  std::map<int, CopyKind*> kinds_;
  std::list<Run> runs_;
  std::map<int64_t, Run*> runByHeroId_;
  // By hero id: tells at the next login which dungeon was lost by going offline, and if the award was paid out or the attempt given back.
  std::map<int64_t, std::string> lossNotices_;
  PerHero<Progress> progress_{world, "copies"};
};

// `missionNumber` is counted from 1. Returns nullptr if there is no such mission.
const CopyMissionTemplateInfo* missionAt(int copyId, int missionNumber);
std::vector<GoodsCount> countsOf(const Goods& goods);

}  // namespace sandbox
